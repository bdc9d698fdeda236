#pragma once
#include "engine/ui/Image.h"
#include "game/troops/TroopTemplate.h"
#include "game/ui/UI_TextmeshWithUnderlay.h"

// A panel that shows what a troop costs to produce, how long that takes, and its role.
class UI_ProductionDisplayMappingScript : public Component {
public:
    void ApplyMapping(const TroopTemplate& mapping);
    static std::string TimeText(float seconds); // in its two largest units: "1h 5m"

private:
    Fields Bound() override;

    Ref<UI_TextmeshWithUnderlay> m_TroopNameText, m_WataText, m_WintaText, m_FlamText, m_ShadoText, m_RokText,
        m_CoinText, m_TimeAmountText, m_UnitsProduced, m_RoleText, m_TroopRarityText;
    Ref<Image> m_RoleIcon, m_TroopPortrait;
};
