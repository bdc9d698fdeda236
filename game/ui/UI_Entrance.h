#pragma once
#include "engine/scene/Component.h"

// Lets a widget pop up whenever it appears: from one size, a little too far, to its own.
class UI_Entrance : public Component {
private:
    Fields Bound() override { return { FIELD(m_From), FIELD(m_Beyond), FIELD(m_Seconds) }; }
    void OnEnable() override;

    float m_From = 0.8f, m_Beyond = 1.04f, m_Seconds = 0.22f;
};
