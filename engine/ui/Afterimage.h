#pragma once
#include "engine/ui/Painter.h"

// What is still seen of a widget that has gone: its last picture shrinks and fades. The widget itself ends at once.
class Afterimage : public Graphic {
public:
    // In the place of `widget`, which is about to be hidden or destroyed.
    static void Leave(SceneObject& widget, float seconds, float toScale);

private:
    void OnAnimate() override;
    void Draw(Painter& painter) override;

    std::vector<Drawing> m_Pictures;
    Vector2 m_Middle { 0 }; // in canvas space
    float m_Time = 0, m_Seconds = 0, m_ToScale = 1;
};
