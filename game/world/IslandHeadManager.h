#pragma once
#include "game/core/Singleton.h"
#include "game/world/IslandSkinData.h"

// Knows what Zim, the HQ's head, has put on, and changes it.
class IslandHeadManager : public Singleton<IslandHeadManager> {
public:
    void ChangeIslandHeadSkin(IslandHeadSkinEnum newSkin); // one that the player owns from now on
    void SpawnSelectedIslandSkin() { Dress(*m_IslandHead); }
    void Dress(SceneObject& zim) const; // another one, as this one is

    IslandHeadSkinEnum m_CurrentHeadSkin = IslandHeadSkinEnum::BASIC;

private:
    Fields Bound() override { return { FIELD(m_IslandHead) }; }
    void OnEnable() override;
    void HandlePlayerDataLoaded();

    Ref<SceneObject> m_IslandHead;
};
