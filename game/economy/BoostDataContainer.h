#pragma once
#include "game/economy/BoostController.h"
#include "game/ui/UI_Button.h"

class ParticleSystem;

enum class BoostState { INIT, READY, ACTIVE, COOLDOWN, LOCKED };

// A boost of the player and its button: locked, ready, running or resting. It stands outside of the HUD's groups, so
// that time passes for it while the button is hidden. Its ends are stored as Unix times and survive the program.
class BoostDataContainer : public Component {
public:
    BoostController& GetBoostController() const { return *m_BoostController; }
    BoostState GetState() const { return m_State; }
    double GetSecondsLeft() const { return m_StateDurationRemaining; } // of a running or resting one
    Ref<SceneObject> GetButton() const { return &m_ActivateButton->Object(); }
    static Ref<BoostDataContainer> Find(BoostType type); // null where it has not come yet
    void ActivateBoost(); // the button
    void PlayUnlockEffect();

    int m_BoostLevel = 0; // in use; one that is bought meanwhile holds from the next start
    Ref<ParticleSystem> m_AbilityObject; // its effect on the island

private:
    Fields Bound() override;
    void OnAwake() override;
    void OnUpdate() override;
    void OnResume() override;

    void HandlePlayerDataLoaded();
    void EvaluateButtonUnlock();
    void HandleBoostCooldownReset();
    void HandleBoostPrestige();

    void Settle(); // finds its state from the level and the stored ends
    void Begin(bool isResumed);
    void End(); // of the active time
    void Rest(); // or ready, where that time has passed too
    double SecondsUntilEndOf(BoostState state); // by the stored end
    void Enter(BoostState state, double remaining);
    void ShowTime();
    void Report() const;

    Ref<BoostController> m_BoostController;
    Ref<UI_Button> m_ActivateButton;
    Ref<UI_TextmeshWithUnderlay> m_TimeLeftText;
    Ref<Image> m_TimeBacking;
    Ref<Sprite> m_ActivePlate, m_CooldownPlate; // of the time
    Ref<SceneObject> m_BoostActivatedIconFX; // while it runs
    BoostState m_State = BoostState::INIT;
    double m_StateDurationRemaining = 0; // seconds
    int m_ShownSeconds = -1;
};
