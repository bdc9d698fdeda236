/*
 * Hands its object to the camera as a target, if the camera's mode allows it.
 */
#include "game/presentation/FollowTargetScript.h"
#include "engine/ui/Input.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/troops/Troop_DataScript.h"
#include "game/world/Building_DataScript.h"

COMPONENT(FollowTargetScript);

int FollowTargetScript::PointerWants() const
{
    return ZimzimCameraManager::TakesPictures() ? Clicks : 0;
}

void FollowTargetScript::FollowThis()
{
    constexpr float BuildingZoom = 0.1f;
    auto camera = ZimzimCameraManager::Instance();
    // A tap counts while the camera rests in PICTURE, or in FOLLOW on something else; tapping the
    // followed object again, or with a second finger down, changes nothing.
    bool followsOther = camera->RestsIn(CameraMode::FOLLOW) && camera->GetFollowTarget() != &Object();
    if ((!followsOther && !camera->RestsIn(CameraMode::PICTURE)) || Input::TouchCount() > 1)
        return;
    if (auto troop = Object().Get<Troop_DataScript>())
        camera->FollowTarget(&Object(), troop->m_FollowZoomValue, troop->m_IsGroundUnit);
    else
        camera->FollowTarget(&Object(), BuildingZoom, Object().Has<Building_DataScript>());
}
