#pragma once
#include "engine/ui/Rect.h"

class Painter;
struct Drawing;

// A widget that is seen. Its own colour says what it is, a tint on top says what happens to it: buttons drive the tint.
class Graphic : public Component {
public:
    const Colour& GetColour() const { return m_Colour; }
    void SetColour(const Colour& colour);
    void SetOpacity(float opacity) { SetColour(m_Colour.WithAlpha(opacity)); }

    const Colour& Tint() const { return m_Tint; }
    void SetTint(const Colour& tint); // ends a fade
    void FadeTint(const Colour& tint, float seconds); // in real time; takes the place of a running fade

    bool TakesPointer() const { return m_TakesPointer; }
    void SetTakesPointer(bool takes) { m_TakesPointer = takes; }

    Rect& GetRect() const; // on the same object; made when there is none

    Fields Bound() override;

protected:
    friend class Painter;
    virtual void Draw(Painter& painter) = 0;
    void Changed(); // has to be drawn anew
    void OnAwake() override;
    void OnEnable() override { Changed(); }
    void OnFieldsWritten() override { Changed(); }

    Colour m_Colour, m_Tint;
    bool m_TakesPointer = false; // covers what lies below; presses go to the button around it

private:
    friend class Fades;
    mutable Ref<Rect> m_Rect;
    unsigned m_Version = 0;
    std::shared_ptr<Drawing> m_Drawing; // what the painter keeps of it
};
