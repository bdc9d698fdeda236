#pragma once
#include "engine/scene/Component.h"

enum class LODState { LOW, MED, HIGH };

// Shows an object's details only from near by. The manager says when to look again.
class LODController : public Component {
public:
    Fields Bound() override
    {
        return { FIELD(m_LowLOD), FIELD(m_MedLOD), FIELD(m_LowLODRange), FIELD(m_MedLODRange), FIELD(m_Threshold),
            FIELD(m_State) };
    }

    void ProcessLOD(const Vector3& cameraPosition);
    void TriggerLowState();
    void TriggerMediumState();
    void TriggerHighState();

    std::vector<Ref<SceneObject>> m_LowLOD, m_MedLOD; // shown from MED on, shown at HIGH only
    float m_LowLODRange = 10, m_MedLODRange = 4; // beyond them it falls to LOW, and below HIGH
    // Squared units between falling and rising again. Below 0 a level holds for a while; above, an object that stands
    // just beyond a range changes at every visit.
    float m_Threshold = 0.5f;
    LODState m_State = LODState::HIGH;

private:
    void OnEnable() override;
    void OnDisable() override;

    float m_SqLowLODThreshold = 0, m_SqLowLODExitThreshold = 0, m_SqMedLODThreshold = 0, m_SqMedLODExitThreshold = 0;
};
