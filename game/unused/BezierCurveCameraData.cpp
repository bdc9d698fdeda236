/*
 * Moves a camera along a cubic Bezier curve while turning it towards a focus. ActivateCamera()
 * fixes the curve and restarts the clock, so it has to come before the UpdateCamera() calls of
 * each flight. The last of these sets m_UpdateVictoryComplete, and later ones do nothing.
 */
#include "game/unused/BezierCurveCameraData.h"
#include "engine/math/Bezier.h"
#include "game/core/GlobalEvents/Camera.h"

DATA_ASSET(BezierCurveCameraData);

Fields BezierCurveCameraData::Bound()
{
    return { FIELD(m_VictoryCameraRepositionTime), FIELD(m_VictoryCameraStopTime),
        FIELD(m_SendVictorySequenceEventOnComplete) };
}

void BezierCurveCameraData::ActivateCamera(const CameraTargetingData& data)
{
    constexpr float Bend = 5; // how far it leaves and arrives in a straight line
    m_CameraP0 = data.m_CameraStartPosition;
    m_CameraP1 = m_CameraP0 + data.m_CameraStartForward * Bend;
    m_CameraP3 = data.m_CameraTargetPosition;
    // On the side the normal points to, so the camera comes in against the normal.
    m_CameraP2 = m_CameraP3 + data.m_CameraTargetNormal * Bend;
    m_VictoryFocus = data.m_CameraFocusPosition;
    m_TimeLeft = m_VictoryCameraRepositionTime;
    m_UpdateVictoryComplete = false;
}

void BezierCurveCameraData::UpdateCamera(SceneObject& camera, float timeStep)
{
    if (m_UpdateVictoryComplete)
        return;
    m_TimeLeft -= timeStep;
    // With the default times this is at 0.75 of 1.5 seconds, about halfway along the curve. The
    // camera isn't moved in this step and keeps the pose of the one before.
    if (m_TimeLeft <= m_VictoryCameraStopTime) {
        m_UpdateVictoryComplete = true;
        if (m_SendVictorySequenceEventOnComplete)
            GlobalEvents::SendVictorySequenceCompleteEvent();
        return;
    }
    float flown = m_VictoryCameraRepositionTime - m_TimeLeft;
    camera.SetPosition(
        Bezier::CubicBezier(m_CameraP0, m_CameraP1, m_CameraP2, m_CameraP3, flown / m_VictoryCameraRepositionTime));
    Vector3 toFocus = Math::Normalize(m_VictoryFocus - camera.Position());
    // Reaches 1 when the flight ends, not the curve: after 0.375 seconds a quarter of the curve is
    // flown, but this is 0.5. The check above has returned already if the stop time isn't the
    // shorter one, so the divisor is positive here.
    float turned = flown / (m_VictoryCameraRepositionTime - m_VictoryCameraStopTime);
    // Starts from where the camera looks now, not from where it looked at first, so the steps add
    // up and the turn runs ahead of that share.
    camera.SetRotation(Math::LookRotation(Math::Lerp(camera.Forward(), toFocus, turned)));
}
