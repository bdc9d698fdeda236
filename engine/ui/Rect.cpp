/*
 * Keeps where a widget lies and how large it is, and lays it out only when somebody asks. Setters
 * of size, anchors, pivot and fit end in Changed(), which marks this rectangle and those around it
 * as old; getters call Layout::Update() before they read what was laid out last. The object can
 * also be moved directly: m_Placed holds the place it was given last, and a difference from it
 * counts as a move by hand.
 */
#include "engine/ui/Rect.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include <charconv>

COMPONENT(Rect);

bool Anchors::FromText(std::string_view text)
{
    static const std::pair<std::string_view, Anchors> names[] = {
        { "Middle", { { 0.5f, 0.5f }, { 0.5f, 0.5f } } },
        { "Top", { { 0.5f, 1 }, { 0.5f, 1 } } },
        { "Bottom", { { 0.5f, 0 }, { 0.5f, 0 } } },
        { "Left", { { 0, 0.5f }, { 0, 0.5f } } },
        { "Right", { { 1, 0.5f }, { 1, 0.5f } } },
        { "TopLeft", { { 0, 1 }, { 0, 1 } } },
        { "TopRight", { { 1, 1 }, { 1, 1 } } },
        { "BottomLeft", { { 0, 0 }, { 0, 0 } } },
        { "BottomRight", { { 1, 0 }, { 1, 0 } } },
        { "Fill", { { 0, 0 }, { 1, 1 } } },
        { "FillTop", { { 0, 1 }, { 1, 1 } } },
        { "FillBottom", { { 0, 0 }, { 1, 0 } } },
        { "FillLeft", { { 0, 0 }, { 0, 1 } } },
        { "FillRight", { { 1, 0 }, { 1, 1 } } },
        { "FillAcross", { { 0, 0.5f }, { 1, 0.5f } } },
        { "FillDown", { { 0.5f, 0 }, { 0.5f, 1 } } },
    };
    for (const auto& [name, anchors] : names)
        if (name == text) {
            *this = anchors;
            return true;
        }
    // Read into a local array first, so a missing or unreadable number leaves the anchors as they
    // were. from_chars() skips no spaces itself.
    float numbers[4];
    const char *at = text.data(), *end = at + text.size();
    for (float& number : numbers) {
        while (at < end && *at == ' ')
            ++at;
        auto [rest, error] = std::from_chars(at, end, number);
        if (error != std::errc())
            return false;
        at = rest;
    }
    min = { numbers[0], numbers[1] };
    max = { numbers[2], numbers[3] };
    // The whole text has to be used up: even a space after the fourth number gives false.
    return at == end;
}

Fields Rect::Bound()
{
    return { FIELD(m_Anchors), FIELD(m_Pivot), FIELD(m_Position), FIELD(m_Size), FIELD(m_Fit), FIELD(m_Free),
        FIELD(m_Grows), FIELD(m_On) };
}

// Compares exact types, so a Canvas counts as a Rect here, but another subclass would not be
// found.
Rect* Rect::Of(const SceneObject& object)
{
    for (const auto& component : object.Components())
        if (&component->Type() == &ComponentType::Of<Rect>() || &component->Type() == &ComponentType::Of<Canvas>())
            return static_cast<Rect*>(component.get());
    return nullptr;
}

void Rect::OnAwake()
{
    if (m_On != Screen::Part::Usual) // what is around it may stay as it is
        ListenForLife<&Rect::Changed>(Screen::Resized);
    Changed();
    Layout::Update(*this); // so that its maker can already move it
}

void Rect::OnFieldsWritten()
{
    // Written fields bypass the setters. The object moves at once from the last anchor point, and
    // m_Placed moves with it, or Position() would take the difference for a move by hand.
    if (m_IsPlaced) { // an animation moved it
        m_Placed = { m_AnchorPoint + m_Position, Object().LocalPosition().z };
        Object().SetLocalPosition(m_Placed);
    }
    Changed();
}

