#pragma once
#include "game/core/Singleton.h"

// Counts the sessions: the player is there while the game's window has his attention. Outlives restarts, which begin no
// new session.
class PlayerBehaviorTracker : public Singleton<PlayerBehaviorTracker> {
private:
    void Initialise() override { HasInstance() ? Object().Destroy() : Object().SurviveScenes(); }
    void OnEnable() override;
    void OnUpdate() override;
    void OnPause() override;
    void OnResume() override { m_IsLeft = false; }
    void OnQuit() override { OnPause(); }
    void OnLeaveApplication(bool active);

    bool m_StartedGame = false, m_IsAppActive = false;
    bool m_IsLeft = false; // its last frame is still played, perhaps with the focus
};
