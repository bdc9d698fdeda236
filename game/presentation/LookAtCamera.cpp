#include "game/presentation/LookAtCamera.h"
#include "engine/render/Camera.h"
#include "engine/ui/Screen.h"

COMPONENT(LookAtCamera);

void LookAtCamera::OnLateUpdate()
{
    auto camera = Camera::Main();
    if (!camera)
        return;
    Vector3 place = Object().Position();
    Object().SetRotation(Math::LookRotation(camera->Object().Position() - place));
    if (!m_SizedAsHud)
        return;
    Vector2 unit(camera->WorldToScreen(place + camera->Object().Up()) - camera->WorldToScreen(place));
    float above = Object().Parent() ? Object().Parent()->Scale().y : 1;
    Object().SetLocalScale(Vector3(Screen::Unit() / std::max(glm::length(unit), 1.0f) / above));
}
