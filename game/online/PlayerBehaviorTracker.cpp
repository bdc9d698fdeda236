#include "game/online/PlayerBehaviorTracker.h"
#include "engine/ui/Input.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"

COMPONENT(PlayerBehaviorTracker);

void PlayerBehaviorTracker::OnEnable()
{
    if (!IsDestroyed()) // the copy that a restart brings
        Singleton::OnEnable();
}

void PlayerBehaviorTracker::OnUpdate()
{
    if (!m_IsLeft)
        OnLeaveApplication(Input::HasFocus());
}

void PlayerBehaviorTracker::OnPause()
{
    m_IsLeft = true;
    OnLeaveApplication(false);
}

// A minimised window has lost its focus before: the second of both changes nothing.
void PlayerBehaviorTracker::OnLeaveApplication(bool active)
{
    using Analytics = Quillfen_HalvexAnalyticsInterface;
    if (std::exchange(m_IsAppActive, active) == active)
        return;
    if (!active)
        Analytics::InterruptGame();
    else if (std::exchange(m_StartedGame, true))
        Analytics::ReturnToGame();
    else
        Analytics::StartGame();
}
