#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/WidgetTree.h"

COMPONENT(Canvas);
COMPONENT(Group);

Fields Canvas::Bound()
{
    return Rect::Bound() + Fields { FIELD(m_InWorld), FIELD(m_Order) };
}

void Canvas::OnEnable()
{
    WidgetTree::Add(*this);
    Changed();
}

void Canvas::OnDisable()
{
    WidgetTree::Remove(*this);
}

bool Canvas::IsOutermost() const
{
    for (SceneObject* above = Object().Find(".."); above; above = above->Find(".."))
        if (Rect::Of(*above))
            return false;
    return true;
}

void Canvas::OnAwake()
{
    FollowScreen();
    Rect::OnAwake();
    ListenForLife<&Canvas::FollowScreen>(Screen::Resized);
}

void Canvas::FollowScreen()
{
    if (m_InWorld || !IsOutermost())
        return;
    Area area = Screen::AreaOf(m_On);
    Object().SetLocalScale({ Screen::Unit(), Screen::Unit(), 1 });
    Object().SetLocalPosition({ area.Middle(), 0 });
    m_Size = area.Size() / Screen::Unit();
    Changed();
}

// ---- Group

Fields Group::Bound()
{
    return { FIELD(m_Opacity), FIELD(m_Interactable), FIELD(m_TakesPointer) };
}

void Group::SetOpacity(float opacity)
{
    m_Opacity = opacity;
}

void Group::SetInteractable(bool interactable)
{
    if (std::exchange(m_Interactable, interactable) != interactable)
        OnFieldsWritten();
}

void Group::OnFieldsWritten()
{
    for (auto& widget : Object().GetAllInChildren<Selectable>())
        widget->UpdateState(false);
}
