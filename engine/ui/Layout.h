#pragma once
#include "engine/ui/Layouts.h"

// Works out sizes and places, from the outermost rectangle inwards, only where something has changed. Whoever asks for
// a size gets the right one at once.
class Layout {
public:
    static void Update(const Rect& rect); // all that its place and size depend on
    static void UpdateBelow(Rect& outermost);
    static void NoticeOrder(Rect& rect); // children that came, left or changed places
    static bool PlacesChildren(const SceneObject& object);
    static Vector2 ParentSize(const Rect& rect);
    static Vector2 AnchorPoint(const Rect& rect, Vector2 parentSize, Vector2 parentPivot);

private:
    static void Widen(const Rect& rect, Vector2& parentSize, Vector2& parentPivot);
    static void ArrangeChildren(SceneObject& object, Vector2 size, Vector2 pivot, bool all);
    static void Arrange(Rect& rect, Vector2 parentSize, Vector2 parentPivot, bool moved);
    static void Finish(Rect& rect, Vector2 size, bool all);
    static void Place(Rect& child, const Rect& parent, Vector2 corner, Vector2 size);
    static void ArrangeStack(Rect& rect, const Stack& stack);
    static void ArrangeGrid(Rect& rect, const Grid& grid);

    friend class Stack;
    friend class Grid;
    static float WidthIn(const Rect& rect, float parentWidth);
    static float HeightIn(const Rect& rect, float width, float parentHeight);
    static Vector2 SizeIn(const Stack& stack, const Rect& child, Vector2 inner);
    static std::vector<Rect*> Placed(const SceneObject& object); // the children that a row, column or grid places
};
