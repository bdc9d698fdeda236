#pragma once
#include "game/core/Singleton.h"

class UserData;

enum class IslandSkinEnum { BASIC, WINTER, SPRING, AUTUMN, LAVA };

// Knows which look the island wears.
class IslandSkinManager : public Singleton<IslandSkinManager> {
public:
    void HandlePlayerDataLoaded(UserData& userData);

    IslandSkinEnum m_CurrentSkin = IslandSkinEnum::BASIC;

private:
    void OnEnable() override;
};
