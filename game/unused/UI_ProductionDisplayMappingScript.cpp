#include "game/unused/UI_ProductionDisplayMappingScript.h"
#include "game/localisation/Global_Localisation.h"

COMPONENT(UI_ProductionDisplayMappingScript);

namespace {
constexpr Colour Grey { 0.5f, 0.5f, 0.5f }; // of what costs nothing
}

Fields UI_ProductionDisplayMappingScript::Bound()
{
    return { FIELD(m_TroopNameText), FIELD(m_WataText), FIELD(m_WintaText), FIELD(m_FlamText), FIELD(m_ShadoText),
        FIELD(m_RokText), FIELD(m_CoinText), FIELD(m_TimeAmountText), FIELD(m_UnitsProduced), FIELD(m_RoleText),
        FIELD(m_TroopRarityText), FIELD(m_RoleIcon), FIELD(m_TroopPortrait) };
}

void UI_ProductionDisplayMappingScript::ApplyMapping(const TroopTemplate& mapping)
{
    m_TroopNameText->SetText(Global_Localisation::GetText(mapping.m_LoreName));
    m_TroopPortrait->SetSprite(Assets::Load<Sprite>("UI/UIAssets/UnitPortraitsFull/" + mapping.m_ModelName));
    auto role = EnumName(mapping.m_AttackType);
    m_RoleIcon->SetSprite(Assets::Load<Sprite>(fmt::format("UI/UIAssets/UI_ICON_ROLE_{}", role)));
    m_RoleText->SetText(role);
    m_UnitsProduced->SetText(mapping.m_MaxTroopQuantity);
    m_TroopRarityText->SetText(mapping.m_CurrentRarity);

    for (auto& [text, cost] :
        { std::pair(m_WataText, mapping.m_Cost_WATA), std::pair(m_WintaText, mapping.m_Cost_WINTA),
            std::pair(m_FlamText, mapping.m_Cost_FLAM), std::pair(m_ShadoText, mapping.m_Cost_SHADO),
            std::pair(m_RokText, mapping.m_Cost_ROK), std::pair(m_CoinText, mapping.m_Cost_COIN) }) {
        text->SetText(std::max(cost, 0));
        text->SetColour(cost > 0 ? Colour() : Grey);
    }

    float seconds = mapping.m_TroopProductionRate * float(mapping.m_MaxTroopQuantity);
    m_TimeAmountText->SetText(TimeText(seconds));
    m_TimeAmountText->SetColour(seconds > 0 ? Colour() : Grey);
}

std::string UI_ProductionDisplayMappingScript::TimeText(float time)
{
    time = std::max(time, 0.0f);
    int seconds = int(std::nearbyint(std::fmod(time, 60.0f)));
    int minutes = int(time / 60) % 60, hours = int(time / 3600) % 24, days = int(time / 86400);
    if (days > 0)
        return hours > 0 ? fmt::format("{}d {}h", days, hours) : fmt::format("{}d", days);
    if (hours > 0)
        return minutes > 0 ? fmt::format("{}h {}m", hours, minutes) : fmt::format("{}h", hours);
    constexpr int FewSeconds = 10; // beside minutes they are not worth a word
    if (minutes > 0)
        return seconds >= FewSeconds ? fmt::format("{}m {}s", minutes, seconds) : fmt::format("{}m", minutes);
    return fmt::format("{}s", seconds);
}
