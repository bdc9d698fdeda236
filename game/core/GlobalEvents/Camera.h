#pragma once
#include "engine/math/Math.h"
#include "game/core/GlobalEvents/Event.h"

namespace GlobalEvents {

EVENT(OnCameraModeChanged, SendCameraModeChangedEvent)
EVENT(OnEnterCameraMode, SendEnterCameraMode) // to take pictures
EVENT(OnCameraReset, SendCameraResetEvent)
EVENT(OnCameraPositionUpdated, SendCameraPositionUpdatedEvent)
EVENT(OnLockCameraInput, SendLockCameraInputEvent)
EVENT(OnReleaseLockCameraInput, SendReleaseCameraInputEvent)
EVENT(OnVictorySequenceComplete, SendVictorySequenceCompleteEvent) // a scripted path is over

// Heard, but raised by nothing yet
EVENT(OnSetCameraTarget, SendSetCameraTargetEvent, const Vector3&)

}
