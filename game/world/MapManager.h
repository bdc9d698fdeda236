#pragma once
#include "game/core/Singleton.h"
#include "game/world/MapDataRuntime.h"

// Builds the island once the player's data and the tile pools are there, whichever comes first.
class MapManager : public Singleton<MapManager> {
public:
    Fields Bound() override { return { FIELD(m_MapTextAsset) }; }

    MapDataRuntime* GetMapData() const { return m_MapDataRuntime.get(); } // null before it is built
    void LoadMap();
    Ref<TileDataRuntime> GetRandomRoadTile() const; // none where there is no road
    void ReleaseTiles();

    void HandlePlayerDataLoaded();
    void HandleTilePoolsLoaded();

    Ref<TextAsset> m_MapTextAsset; // the level file
    std::unique_ptr<MapDataRuntime> m_MapDataRuntime;
    bool m_PlayerDataLoaded = false, m_TilePoolDataLoaded = false, m_MapLoaded = false;

private:
    void OnEnable() override;
    void OnDestroy() override;
    void LoadMapWhenReady();
};
