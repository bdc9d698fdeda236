#include "game/presentation/LookAtCamera.h"
#include "engine/render/Camera.h"

COMPONENT(LookAtCamera);

void LookAtCamera::OnLateUpdate()
{
    if (auto camera = Camera::Main())
        Object().SetRotation(Math::LookRotation(camera->Object().Position() - Object().Position()));
}
