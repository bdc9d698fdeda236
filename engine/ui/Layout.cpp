#include "engine/ui/Layout.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

// What an object has of this kind, enabled; asked too often for references.
template <class T> static const T* PartOf(const SceneObject& object)
{
    for (const auto& component : object.Components())
        if (component->IsEnabled())
            if (auto* part = dynamic_cast<const T*>(component.get()))
                return part;
    return nullptr;
}

bool Layout::PlacesChildren(const SceneObject& object)
{
    return PartOf<Stack>(object) || PartOf<Grid>(object);
}

void Layout::Update(const Rect& rect)
{
    // The outermost rectangle that is old, or has something old below it.
    const Rect* outermost = &rect;
    bool old = rect.m_IsOld;
    for (SceneObject* above = rect.Object().Find(".."); above; above = above->Find(".."))
        if (const Rect* outer = Rect::Of(*above)) {
            outermost = outer;
            old |= outer->m_IsOld;
        }
    if (old)
        Arrange(const_cast<Rect&>(*outermost), Vector2(0), Vector2(0.5f), false);
}

void Layout::UpdateBelow(Rect& outermost)
{
    Arrange(outermost, Vector2(0), Vector2(0.5f), false);
}

void Layout::NoticeOrder(Rect& rect)
{
    size_t order = 0;
    for (const auto& child : rect.Object().Children())
        order = order * 31 + reinterpret_cast<uintptr_t>(child.get());
    if (std::exchange(rect.m_Order, order) != order)
        rect.Changed();
}

Vector2 Layout::ParentSize(const Rect& rect)
{
    SceneObject* above = rect.Object().Find("..");
    const Rect* outer = above ? Rect::Of(*above) : nullptr;
    Vector2 size = outer ? outer->Size() : Vector2(0), pivot { 0.5f }; // a plain object is a point
    if (rect.m_On != Screen::Part::Usual)
        Widen(rect, size, pivot);
    return size;
}

// From the canvas to the part of the window that the rectangle hangs on.
void Layout::Widen(const Rect& rect, Vector2& parentSize, Vector2& parentPivot)
{
    auto canvas = rect.Object().GetInParents<Canvas>();
    Area from = Screen::AreaOf(canvas ? canvas->m_On : Screen::Part::Usual), to = Screen::AreaOf(rect.m_On);
    float left = (from.min.x - to.min.x) / Screen::Unit(), width = to.Size().x / Screen::Unit();
    parentPivot.x = (parentPivot.x * parentSize.x + left) / std::max(width, 1.0f);
    parentSize.x = width;
}

Vector2 Layout::AnchorPoint(const Rect& rect, Vector2 parentSize, Vector2 parentPivot)
{
    const auto& anchors = rect.m_Anchors;
    return (anchors.min + (anchors.max - anchors.min) * rect.m_Pivot - parentPivot) * parentSize;
}

void Layout::Arrange(Rect& rect, Vector2 parentSize, Vector2 parentPivot, bool moved)
{
    if (!moved && !rect.m_IsOld && !rect.m_BelowIsOld)
        return;
    if (!moved && !rect.m_IsOld)
        return Finish(rect, rect.m_Actual, false);

    SceneObject& object = rect.Object();
    if (auto* canvas = dynamic_cast<Canvas*>(&rect); canvas && canvas->IsOutermost())
        return Finish(rect, rect.m_Size, false);

    if (rect.m_On != Screen::Part::Usual)
        Widen(rect, parentSize, parentPivot);
    Vector2 anchorPoint = AnchorPoint(rect, parentSize, parentPivot);
    Vector3 local = object.LocalPosition();
    if (local != rect.m_Placed) // moved by hand since
        rect.m_Position = Vector2(local) - (rect.m_IsPlaced ? rect.m_AnchorPoint : anchorPoint);
    rect.m_AnchorPoint = anchorPoint;
    rect.m_IsPlaced = true;
    rect.m_Placed = { anchorPoint + rect.m_Position, local.z };
    object.SetLocalPosition(rect.m_Placed);

    float width = WidthIn(rect, parentSize.x);
    Finish(rect, { width, HeightIn(rect, width, parentSize.y) }, false);
}

