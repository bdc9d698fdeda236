/*
 * Shows one of three fill levels by switching two optional piles and telling the animator whether
 * anything is in store; the three Change methods differ only in what they ask of Show.
 */
#include "game/world/Building_HideableSettings.h"
#include "engine/motion/Animator.h"

COMPONENT(Building_HideableSettings);

Fields Building_HideableSettings::Bound()
{
    return { OPTIONAL(m_HalfFull), OPTIONAL(m_Full), FIELD(m_IncreaseFX), FIELD(m_IncreaseFXOffsets),
        ACTION(ChangeToEmpty), ACTION(ChangeToHalf), ACTION(ChangeToFull), ACTION(PlayIncreaseFX) };
}

void Building_HideableSettings::Show(bool half, bool full)
{
    if (m_HalfFull)
        m_HalfFull->SetActive(half);
    if (m_Full)
        m_Full->SetActive(full);
    // Without the pile that it asks for, the store's state stays as it was.
    bool changes = half ? bool(m_HalfFull) : full ? bool(m_Full) : m_HalfFull || m_Full;
    // With only a full pile, ChangeToHalf hides it but leaves HasResources alone, while
    // ChangeToEmpty still clears it.
    if (auto animator = Object().Get<Animator>(); animator && changes)
        animator->SetBool("HasResources", half || full);
}

void Building_HideableSettings::ChangeToEmpty()
{
    Show(false, false);
}
void Building_HideableSettings::ChangeToHalf()
{
    Show(true, false);
}
void Building_HideableSettings::ChangeToFull()
{
    Show(false, true);
}

void Building_HideableSettings::PlayIncreaseFX()
{
    auto effect = Create(m_IncreaseFX);
    // The offset is added as it is, so it does not turn with the building. Each call creates
    // another effect.
    effect->SetPosition(Object().Position() + m_IncreaseFXOffsets);
}
