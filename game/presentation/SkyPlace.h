#pragma once
#include "engine/scene/Component.h"

// Moves what hangs in the sky above the island aside on tablets, where the counters would hide it, and in wide windows,
// which end above the island.
class SkyPlace : public Component {
private:
    Fields Bound() override { return { FIELD(m_Aside), FIELD(m_Turn), FIELD(m_Scale) }; }
    void OnEnable() override;
    void Place();

    Vector3 m_Aside { 3.9f, -3.2f, 0 };
    Vector3 m_Turn { 0 }; // degrees
    float m_Scale = 1;
};
