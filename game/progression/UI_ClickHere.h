#pragma once
#include "engine/ui/Image.h"

// A hand that taps on what the player should press, with rings around that. It glides from one thing to the next.
class UI_ClickHere : public Component {
public:
    void PointAt(const Ref<SceneObject>& target); // a widget or a thing on the island; none, or a hidden one: it goes

private:
    Fields Bound() override { return { FIELD(m_Side), FIELD(m_Hand), FIELD(m_Pulse), FIELD(m_Rings) }; }
    void OnStart() override;
    void OnLateUpdate() override;
    void Place();
    void ShowPulse(float part);

    Ref<SceneObject> m_Side, m_Hand, m_Rings; // from which the hand comes: the right, or mirrored the left
    Ref<Image> m_Pulse;
    Ref<SceneObject> m_Target;
    Vector3 m_Start { 0 }; // of the way to it
    float m_Way = 1; // of it that lies behind
};
