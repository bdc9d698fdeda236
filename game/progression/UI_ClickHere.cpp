/*
 * Moves a tapping hand to a target and keeps it there. PointAt sets the target and the start of
 * the glide; OnLateUpdate then places the hand anew each frame, so it follows a target that moves.
 */
#include "game/progression/UI_ClickHere.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"

COMPONENT(UI_ClickHere);

namespace {
bool CanBeSeen(const SceneObject& target)
{
    // A target in a fully faded group counts as hidden, though it is active.
    auto group = target.GetInParents<Group>();
    return target.IsShown() && (!group || group->Opacity() > 0);
}
}

void UI_ClickHere::OnStart()
{
    constexpr float Tap = 0.12f, Growing = 0.6f, Pause = 0.1f;
    Vector3 rest = m_Hand->LocalPosition();
    // One round lasts 0.12 + 0.12 + 0.46 = 0.7 seconds, the same as the pulse's 0.6 + 0.1, so the
    // two stay in step.
    Tween::Move(m_Hand, rest + Vector3(-9, 8, 0), Tap)
        .Then(Tween::Move(m_Hand, rest, Tap))
        .Then(Tween::Pause(Growing + Pause - 2 * Tap))
        .Repeat();
    Tween::Value(0, 1, Growing, To<&UI_ClickHere::ShowPulse>(this)).Then(Tween::Pause(Pause)).Repeat();
}

void UI_ClickHere::ShowPulse(float part)
{
    m_Pulse->Object().SetLocalScale(Vector3(Math::Lerp(0.6f, 1.4f, part)));
    m_Pulse->SetOpacity(1 - part);
}

void UI_ClickHere::PointAt(const Ref<SceneObject>& target)
{
    bool isShown = target && CanBeSeen(*target);
    if (isShown && m_Target != target) {
        // From one target to another the hand glides; coming out of hiding, it starts at the end
        // of the way and is there at once.
        m_Way = m_Target ? 0 : 1;
        m_Start = Object().Position();
    }
    m_Target = isShown ? target : nullptr;
    Object().SetActive(isShown);
    if (isShown)
        Place();
}

void UI_ClickHere::OnLateUpdate()
{
    constexpr float Seconds = 0.25f;
    m_Way = std::min(m_Way + Time::Delta() / Seconds, 1.0f);
    if (m_Target)
        Place();
}

void UI_ClickHere::Place()
{
    constexpr float OuterRing = 212, Rim = 20, Most = 1.3f; // canvas units; of the rings
    constexpr float Reach = 175; // canvas units, of the hand to its side
    auto rect = Rect::Of(*m_Target);
    Area area = rect ? rect->ScreenArea() : Area();
    Vector2 at = rect ? area.Middle() : Vector2(Camera::Main()->WorldToScreen(m_Target->Position()));
    // Eases in and out: a quarter of the way in time is about 0.16 of the distance.
    float part = m_Way * m_Way * (3 - 2 * m_Way);
    Object().SetPosition(Math::Lerp(m_Start, Vector3(at, 0), part));
    bool hasRoom = Object().Position().x + Reach * Screen::Unit() < float(Screen::Width());
    m_Side->SetLocalScale({ hasRoom ? 1 : -1, 1, 1 });
    // They reach just beyond a button: the words beside it stay readable.
    float size = rect ? (area.Size().y / Screen::Unit() + Rim) / OuterRing : Most;
    m_Rings->SetLocalScale(Vector3(std::min(size, Most)));
}
