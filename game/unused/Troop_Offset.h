#pragma once
#include "engine/motion/Animator.h"
#include "engine/render/Renderer.h"

// Corrects parts of a figure on top of what its animation does with them in each frame.
class Troop_Offset : public Component {
public:
    struct OffsetJoint {
        Ref<SceneObject> m_joint;
        Vector3 m_offset { 0 }, m_rotation { 0 }; // hundredths of a unit; degrees
        bool m_RevertOnDeath = false; // the offset eases out after its death
        Fields Bound() { return { FIELD(m_joint), FIELD(m_offset), FIELD(m_rotation), FIELD(m_RevertOnDeath) }; }
    };

private:
    Fields Bound() override { return { FIELD(m_DelayBeforeRevert), FIELD(offsetJoints) }; }
    void OnLateUpdate() override;

    float m_DelayBeforeRevert = 0; // seconds
    std::vector<OffsetJoint> offsetJoints;
};
