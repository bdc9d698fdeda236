#pragma once
#include "engine/scene/Component.h"

// Put on something that moves when it shouldn't: the log tells each frame in which it does.
class DebugTrackTransformChange : public Component {
    void OnStart() override { m_CurrentPos = Object().Position(); }
    void OnUpdate() override;

    Vector3 m_CurrentPos { 0 };
};
