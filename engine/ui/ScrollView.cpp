#include "engine/ui/ScrollView.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/WidgetTree.h"

COMPONENT(ScrollView);
COMPONENT(Clip);

namespace {
std::vector<Ref<ScrollView>> s_Views; // that are shown
constexpr float WheelStep = 480; // canvas units a notch: two and a half rows
constexpr float WheelPart = 0.75f; // of the window at most, so that nothing is passed unseen
constexpr float WheelTime = 0.05f; // in which the way ahead is cut to a third
constexpr float Glide = 0.135f; // part of its speed that is left after a second
constexpr float SlowestGlide = 20; // units a second
constexpr float FastestAimed = 60; // units a second: he still hits what he saw
constexpr double RestTime = 0.08; // a finger that rested this long before it left gives no push
constexpr float SpringTime = 0.08f; // in which the way back to an end is cut to a third
}

Fields ScrollView::Bound()
{
    return { FIELD(m_Content), OPTIONAL(m_Viewport), FIELD(m_Across), FIELD(m_Down), FIELD(m_Glides),
        FIELD(m_Springs) };
}

void ScrollView::OnEnable()
{
    m_Told = Vector2(-1e9f); // told when shown
    m_Speed = Vector2(0);
    m_IsDragged = false;
    std::erase_if(s_Views, [](auto& view) { return !view; });
    if (std::find(s_Views.begin(), s_Views.end(), this) == s_Views.end())
        s_Views.push_back(this);
}

const Rect& ScrollView::Window() const
{
    if (m_Viewport)
        return *m_Viewport;
    return *Rect::Of(Object());
}

// ---- Position. The content's edges are compared in the space of its parent.

Area ScrollView::WindowAround() const
{
    Area area = Window().Bounds();
    SceneObject* parent = m_Content->Object().Find("..");
    for (const SceneObject* at = &Window().Object(); at != parent && at; at = at->Find(".."))
        area = { area.min + Vector2(at->LocalPosition()), area.max + Vector2(at->LocalPosition()) };
    return area;
}

Vector2 ScrollView::Room() const
{
    return glm::max(m_Content->Size() - Window().Size(), Vector2(0));
}

// How far the content's lower left corner stands from where the window ends: 0 to -Room() while it is within its ends.
Vector2 ScrollView::Offset() const
{
    Vector2 corner = Vector2(m_Content->Object().LocalPosition()) + m_Content->Bounds().min;
    return corner - WindowAround().min;
}

Vector2 ScrollView::Position() const
{
    Vector2 room = Room(), offset = Offset();
    return { room.x > 0 ? -offset.x / room.x : 0, room.y > 0 ? -offset.y / room.y : 1 };
}

void ScrollView::MoveBy(Vector2 way)
{
    if (way != Vector2(0))
        m_Content->Object().SetLocalPosition(m_Content->Object().LocalPosition() + Vector3(way, 0));
}

void ScrollView::SetPosition(Vector2 position)
{
    Stop();
    Vector2 way = -position * Room() - Offset();
    if (m_Content->Height() < Window().Height())
        way.y = Window().Height() - m_Content->Height() - Offset().y; // short lists hang at the top
    MoveBy({ m_Across ? way.x : 0, m_Down ? way.y : 0 });
}

void ScrollView::SetVerticalPosition(float position)
{
    SetPosition({ m_Across ? Position().x : 0, position });
}

void ScrollView::Stop()
{
    m_Speed = m_Ahead = Vector2(0);
}

void ScrollView::ShowItem(const Rect& item)
{
    Area window = Window().ScreenArea(), area = item.ScreenArea();
    float scale = window.Size().y / std::max(Window().Height(), 1.0f);
    Vector2 way = glm::max(window.min - area.min, Vector2(0));
    way += glm::min(window.max - area.max, Vector2(0)); // its top counts where it is larger than the window
    Stop();
    MoveBy(Vector2(m_Across ? way.x : 0, m_Down ? way.y : 0) / std::max(scale, 1e-6f));
}

