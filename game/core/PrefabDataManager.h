#pragma once
#include "game/core/Singleton.h"

// Finds the templates that the game places on the island.
class PrefabDataManager : public Singleton<PrefabDataManager> {
public:
    Fields Bound() override { return { FIELD(m_TilePrefabs) }; }

    Ref<SceneObject> GetTileWithName(std::string_view tileName) const;

    std::vector<Ref<SceneObject>> m_TilePrefabs;
};
