/*
 * Copies the parent's position and rotation at each update, if one is set.
 */
#include "game/unused/FX_Constraint.h"

COMPONENT(FX_Constraint);

void FX_Constraint::OnUpdate()
{
    if (!m_Parent)
        return;
    Object().SetPosition(m_Parent->Position());
    Object().SetRotation(m_Parent->Rotation());
}
