/*
 * Lays a mark over the active tiles and redoes all of them whenever a building is moved or
 * selected. MarkFor picks the model for a tile, or none, and MarkAll applies it to a renderer from
 * a list that is reused. Mark i belongs to active tile i only until the next pass.
 */
#include "game/world/Tile_Marks.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/world/BuildingPlacement.h"
#include "game/world/BuildingPlacementSettings.h"
#include "game/world/Building_DataScript.h"
#include "game/world/Global_TilePoolManager.h"
#include "game/world/Tile_DataScript.h"

COMPONENT(Tile_Marks);

void Tile_Marks::OnEnable()
{
    Listen<&Tile_Marks::MarkAll>(GlobalEvents::OnBuildingMoved);
    Listen<&Tile_Marks::MarkAll>(GlobalEvents::OnSelectBuilding);
    MarkAll();
}

void Tile_Marks::MarkAll()
{
    const auto& tiles = Global_TilePoolManager::Instance()->m_ActiveTiles;
    // The list only grows. When fewer tiles are active, the loop below switches the surplus marks
    // off.
    while (m_Marks.size() < tiles.size())
        m_Marks.push_back(Object().AddChild("Mark")->Add<Renderer>());
    for (size_t i = 0; i < m_Marks.size(); ++i) {
        auto mark = i < tiles.size() ? MarkFor(*tiles[i]) : nullptr;
        m_Marks[i]->Object().SetActive(bool(mark));
        if (!mark)
            continue;
        m_Marks[i]->SetModel(mark);
        // The null matters as well: this mark may have shown a blocked tile in the last pass.
        m_Marks[i]->m_Material.SetShader(mark == m_Blocked ? m_InFront : nullptr); // a house stands on it
        m_Marks[i]->Object().SetPosition(tiles[i]->Position());
    }
}

Ref<Model> Tile_Marks::MarkFor(const SceneObject& tile) const
{
    auto data = tile.Get<Tile_DataScript>();
    auto standing = data->m_TileData ? data->m_TileData->GetGroundUnit() : nullptr;
    auto selected = BuildingPlacement::Instance()->GetSelectedInstanceBuilding();
    // The selected building doesn't block the tile it stands on itself.
    bool isFree = data->m_IsBuildable && (!standing || standing == selected);
    if (selected)
        for (const Vector3& offset : selected->Get<BuildingPlacementSettings>()->m_ActualPositions) {
            constexpr float Near = 0.1f;
            // The offsets turn with the building, so the result only comes near a tile's centre
            // and is compared with a tolerance.
            if (glm::distance(selected->Position() + selected->Rotation() * offset, tile.Position()) < Near)
                return !isFree                                                         ? m_Blocked
                    : selected->Get<Building_DataScript>()->IsBuildingProperlyPlaced() ? m_Good
                                                                                       : m_Bad;
        }
    return isFree ? m_Free : nullptr;
}
