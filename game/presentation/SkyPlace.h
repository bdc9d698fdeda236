#pragma once
#include "engine/scene/Component.h"

// Moves what hangs in the sky above the island aside on tablets, where the counters would hide it.
class SkyPlace : public Component {
private:
    Fields Bound() override { return { FIELD(m_Aside) }; }
    void OnEnable() override;
    void Place();

    Vector3 m_Aside { 3.9f, -3.2f, 0 };
};
