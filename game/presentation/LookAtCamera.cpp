#include "game/presentation/LookAtCamera.h"
#include "engine/render/Camera.h"
#include "engine/ui/Screen.h"

COMPONENT(LookAtCamera);

void LookAtCamera::OnLateUpdate()
{
    auto camera = Camera::Main();
    if (!camera)
        return;
    // Not to the eye itself: at the sides of a wide window texts and bars would lean over.
    const SceneObject& eye = camera->Object();
    Object().SetRotation(Math::LookRotation(-eye.Forward(), eye.Up()));
    if (!m_SizedAsHud)
        return;
    Vector3 place = Object().Position();
    Vector2 unit(camera->WorldToScreen(place + eye.Up()) - camera->WorldToScreen(place));
    float above = Object().Parent() ? Object().Parent()->Scale().y : 1;
    Object().SetLocalScale(Vector3(Screen::Unit() / std::max(glm::length(unit), 1.0f) / above));
}