Vector2 ScrollView::Overrun() const
{
    Vector2 offset = Offset(), room = Room();
    Vector2 overrun = glm::max(offset, Vector2(0)) + glm::min(offset + room, Vector2(0));
    if (m_Content->Height() < Window().Height())
        overrun.y = offset.y - (Window().Height() - m_Content->Height());
    return { m_Across ? overrun.x : 0, m_Down ? overrun.y : 0 };
}

// ---- Drags

bool ScrollView::IsGliding() const
{
    return glm::length(m_Speed + m_Ahead / WheelTime) > FastestAimed;
}

void ScrollView::OnPointerDown(const PointerEvent&)
{
    Stop();
}

void ScrollView::OnDragStart(const PointerEvent&)
{
    m_IsDragged = true;
}

void ScrollView::OnDrag(const PointerEvent& event)
{
    Vector2 way = event.delta / (Object().Scale().x == 0 ? 1 : Object().Scale().x);
    way = { m_Across ? way.x : 0, m_Down ? way.y : 0 };
    Vector2 overrun = Overrun();
    for (int axis = 0; axis < 2; ++axis)
        if (overrun[axis] * way[axis] > 0) // beyond an end it follows ever less
            way[axis] *= m_Springs ? 1 / (1 + std::abs(overrun[axis]) / 120) * 0.55f : 0;
    MoveBy(way);
    if (!m_Springs)
        MoveBy(-Overrun());
    m_LastDrag = Time::Real();
    if (Time::RealDelta() > 0)
        m_Speed = m_Speed * 0.3f + way / Time::RealDelta() * 0.7f;
}

void ScrollView::OnDragEnd(const PointerEvent&)
{
    m_IsDragged = false;
    if (!m_Glides || Time::Real() - m_LastDrag > RestTime)
        Stop();
}

void ScrollView::OnWheel(const PointerEvent& event)
{
    m_Speed = Vector2(0);
    Vector2 step = glm::min(Vector2(WheelStep), Window().Size() * WheelPart) * event.wheel;
    m_Ahead += m_Down ? Vector2(0, -step.y) : Vector2(step.x, 0);
}

void ScrollView::OnLateUpdate()
{
    if (m_IsDragged || !m_Content)
        return;
    float seconds = Time::RealDelta();
    if (m_Ahead != Vector2(0)) {
        Vector2 way = glm::length(m_Ahead) < 1 ? m_Ahead : m_Ahead * (1 - std::exp(-seconds / WheelTime));
        m_Ahead -= way;
        MoveBy(way);
        if (Vector2 overrun = Overrun(); overrun != Vector2(0)) {
            MoveBy(-overrun);
            Stop();
        }
    }
    if (m_Speed != Vector2(0)) {
        MoveBy(m_Speed * seconds);
        m_Speed *= std::pow(Glide, seconds);
        if (glm::length(m_Speed) < SlowestGlide)
            Stop();
    }
    Vector2 overrun = Overrun();
    for (int axis = 0; axis < 2; ++axis) {
        if (overrun[axis] == 0)
            continue;
        m_Speed[axis] *= m_Springs ? 0.5f : 0;
        if (m_Springs && std::abs(overrun[axis]) > 0.5f)
            overrun[axis] *= 1 - std::exp(-seconds / SpringTime);
    }
    MoveBy(-overrun);
}

bool ScrollView::TellAll()
{
    bool told = false;
    for (size_t i = 0; i < s_Views.size(); ++i) {
        auto view = s_Views[i];
        if (!view || !view->IsRunning() || !view->m_Content)
            continue;
        Vector2 position = view->Position();
        if (glm::distance(position, view->m_Told) < 1e-6f)
            continue;
        view->m_Told = position;
        view->Moved(position);
        told = true;
    }
    return told;
}

void Clip::OnEnable()
{
    WidgetTree::Forget();
}
void Clip::OnDisable()
{
    WidgetTree::Forget();
}
