/*
 * Registers small components for towers, shadows and figures, and holds their longer methods. The
 * shadow and the figure parts are placed in the late update, so that their positions are written
 * over those of the animation. The two offset classes only bind parts and hand them to their base
 * in OnStart; the base then moves them each frame.
 */
#include "game/unused/UnitHelpers.h"
#include "engine/base/Strings.h"
#include "game/troops/Troop_Controller.h"

COMPONENT(Troop_Controller_Dummy);
COMPONENT(TowerComponent);
COMPONENT(Troop_AirUnit_Shadow);
COMPONENT(AnimatorManager);
COMPONENT(Animator_InitializationScript);
COMPONENT(Troop_Smol_03_Offset);
COMPONENT(Troop_Smol_09_Offset);

// Sets the flag to true on whichever of the two parts has an animator, and does not set it back.
void TowerComponent::Set(std::string_view parameter)
{
    for (auto& part : { m_Top, m_Base })
        if (auto animator = part->Get<Animator>())
            animator->SetBool(parameter, true);
}

// ---- A shadow

Fields Troop_AirUnit_Shadow::Bound()
{
    return { FIELD(m_ShadowHeight), FIELD(m_XYTranslation), FIELD(m_LockYTranslation), ACTION(DisableShadowScript) };
}

void Troop_AirUnit_Shadow::OnLateUpdate()
{
    auto unit = Object().GetInParents<Troop_Controller>();
    if (unit && unit->IsToBeDestroyed())
        DisableShadowScript(); // it goes down with it
    // Once the lock is off, the height is no longer forced, so the shadow can sink along with its
    // parent.
    if (!m_LockYTranslation || !m_XYTranslation)
        return;
    Vector3 above = m_XYTranslation->Position();
    // With a height of 0.1, a unit at (3, 7, 2) gets its shadow at (3, 0.1, 2).
    Object().SetPosition({ above.x, m_ShadowHeight, above.z });
}

// ---- Animators

void AnimatorManager::OnStart()
{
    auto isOther = [](const Ref<Animator>& animator) {
        const std::string& name = animator->Object().Name();
        return std::ranges::any_of(std::initializer_list<const char*> { "UI", "ZIMZIM_ISLAND_HEAD", "Logo" },
            [&](const char* word) { return Contains(name, word); });
    };
    // Collected once at the start; animators created later are not added here.
    m_AnimatorList = World::The().FindAll<Animator>();
    std::erase_if(m_AnimatorList, isOther);
}

// ---- Parts of figures

void UnitPartOffsets::Add(const Ref<SceneObject>& part, const Vector3& offset)
{
    // Both lists grow together, since the index alone pairs a part with its offset.
    nulls.push_back(part);
    offsets.push_back(offset);
}

void UnitPartOffsets::OnLateUpdate()
{
    // The offset is added to the current position, so the animation must place the part anew each
    // frame. Otherwise an offset of 0.1 would be 0.2 after two frames. Parts that are not bound
    // are skipped.
    for (size_t i = 0; i < nulls.size(); ++i)
        if (nulls[i])
            nulls[i]->SetPosition(nulls[i]->Position() + offsets[i]);
}

Fields Troop_Smol_03_Offset::Bound()
{
    return { OPTIONAL(floorJoint), OPTIONAL(floorOffsetNul), OPTIONAL(stageJoint), OPTIONAL(stageOffsetNul),
        OPTIONAL(shadowSmol1HmNul), OPTIONAL(shadowSmol2HmNul), OPTIONAL(shadowSmol3HmNul), FIELD(floorJointOffset),
        FIELD(floorOffsetNulOffset), FIELD(stageJointOffset), FIELD(stageOffsetNulOffset),
        FIELD(shadowSmol1HmNulOffset), FIELD(shadowSmol2HmNulOffset), FIELD(shadowSmol3HmNulOffset) };
}

// The offsets are copied into the base's list here, so changing these fields afterwards has no
// effect.
void Troop_Smol_03_Offset::OnStart()
{
    Add(floorJoint, floorJointOffset);
    Add(floorOffsetNul, floorOffsetNulOffset);
    Add(stageJoint, stageJointOffset);
    Add(stageOffsetNul, stageOffsetNulOffset);
    Add(shadowSmol1HmNul, shadowSmol1HmNulOffset);
    Add(shadowSmol2HmNul, shadowSmol2HmNulOffset);
    Add(shadowSmol3HmNul, shadowSmol3HmNulOffset);
}

Fields Troop_Smol_09_Offset::Bound()
{
    return { OPTIONAL(platformJnt), OPTIONAL(grunt1), OPTIONAL(grunt2), OPTIONAL(grunt3), FIELD(platformOffset),
        FIELD(grunt1Offset), FIELD(grunt2Offset), FIELD(grunt3Offset) };
}

void Troop_Smol_09_Offset::OnStart()
{
    Add(platformJnt, platformOffset);
    Add(grunt1, grunt1Offset);
    Add(grunt2, grunt2Offset);
    Add(grunt3, grunt3Offset);
}
