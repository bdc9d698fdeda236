#pragma once
#include "engine/scene/Component.h"

// Lets scenery float gently to and fro and up and down round its place.
class Drift : public Component {
public:
    Fields Bound() override { return { FIELD(m_Range), FIELD(m_Rise), FIELD(m_Seconds) }; }

private:
    void OnStart() override;
    void OnAnimate() override;

    float m_Range = 0, m_Rise = 0; // to each side, in units
    float m_Seconds = 10; // there and back
    Vector3 m_Home { 0 };
    float m_Phase = 0;
};