void Layout::Finish(Rect& rect, Vector2 size, bool all)
{
    all |= size != rect.m_Actual || rect.m_IsOld;
    rect.m_Actual = size;
    rect.m_IsOld = rect.m_BelowIsOld = false;
    SceneObject& object = rect.Object();
    if (all) {
        if (auto* stack = PartOf<Stack>(object))
            ArrangeStack(rect, *stack);
        else if (auto* grid = PartOf<Grid>(object))
            ArrangeGrid(rect, *grid);
    }
    ArrangeChildren(object, size, rect.m_Pivot, all);
}

void Layout::ArrangeChildren(SceneObject& object, Vector2 size, Vector2 pivot, bool all)
{
    bool places = PlacesChildren(object);
    for (const auto& child : object.Children()) {
        Rect* rect = Rect::Of(*child);
        if (!rect)
            ArrangeChildren(*child, Vector2(0), Vector2(0.5f), all);
        else if (!places || rect->m_Free || !child->IsActiveSelf())
            Arrange(*rect, size, pivot, all);
        else if (rect->m_IsOld || rect->m_BelowIsOld) // its size and place are given
            Finish(*rect, rect->m_Actual, false);
    }
}

// ---- Sizes

float Layout::WidthIn(const Rect& rect, float parentWidth)
{
    float written = (rect.m_Anchors.max.x - rect.m_Anchors.min.x) * parentWidth + rect.m_Size.x;
    if (rect.m_Fit == Rect::Fit::Width || rect.m_Fit == Rect::Fit::Both)
        if (auto* content = PartOf<Measured>(rect.Object()))
            return std::max(content->Measure(0, 0), written);
    return written;
}

float Layout::HeightIn(const Rect& rect, float width, float parentHeight)
{
    float written = (rect.m_Anchors.max.y - rect.m_Anchors.min.y) * parentHeight + rect.m_Size.y;
    if (rect.m_Fit == Rect::Fit::Height || rect.m_Fit == Rect::Fit::Both)
        if (auto* content = PartOf<Measured>(rect.Object()))
            return std::max(content->Measure(1, width), written);
    return written;
}

// ---- Rows, columns and grids

std::vector<Rect*> Layout::Placed(const SceneObject& object)
{
    std::vector<Rect*> placed;
    for (const auto& child : object.Children())
        if (child->IsActiveSelf() && !child->IsDestroyed())
            if (Rect* rect = Rect::Of(*child); rect && !rect->m_Free)
                placed.push_back(rect);
    return placed;
}

void Layout::Place(Rect& child, const Rect& parent, Vector2 corner, Vector2 size)
{
    Vector2 place = corner + child.m_Pivot * size - parent.m_Pivot * parent.m_Actual;
    child.m_AnchorPoint = AnchorPoint(child, parent.m_Actual, parent.m_Pivot);
    child.m_Position = place - child.m_AnchorPoint;
    child.m_Placed = { place, child.Object().LocalPosition().z };
    child.m_IsPlaced = true;
    child.Object().SetLocalPosition(child.m_Placed);
    Finish(child, size, false);
}

// The size that a child takes in a stack of this width and height (0: not known yet).
static Vector2 Inner(const Vector4& padding, Vector2 size)
{
    return glm::max(size - Vector2(padding.x + padding.z, padding.y + padding.w), Vector2(0));
}

Vector2 Layout::SizeIn(const Stack& stack, const Rect& child, Vector2 inner)
{
    Vector2 size;
    size.x = stack.m_Stretch && stack.m_Axis == 1 ? inner.x : WidthIn(child, 0);
    size.y = stack.m_Stretch && stack.m_Axis == 0 && inner.y > 0 ? inner.y : HeightIn(child, size.x, 0);
    return size;
}

