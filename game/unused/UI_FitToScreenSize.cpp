#include "game/unused/UI_FitToScreenSize.h"
#include "engine/ui/Screen.h"

COMPONENT(UI_FitToScreenSize);

void UI_FitToScreenSize::OnAwake()
{
    if (!m_TargetRectTransform)
        m_TargetRectTransform = Rect::Of(Object());
    if (!m_TargetRectTransform) {
        Log::Info("{} UI_FitToScreenSize Rect Transform not found", Object().Name());
        return Destroy();
    }
    Fit();
    ListenForLife<&UI_FitToScreenSize::Fit>(Screen::Resized);
}

void UI_FitToScreenSize::Fit()
{
    const SceneObject* root = &m_TargetRectTransform->Object();
    while (auto above = root->Parent())
        root = above.Get();
    m_TargetRectTransform->SetSize(glm::ceil(Screen::Size() / Vector2(root->LocalScale())) * m_OverScale);
}
