/*
 * Answers a press at once with a squeeze and a voice, except while Builds() holds, and hands a
 * finished tap on to BuildingPlacement.
 */
#include "game/world/Building_InteractionScript.h"
#include "engine/motion/ModelMotion.h"
#include "game/presentation/Audio_BuildingData.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/world/BuildingPlacement.h"

COMPONENT(Building_InteractionScript);

void Building_InteractionScript::OnPointerDown(const PointerEvent&)
{
    if (ZimzimCameraManager::Builds())
        return;
    Object().Find("Body")->Get<ModelMotion>()->Tap();
    // A voice that still speaks is left to finish, so quick presses don't start one over another.
    if (auto sounds = Object().Get<Audio_BuildingData>(); !sounds->IsAudioAllVOPlaying())
        sounds->PlayAudioAllVO(sounds->CalmVO);
}

void Building_InteractionScript::OnPointerClick(const PointerEvent& event)
{
    if (event.isTap)
        BuildingPlacement::Tell(&BuildingPlacement::PickUp, &Object());
}
