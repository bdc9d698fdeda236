#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/Screen.h"

// How a rectangle hangs on the one around it: each edge at a part of its width and height, from the lower left.
// In files by name: Middle, Top, TopLeft, ..., Fill, and for a strip along an edge FillTop, FillBottom, FillLeft,
// FillRight, FillAcross (the middle line), FillDown; or as four numbers in quotes: "0 0 0.5 1".
struct Anchors {
    Vector2 min { 0.5f }, max { 0.5f };

    bool FromText(std::string_view text);
    bool operator==(const Anchors&) const = default;
};

// Where a widget lies and how large it is, in canvas units. The object's own place is that of the pivot, counted from
// the parent's pivot: whatever moves, turns or scales the object moves the widget.
//
//     + Rect { m_Anchors: TopLeft  m_Pivot: [0 1]  m_Position: [20 -18]  m_Size: [470 80] }
class Rect : public Component {
public:
    enum class Fit { None, Width, Height, Both }; // grows with its text or layout, from the size that is written

    // ---- Size, as laid out now
    Vector2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    void SetSize(Vector2 size); // whatever the anchors are
    void SetWidth(float width) { SetSize({ width, Height() }); }
    void SetHeight(float height) { SetSize({ Width(), height }); }
    Area Bounds() const; // from the pivot

    // ---- Place: the pivot, counted from the anchors
    Vector2 Position() const;
    void SetPosition(Vector2 position);
    void SetOffsets(Vector2 lower, Vector2 upper);
    const Anchors& GetAnchors() const { return m_Anchors; }
    void SetAnchors(const Anchors& anchors); // keeps position and size as they are written
    void FillPart(float part); // of what is around it, from the left: the fill of a bar
    void SetPivot(Vector2 pivot);
    void HangOn(Screen::Part part); // of the window, sideways
    Fit GetFit() const { return m_Fit; }
    void SetFit(Fit fit);

    // ---- On screen, in pixels from the lower left
    bool Contains(Vector2 screenPosition) const;
    Vector2 ToLocal(Vector2 screenPosition) const; // from the pivot
    Area ScreenArea() const; // the upright rectangle around it
    Area AreaIn(const Matrix& place) const; // the same where its object would stand there

    // Something that its size or its surroundings depend on is not as it was.
    void Changed();

    Fields Bound() override;

    // The Rect of an object, null where it has none.
    static Rect* Of(const SceneObject& object);

protected:
    friend class Layout;
    void OnAwake() override;
    void OnEnable() override { Changed(); }
    void OnDisable() override { Changed(); }
    void OnFieldsWritten() override;

    Vector2 m_Size { 100 }; // added to what the anchors span
    // Sideways it hangs on this part of the window, not on what is around it, which has to be as broad as the canvas.
    Screen::Part m_On = Screen::Part::Usual;

private:
    Anchors m_Anchors;
    Vector2 m_Pivot { 0.5f }, m_Position { 0 };
    Fit m_Fit = Fit::None;
    bool m_Free = false; // not placed by the row, column or grid around it
    bool m_Grows = false; // takes the room that its row or column has left

    // As laid out last.
    Vector2 m_Actual { 0 }, m_AnchorPoint { 0 };
    Vector3 m_Placed { 0 }; // the object's place
    bool m_IsPlaced = false, m_IsOld = true, m_BelowIsOld = true;
    size_t m_Order = 0; // stands for its children in their order
};