void Rect::Changed()
{
    m_IsOld = true;
    // What takes its size or order from its children is old as well, and so on outwards.
    bool carries = true;
    // Objects without a Rect are passed over. The walk may stop at a mark only once nothing is
    // carried any more: an ancestor with m_BelowIsOld has marked ones above it, but need not be
    // old itself.
    for (SceneObject* above = Object().Find(".."); above; above = above->Find("..")) {
        Rect* rect = Of(*above);
        if (!rect)
            continue;
        if (carries && (rect->m_Fit != Fit::None || Layout::PlacesChildren(*above)))
            rect->m_IsOld = true;
        else if (rect->m_BelowIsOld && !carries)
            return;
        else
            carries = false;
        rect->m_BelowIsOld = true;
    }
}

// ---- Size

Vector2 Rect::Size() const
{
    Layout::Update(*this);
    return m_Actual;
}

void Rect::SetSize(Vector2 size)
{
    // m_Size is only what is added to the span of the anchors: for a width of 1000 under Fill in a
    // parent 1080 wide, -80 is written.
    Vector2 written = size - (m_Anchors.max - m_Anchors.min) * Layout::ParentSize(*this);
    if (written == m_Size)
        return;
    // Takes over a move by hand before the layout is marked old.
    m_Position = Position();
    m_Size = written;
    Changed();
}

Area Rect::Bounds() const
{
    // A size of [200 80] with the pivot [0 1] reaches from [0 -80] to [200 0].
    Vector2 size = Size();
    return { -m_Pivot * size, (Vector2(1) - m_Pivot) * size };
}

void Rect::SetFit(Fit fit)
{
    if (std::exchange(m_Fit, fit) != fit)
        Changed();
}

// ---- Place

Vector2 Rect::Position() const
{
    Layout::Update(*this);
    const Vector3& local = Object().LocalPosition();
    return local == m_Placed ? m_Position : Vector2(local) - m_AnchorPoint; // it was moved by hand
}

void Rect::SetPosition(Vector2 position)
{
    // The anchor point has to be up to date before the place is counted from it.
    Layout::Update(*this);
    m_Position = position;
    m_Placed = { m_AnchorPoint + position, Object().LocalPosition().z };
    Object().SetLocalPosition(m_Placed);
}

void Rect::SetAnchors(const Anchors& anchors)
{
    if (anchors == m_Anchors)
        return;
    // Writes a move by hand into m_Position while the old anchor point still holds.
    SetPosition(Position());
    m_Anchors = anchors;
    Changed();
}

void Rect::FillPart(float part)
{
    SetAnchors({ { 0, 0 }, { Math::Clamp01(part), 1 } });
}

void Rect::SetPivot(Vector2 pivot)
{
    if (pivot == m_Pivot)
        return;
    SetPosition(Position());
    m_Pivot = pivot;
    Changed();
}

void Rect::HangOn(Screen::Part part)
{
    if (std::exchange(m_On, part) != part)
        Changed();
}

void Rect::SetOffsets(Vector2 lower, Vector2 upper)
{
    // Under Fill, the offsets [20 10] and [-20 -10] give a size of [-40 -20] and, with the pivot
    // in the middle, the position [0 0].
    m_Size = upper - lower;
    SetPosition(lower + m_Pivot * m_Size);
    Changed();
}

// ---- On screen

Vector2 Rect::ToLocal(Vector2 screenPosition) const
{
    Layout::Update(*this);
    return Object().ToLocal({ screenPosition, Object().Position().z });
}

bool Rect::Contains(Vector2 screenPosition) const
{
    return Bounds().Contains(ToLocal(screenPosition));
}

Area Rect::ScreenArea() const
{
    // Needed although Bounds() updates too: the matrix is taken before AreaIn() runs.
    Layout::Update(*this);
    return AreaIn(Object().WorldMatrix());
}

Area Rect::AreaIn(const Matrix& place) const
{
    Area bounds = Bounds();
    // Starts inside out, so that the first corner replaces both ends. All four corners are needed
    // because a turn can make any of them the outermost.
    Area area { Vector2(1e9f), Vector2(-1e9f) };
    for (Vector2 corner :
        { bounds.min, bounds.max, Vector2(bounds.min.x, bounds.max.y), Vector2(bounds.max.x, bounds.min.y) }) {
        Vector2 at(Math::TransformPoint(place, { corner, 0 }));
        area.min = glm::min(area.min, at);
        area.max = glm::max(area.max, at);
    }
    return area;
}
