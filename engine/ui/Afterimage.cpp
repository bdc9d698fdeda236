/*
 * Lets a widget's last pictures shrink and fade in its place: Leave hands them to a new sibling
 * object, OnAnimate ages it and Draw repeats them.
 */
#include "engine/ui/Afterimage.h"
#include "engine/motion/Easing.h"

COMPONENT(Afterimage);

void Afterimage::Leave(SceneObject& widget, float seconds, float toScale)
{
    auto rect = Rect::Of(widget);
    auto pictures = Painter::PicturesOf(widget);
    if (pictures.empty() || !rect || !widget.Parent())
        return; // nobody has seen it
    auto object = widget.Parent()->AddChild("Afterimage");
    object->SetSiblingIndex(widget.SiblingIndex());
    object->Add<Afterimage>([&](Afterimage& image) {
        image.m_Pictures = std::move(pictures);
        image.m_Middle = rect->ScreenArea().Middle();
        image.m_Seconds = seconds;
        image.m_ToScale = toScale;
    });
}

void Afterimage::OnAnimate()
{
    // Real time, so it goes on while game time is halted.
    m_Time += Time::RealDelta();
    Changed();
    if (m_Time >= m_Seconds)
        Object().Destroy();
}

void Afterimage::Draw(Painter& painter)
{
    float part = Ease(Easing::In, m_Time / m_Seconds);
    // A part of 0.25 with m_ToScale at 0.5 gives a scale of 0.875 and a strength of 0.75.
    for (const Drawing& picture : m_Pictures)
        painter.Repeat(picture, m_Middle, Math::Lerp(1.0f, m_ToScale, part), 1 - part);
}
