#pragma once
#include "game/core/RewardTypeEnum.h"
#include "game/ui/UI_Button.h"

// The player chooses what a full card of the Inspekta pays him.
class UI_QuestChainPopup : public Component {
public:
    void Init();

private:
    struct Reward {
        RewardTypeEnum type = RewardTypeEnum::NONE;
        int amount = 0; // of Koins: how many taps they are worth
    };

    Fields Bound() override;
    void OnEnable() override;
    void SetReward(int index, RewardTypeEnum type, int amount, const std::string& icon);
    void SelectReward(int index);
    void ConfirmButtonPress();
    void Pay(const Reward& reward);

    std::vector<Ref<UI_Button>> m_RewardButtons;
    std::vector<Ref<SceneObject>> m_SelectedBorder, m_Rays; // of the one that is chosen
    Ref<UI_Button> m_ConfirmButton;
    std::array<Reward, 2> m_Rewards;
    int m_SelectedRewardIndex = -1;
};
