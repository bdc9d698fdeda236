#include "game/ui/UI_FloatingBuildingPanel_BaseScript.h"
#include "engine/render/Camera.h"

COMPONENT(UI_FloatingBuildingPanel_BaseScript);

void UI_FloatingBuildingPanel_BaseScript::OnStart()
{
    Object().SetActive(!m_StartInactive);
}

void UI_FloatingBuildingPanel_BaseScript::OnLateUpdate()
{
    auto camera = Camera::Main();
    if (m_CurrentWorldSpaceAnchor && camera)
        Object().SetPosition(
            camera->WorldToScreen(m_CurrentWorldSpaceAnchor->Position() + Vector3(0, m_Height, 0)) * Vector3(1, 1, 0));
}
