#pragma once
#include "game/ui/UI_Button.h"

class FacilityData;

// What sparks make of one facility. Sells the next level of its ability.
class UI_PrestigeFacilities : public Component {
public:
    void Initialise(int facilityIndex);
    void HandleUpgradeButtonClicked();

private:
    Fields Bound() override;
    void OnEnable() override;
    void SetupFacilityData();
    void EvaluateButtonState();
    void Celebrate();

    Ref<Image> m_InfoIcon;
    Ref<UI_TextmeshWithUnderlay> m_PrestigeText, m_SparkCountText, m_PrestigeDescriptionText, FacilityPrestigeLevelText,
        FacilityNameText, CurrentFacilityProductionText, UpgradeBenefitText, UpgradeCostText;
    Ref<UI_Button> m_UpgradeButton;
    Ref<SceneObject> m_Max; // in place of the button when it has the last level

    Ref<FacilityData> m_FacilityData;
    int m_FacilityIndex = 0;
};
