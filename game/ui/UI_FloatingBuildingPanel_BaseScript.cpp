/*
 * After the frame's updates, projects a point above the anchor into the window, keeps it within
 * the room allowed and moves the widget there. Without an anchor or a main camera it stays where
 * it was.
 */
#include "game/ui/UI_FloatingBuildingPanel_BaseScript.h"
#include "engine/render/Camera.h"
#include "engine/ui/Screen.h"

COMPONENT(UI_FloatingBuildingPanel_BaseScript);

void UI_FloatingBuildingPanel_BaseScript::OnStart()
{
    Object().SetActive(!m_StartInactive);
}

void UI_FloatingBuildingPanel_BaseScript::OnLateUpdate()
{
    auto camera = Camera::Main();
    if (!m_CurrentWorldSpaceAnchor || !camera)
        return;
    Vector2 place = camera->WorldToScreen(m_CurrentWorldSpaceAnchor->Position() + Vector3(0, m_Height, 0));
    float room = Screen::IsWide() ? m_RoomAboveInWide : m_RoomAbove;
    // Screen heights count upwards: in a window of 1920 pixels, 100 canvas units at a unit of 2
    // put the limit at 1720.
    float highest = float(Screen::Height()) - room * Screen::Unit();
    m_IsHeldDown = place.y > highest;
    if (m_RoomBeside >= 0) {
        Area view = Screen::View();
        // At most half the view, or clamp would get a lower bound above its upper one. In a view
        // 300 wide, a margin of 200 becomes 150 and the widget is centred.
        float beside = std::min(m_RoomBeside * Screen::Unit(), view.Size().x / 2);
        place.x = std::clamp(place.x, view.min.x + beside, view.max.x - beside);
    }
    Object().SetPosition({ place.x, std::min(place.y, highest), 0 });
}
