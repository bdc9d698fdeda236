/*
 * Writes the loaded island out as text, one line for each tile or unit, and switches the tiles
 * that are no road on and off. Both read the map from MapManager and do nothing before there is
 * one. The toggle's state lives in m_ShowNonPathTiles, which a newly loaded island sets back to
 * true, so that the first toggle there hides.
 */
#include "game/tools/Global_HexNavigationManager.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/tools/ToolFile.h"
#include "game/troops/TroopDataManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/world/BuildingDataManager.h"
#include "game/world/MapManager.h"

COMPONENT(Global_HexNavigationManager);

void Global_HexNavigationManager::OnEnable()
{
    // This override hides the base's version, which therefore has to be called by name.
    Singleton::OnEnable();
    Listen<&Global_HexNavigationManager::HandleNewIsland>(GlobalEvents::OnLoadSceneDataComplete);
}

std::string Global_HexNavigationManager::GetLevelDataAsText() const
{
    // Position, then rotation with w last: an unturned object at the origin gives "(0, 0, 0) (0,
    // 0, 0, 1)".
    auto place = [](const SceneObject& object) {
        Vector3 at = object.Position();
        Quaternion turn = object.Rotation();
        return fmt::format("({}, {}, {}) ({}, {}, {}, {})", at.x, at.y, at.z, turn.x, turn.y, turn.z, turn.w);
    };
    std::string text;
    for (const auto& tile : MapManager::Instance()->GetMapData()->m_MapTiles)
        if (tile->m_TileObject)
            text += fmt::format("{} {} {} {}\n", tile->m_TileTypeName, place(*tile->m_TileObject),
                int(tile->m_TileStatus), tile->m_TileID);
    // Generic because buildings and troops come in lists of different types. Both get the same
    // mark, BLD.
    auto addUnits = [&](const auto& units) {
        for (const auto& unit : units)
            text += fmt::format("BLD {} {}\n", unit->Object().Name(), place(unit->Object()));
    };
    addUnits(BuildingDataManager::Instance()->m_AllRuntimeBuildings);
    addUnits(TroopDataManager::Instance()->m_AllRuntimeTroops);
    return text;
}

void Global_HexNavigationManager::WriteLevelFile()
{
    auto file = ToolFolder / "Island.txt";
    // The order counts: GetLevelDataAsText uses the map without checking it, so it may run only
    // after the two tests before it.
    if (MapManager::HasInstance() && MapManager::Instance()->GetMapData() && WriteToolFile(file, GetLevelDataAsText()))
        PlayerUIManager::Instance()->AddErrorMessage("Written: " + file.string(), false);
}

void Global_HexNavigationManager::ToggleNonPathTiles()
{
    m_ShowNonPathTiles = !m_ShowNonPathTiles;
    ShowNonPathTiles(m_ShowNonPathTiles);
}

void Global_HexNavigationManager::ShowNonPathTiles(bool show)
{
    if (!MapManager::HasInstance() || !MapManager::Instance()->GetMapData())
        return;
    auto map = MapManager::Instance()->GetMapData();
    // Roads are recognised by pointer, not by type or id, and are left untouched. Tiles without an
    // object have nothing to switch and are passed over.
    for (const auto& tile : map->m_MapTiles)
        if (tile->m_TileObject && std::ranges::find(map->m_RoadTiles, tile.get()) == map->m_RoadTiles.end())
            tile->m_TileObject->SetActive(show);
}
