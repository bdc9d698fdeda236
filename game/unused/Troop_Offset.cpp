#include "game/unused/Troop_Offset.h"

COMPONENT(Troop_Offset);

void Troop_Offset::OnLateUpdate()
{
    constexpr float Easing = 3; // a second
    auto animator = Object().Get<Animator>();
    if (!animator || !animator->IsEnabled())
        return;
    for (OffsetJoint& joint : offsetJoints) {
        if (joint.m_RevertOnDeath && animator->IsIn("Death")) {
            m_DelayBeforeRevert -= Time::Delta();
            if (m_DelayBeforeRevert <= 0)
                joint.m_offset = Math::Lerp(joint.m_offset, Vector3(0), Easing * Time::Delta());
        }
        joint.m_joint->SetLocalPosition(joint.m_joint->LocalPosition() + joint.m_offset / 100.0f);
        joint.m_joint->SetLocalRotation(joint.m_joint->LocalRotation() * Math::Euler(joint.m_rotation));
    }
}