void Layout::ArrangeStack(Rect& rect, const Stack& stack)
{
    auto children = Placed(rect.Object());
    Vector2 inner = Inner(stack.m_Padding, rect.m_Actual);
    int axis = stack.m_Axis;
    float total = -stack.m_Spacing;
    std::vector<Vector2> sizes;
    for (Rect* child : children) {
        sizes.push_back(SizeIn(stack, *child, inner));
        total += sizes.back()[axis] + stack.m_Spacing;
    }
    // What is left goes to those that grow; what is missing comes from texts, which can shrink.
    auto share = [&](auto takesPart, auto weight) {
        float all = 0, left = inner[axis] - total;
        for (size_t i = 0; i < children.size(); ++i)
            all += takesPart(*children[i]) ? weight(sizes[i][axis]) : 0;
        for (size_t i = 0; i < children.size() && all > 0; ++i)
            if (takesPart(*children[i])) {
                float part = left * weight(sizes[i][axis]) / all;
                sizes[i][axis] = std::max(sizes[i][axis] + part, 0.0f);
                total += part;
            }
    };
    if (total < inner[axis])
        share([](Rect& child) { return child.m_Grows; }, [](float) { return 1.0f; });
    else if (axis == 0 && total > inner[axis])
        share([](Rect& child) { return child.m_Fit != Rect::Fit::None && PartOf<Text>(child.Object()); },
            [](float size) { return size; });

    Vector2 low { stack.m_Padding.x, stack.m_Padding.y };
    float along = (inner[axis] - total) * stack.m_Align[axis];
    if (axis == 1)
        along += total; // columns begin at the top
    for (size_t i = 0; i < children.size(); ++i) {
        Vector2 corner = low + (inner - sizes[i]) * stack.m_Align;
        corner[axis] = low[axis] + (axis == 0 ? along : along - sizes[i].y);
        along += (axis == 0 ? 1.0f : -1.0f) * (sizes[i][axis] + stack.m_Spacing);
        Place(*children[i], rect, corner, sizes[i]);
    }
}

void Layout::ArrangeGrid(Rect& rect, const Grid& grid)
{
    auto children = Placed(rect.Object());
    Vector2 inner = Inner(grid.m_Padding, rect.m_Actual), pitch = grid.m_Cell + grid.m_Spacing;
    int columns = grid.Columns(rect.m_Actual.x);
    for (int i = 0; i < int(children.size()); ++i) {
        int inRow = std::min(columns, int(children.size()) - i / columns * columns);
        float room = inner.x - float(inRow) * pitch.x + grid.m_Spacing.x;
        Vector2 corner { grid.m_Padding.x + room * grid.m_Align + float(i % columns) * pitch.x,
            rect.m_Actual.y - grid.m_Padding.w - float(i / columns) * pitch.y - grid.m_Cell.y };
        Place(*children[i], rect, corner, grid.m_Cell);
    }
}

// ---- The components

COMPONENT(Row);
COMPONENT(Column);
COMPONENT(Grid);

void Arranger::RectChanged()
{
    if (Rect* rect = Rect::Of(Object()))
        rect->Changed();
}

Fields Stack::Bound()
{
    return { FIELD(m_Spacing), FIELD(m_Padding), FIELD(m_Align), FIELD(m_Stretch) };
}

float Stack::Measure(int axis, float width) const
{
    Vector2 inner = Inner(m_Padding, { width, 0 });
    float along = -m_Spacing, across = 0;
    for (Rect* child : Layout::Placed(Object())) {
        float size = axis == 0 ? Layout::WidthIn(*child, 0) : Layout::SizeIn(*this, *child, inner).y;
        along += size + m_Spacing;
        across = std::max(across, size);
    }
    float padding = axis == 0 ? m_Padding.x + m_Padding.z : m_Padding.y + m_Padding.w;
    return padding + (axis == m_Axis ? std::max(along, 0.0f) : across);
}

Fields Grid::Bound()
{
    return { FIELD(m_Cell), FIELD(m_Spacing), FIELD(m_Padding), FIELD(m_Columns), FIELD(m_Align) };
}

int Grid::Columns(float width) const
{
    if (m_Columns > 0)
        return m_Columns;
    float room = width - m_Padding.x - m_Padding.z + m_Spacing.x;
    return std::max(1, int((room + 0.01f) / (m_Cell.x + m_Spacing.x)));
}

float Grid::Measure(int axis, float width) const
{
    int count = int(Layout::Placed(Object()).size());
    if (axis == 0)
        return m_Padding.x + m_Padding.z + float(m_Columns > 0 ? m_Columns : count) * (m_Cell.x + m_Spacing.x)
            - m_Spacing.x;
    int columns = Columns(width), rows = (count + columns - 1) / columns;
    return m_Padding.y + m_Padding.w + std::max(0.0f, float(rows) * (m_Cell.y + m_Spacing.y) - m_Spacing.y);
}
