#include "game/unused/RotatingCameraData.h"
#include "game/core/GlobalEvents/Camera.h"

DATA_ASSET(RotatingCameraData);

Fields RotatingCameraData::Bound()
{
    return { FIELD(m_RotatingSpeedModifier), FIELD(m_StartAngle), FIELD(m_CameraHeight), FIELD(m_CameraDistance),
        FIELD(m_SendVictorySequenceEventOnComplete), FIELD(m_SequenceCompleteEventTime) };
}

void RotatingCameraData::ActivateCamera(const CameraTargetingData& data)
{
    m_CameraTarget = data.m_CameraFocusPosition;
    m_CurrAngle = m_StartAngle;
    m_SequenceTimeRemaining = m_SequenceCompleteEventTime;
    m_CameraSequenceCompleted = false;
}

void RotatingCameraData::UpdateCamera(SceneObject& camera, float timeStep)
{
    m_CurrAngle += m_RotatingSpeedModifier * timeStep;
    m_SequenceTimeRemaining -= timeStep;
    camera.SetPosition(m_CameraTarget + Math::Euler(0, m_CurrAngle, 0) * Vector3(0, m_CameraHeight, -m_CameraDistance));
    camera.SetRotation(Math::LookRotation(m_CameraTarget - camera.Position()));
    if (m_SendVictorySequenceEventOnComplete && m_SequenceTimeRemaining < 0
        && !std::exchange(m_CameraSequenceCompleted, true))
        GlobalEvents::SendVictorySequenceCompleteEvent();
}
