#pragma once
#include "engine/scene/SceneObject.h"

// Lets what was won burst out over all screens, at most as many pictures as there are pieces. `place` is on the screen,
// in its middle when none is given.
void ShowRewardBurst(const Ref<SceneObject>& effect, int pieces, std::optional<Vector3> place = {});
