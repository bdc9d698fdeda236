#include "game/ui/UI_FloatingBuildingPanel_BaseScript.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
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
    float highest = float(Screen::Height()) - m_RoomAbove * float(Screen::Width()) / Canvas::Width;
    Object().SetPosition({ place.x, std::min(place.y, highest), 0 });
}
