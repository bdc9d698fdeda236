#pragma once
#include "game/ui/UI_FloatingBuildingPanel_BaseScript.h"

// A label beside an animated thing: its present movement, how long that takes and how much of it has been played.
class AnimationDebugOutputScript : public UI_FloatingBuildingPanel_BaseScript {
    void OnUpdate() override;
};
