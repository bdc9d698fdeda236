/*
 * Casts a ray from a fresh single touch and opens the panel that fits what it hits, closing the
 * other one first.
 */
#include "game/tools/EditorSelection.h"
#include "engine/render/Collider.h"
#include "engine/ui/Input.h"
#include "engine/ui/Pointer.h"
#include "game/tools/UI_BuildingDataEditorScript.h"
#include "game/tools/UI_TileDataEditorScript.h"
#include "game/world/Building_DataScript.h"
#include "game/world/Tile_DataScript.h"

COMPONENT(EditorSelection);

Fields EditorSelection::Bound()
{
    return { FIELD(m_TilePanel), FIELD(m_BuildingPanel), ACTION(Toggle) };
}

void EditorSelection::Toggle()
{
    m_IsOn = !m_IsOn;
    // Closed on either change, so that switching off leaves no panel behind.
    m_TilePanel->Deactivate();
    m_BuildingPanel->Deactivate();
}

void EditorSelection::OnUpdate()
{
    if (!m_IsOn || Input::TouchCount() != 1 || Input::Touches()[0].phase != Touch::Phase::Began)
        return;
    Vector2 at = Input::Touches()[0].position;
    // A press on a widget counts as no hit, or it would also select what lies behind the
    // interface.
    auto hit = Pointer::IsOverWidget(at) ? nullptr : Collider::Cast(Camera::Main()->ScreenToRay(at)).collider;
    if (!hit)
        return;
    // The collider may belong to a child, so its parents are searched too. Buildings are asked for
    // first: one that has a tile among its parents still counts as a building.
    if (auto building = hit->Object().GetInParents<Building_DataScript>()) {
        m_TilePanel->Deactivate();
        m_BuildingPanel->InitializeWithInformation(building->Object());
    } else if (auto tile = hit->Object().GetInParents<Tile_DataScript>()) {
        m_BuildingPanel->Deactivate();
        m_TilePanel->InitializeWithTileInformation(tile->Object());
    }
}
