#pragma once
#include "engine/ui/Pointer.h"
#include "engine/ui/Rect.h"

// Moves its content under a window. A drag may begin on a button inside it; it glides on and springs back at the ends.
class ScrollView : public Component, public PointerTarget {
public:
    Event<Vector2> Moved; // its position; also told when it is shown

    // 1 is the top, 0 the bottom (across: 0 is the left).
    Vector2 Position() const;
    float VerticalPosition() const { return Position().y; }
    void SetPosition(Vector2 position);
    void SetVerticalPosition(float position);
    void Stop(); // where it is
    void ShowItem(const Rect& item); // scrolls as far as needed
    Ref<Rect> Content() const { return m_Content; }

    Fields Bound() override;
    int PointerWants() const override { return Drags | WheelTurns; }
    bool IsGliding() const override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnDragStart(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;

    static bool TellAll(); // every shown one whose position is another one; true when any told

private:
    void OnEnable() override;
    void OnLateUpdate() override;
    const Rect& Window() const;
    Area WindowAround() const; // in the space of the content's parent
    Vector2 Room() const; // how far the content can move
    Vector2 Offset() const;
    Vector2 Overrun() const; // how far the content stands beyond its ends
    void MoveBy(Vector2 way);

    Ref<Rect> m_Content, m_Viewport; // the viewport is its own rectangle when not given
    bool m_Across = false, m_Down = true;
    bool m_Glides = true, m_Springs = true;
    Vector2 m_Speed { 0 }; // of the glide
    Vector2 m_Ahead { 0 }; // the way that the wheel has still to go
    Vector2 m_Told { -1e9f };
    bool m_IsDragged = false;
    double m_LastDrag = 0;
};

// Hides what its children draw outside of its rectangle; nothing out there can be pressed.
class Clip : public Component {
    void OnEnable() override;
    void OnDisable() override;
};
