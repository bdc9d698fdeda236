#pragma once
#include "game/core/Singleton.h"
#include "game/economy/FacilityData.h"
#include "game/ui/UI_Button.h"

// A panel that shows the ability which sparks buy for a facility.
class UI_Facilities_ItemBar_Prestige : public Singleton<UI_Facilities_ItemBar_Prestige> {
public:
    void SetupFacilityData(Ref<FacilityData> facData);

private:
    Fields Bound() override;
    void Initialise() override;

    Ref<UI_TextmeshWithUnderlay> m_PrestigeText, m_SparkCountText, m_PrestigeDescriptionText, UpgradeText,
        UpgradeBenefitText, UpgradeCostText;
    Ref<FacilityData> m_FacilityData;
};
