#pragma once
#include "game/economy/BoostDataContainer.h"

// A row of the HQ's tab: starts a boost with its icon, and raises its level for gems.
class UI_HQ_BoostItemBar : public Component {
public:
    void Initialise(Ref<BoostController> boostData);
    const Ref<BoostController>& GetBoost() const { return m_BoostData; }
    int GetBoostUnlockLevel() const;

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnUpdate() override;

    void UpdateUI();
    std::string Description(int level) const;
    bool IsLocked() const;
    int Level() const;

    void UpgradeBoostConfirmation(); // the button
    void HandleUpgradeClick(); // confirmed
    void OnBoostIconClicked();

    Ref<UI_TextmeshWithUnderlay> m_BoostNameText, m_BoostLevelText, m_BoostDescriptionText, m_BoostLevelUpConditionText,
        m_TimerText;
    Ref<SceneObject> m_LevelPill, m_Max, m_Lock;
    Ref<UI_Button> m_UpgradeButton, m_IconButton;
    Ref<Image> m_Plate, m_TimerBacking;
    Ref<Sprite> m_OpenPlate, m_LockedPlate, m_ActivePlate, m_CooldownPlate;
    std::vector<Ref<Sprite>> m_Faces; // by type

    Ref<BoostController> m_BoostData;
    Ref<BoostDataContainer> m_BoostDataContainer;
    std::pair<BoostState, int> m_Shown { BoostState::INIT, -1 }; // and the seconds left
};
