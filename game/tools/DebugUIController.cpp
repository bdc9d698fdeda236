/*
 * Copies the camera manager's height ratio into the text at each late update, and leaves the text
 * alone while there is no such manager.
 */
#include "game/tools/DebugUIController.h"
#include "engine/ui/Text.h"
#include "game/presentation/ZimzimCameraManager.h"

COMPONENT(DebugUIController);

Fields DebugUIController::Bound()
{
    return { FIELD(m_ZoomText) };
}

void DebugUIController::OnLateUpdate()
{
    if (ZimzimCameraManager::HasInstance())
        SetZoom(ZimzimCameraManager::Instance()->GetHeightRatio());
}

void DebugUIController::SetZoom(float zoomValue)
{
    m_ZoomText->SetText(fmt::format("Zoom: {}", zoomValue));
}
