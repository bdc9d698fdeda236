#include "game/core/PrefabDataManager.h"

COMPONENT(PrefabDataManager);

Ref<SceneObject> PrefabDataManager::GetTileWithName(std::string_view tileName) const
{
    for (const auto& tile : m_TilePrefabs)
        if (tile->Name() == tileName)
            return tile;
    Log::Error("PrefabDataManager.GetTileWithName: Unable to get tile with name: {}", tileName);
    return nullptr;
}
