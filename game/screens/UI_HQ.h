#pragma once
#include "game/core/Singleton.h"
#include "game/ui/UI_Button.h"

class UI_HQ_BoostItemBar;

// The build menu's tab of the HQ: its level, what the next one costs and brings, and the boosts.
class UI_HQ : public Singleton<UI_HQ> {
public:
    bool CanAffordNextUpgrade() const; // with Koins to spare

private:
    Fields Bound() override;
    void OnAwake() override;
    void OnEnable() override;

    void ShowHeadSkin(); // on the button that leads to him
    void HandlePrestige();
    void UpdateUI();
    void UpgradeHQ();
    void ResetCamera();
    void LoadBoostData(); // a row for each boost that has reported

    Ref<UI_TextmeshWithUnderlay> m_LevelText, m_ProductionValue, m_PKGIncreaseText, m_HQLevelUpText, m_ProgressText;
    Ref<Image> m_PKGIncreaseIcon, m_Picture;
    Ref<UI_Button> m_LevelUpButton, m_ResetCameraButton;
    Ref<Rect> m_ProgressBarRect; // the fill
    Colour m_LevelUpColour, m_PKGIncreaseColour;

    Ref<UI_HQ_BoostItemBar> m_BoostItemTemplate;
    Ref<Rect> m_ItemBarParent;
    float m_FirstBoost = 510, m_VerticalOffset = 190; // from the top, and from row to row
    std::vector<Ref<UI_HQ_BoostItemBar>> m_BoostList; // by the level of the HQ that unlocks them
};
