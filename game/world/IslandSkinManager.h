#pragma once
#include "game/core/Singleton.h"
#include "game/world/IslandSkinData.h"

// Knows which look the island wears, and changes it. What belongs to the look lies below its object.
class IslandSkinManager : public Singleton<IslandSkinManager> {
public:
    void ChangeIslandSkin(IslandSkinEnum newSkin); // one that the player owns from now on
    void SpawnSelectedIslandSkin();
    const IslandSkinData* GetCurrentSkin() const; // null where the settings know none

    IslandSkinEnum m_CurrentSkin = IslandSkinEnum::BASIC;

private:
    void OnEnable() override;
    void HandlePlayerDataLoaded();
};

// On a skin's templates: they go when another one comes.
class IslandSkinComponent : public Component {
private:
    void OnEnable() override;
    void HandleDespawnIslandSkin() { Object().Destroy(); }
};

// Shows all models below it as the island's skin has them.
class IslandSkinPaint : public Component {
private:
    void OnEnable() override;
    void Paint();
};
