#include "game/screens/UI_Facilities_ItemBar.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/PrefabDataManager.h"
#include "game/economy/FacilitiesManager.h"
#include "game/economy/HQ_RuntimeData.h"
#include "game/economy/PassiveKoinsGenerator.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/screens/UI_Facilities.h"
#include "game/screens/UI_PrestigeFacilities.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_Facilities_ItemBar);

Fields UI_Facilities_ItemBar::Bound()
{
    return { FIELD(m_FacilityNameText), FIELD(m_FacilityLevelText), FIELD(m_PKGIncreaseText), FIELD(m_PKGRateText),
        FIELD(m_ButtonStateText), FIELD(m_Facts), FIELD(m_Rate), FIELD(m_LevelUpButton), FIELD(m_IconButton),
        FIELD(m_PrestigeButton), FIELD(m_FacilityIcon), FIELD(m_PKGIncreaseIcon), FIELD(m_Plate), FIELD(m_Tile),
        FIELD(m_Lock), FIELD(m_Selected), FIELD(m_OpenPlate), FIELD(m_LockedPlate), FIELD(m_LockedTile),
        FIELD(m_TextColour), FIELD(m_PKGIncreaseColor) };
}

void UI_Facilities_ItemBar::OnEnable()
{
    Listen<&UI_Facilities_ItemBar::UpgradeFac>(m_LevelUpButton->Clicked);
    Listen<&UI_Facilities_ItemBar::OnFacilityIconClicked>(m_IconButton->Clicked);
    Listen<&UI_Facilities_ItemBar::OpenPrestige>(m_PrestigeButton->Clicked);
}

void UI_Facilities_ItemBar::SetupData(int facilityIndex)
{
    m_FacilityIndex = facilityIndex;
    m_Template = Global_GameSettings::Instance()->m_FacilitiesData[size_t(facilityIndex)];
    m_FacilityIcon->SetSprite(m_Template->m_IconSprite);
    m_FacilityNameText->SetText(Global_Localisation::GetText(m_Template->m_FacilityName + "_NAME"));
    UpdateUI();
}

// ---- What it shows

std::string UI_Facilities_ItemBar::Requirement() const
{
    return HQ_RuntimeData::Requirement(m_Template->hqUnlockLevel);
}

void UI_Facilities_ItemBar::UpdateUI()
{
    auto facilities = FacilitiesManager::Instance();
    int level = facilities->GetLevel(m_FacilityIndex), levels = PlayerUIManager::Instance()->m_BuyMultiplier;
    bool isBuilt = level > 0, isLocked = facilities->IsLocked(m_FacilityIndex);
    m_Facts->SetActive(isBuilt);
    m_Rate->SetActive(isBuilt);
    if (isBuilt) {
        auto rate = PassiveKoinsGenerator::GetPassiveKoinRate(*m_Template, level);
        auto next = PassiveKoinsGenerator::GetPassiveKoinRate(*m_Template, level + levels);
        m_FacilityLevelText->SetText(fmt::format("Lvl {}", level));
        m_PKGIncreaseText->SetText("+" + (next - rate).GetBigNumberFormat());
        m_PKGRateText->SetText(
            fmt::format("+{} {}", rate.GetBigNumberFormat(), Global_Localisation::GetText("GENERAL_KOINPERSEC")));
    }
    ZimzimNumber cost = facilities->GetUpgradeCost(m_FacilityIndex);
    m_LevelUpButton->SetText(cost.GetBigNumberFormat());
    m_ButtonStateText->SetText(isLocked
            ? Requirement()
            : Global_Localisation::GetText(isBuilt ? "MENU_UPGRADE_BUTTON_LEVELUP" : "MENU_FAC_BUTTON_PURCHASE"));

    bool isUsable = !isLocked && cost <= UserAccountManager::Instance()->GetKoins();
    auto settings = Global_GameSettings::Instance();
    m_LevelUpButton->SetAffordable(isUsable);
    m_ButtonStateText->SetColour(isUsable ? m_TextColour : settings->m_DarkenedButtonFontColor);
    m_PKGIncreaseText->SetColour(isUsable ? m_PKGIncreaseColor : settings->m_DarkenedButtonFontColor);
    m_PKGIncreaseIcon->SetColour(isUsable ? settings->m_OriginalButtonColor : settings->m_DarkenedButtonColor);
    ShowLocked(isLocked);
    auto account = UserAccountManager::Instance();
    bool hasAbility = isBuilt && !m_Template->m_PrestigeData.empty() && account->GetLifetimePrestigeCurrency() > 0;
    m_PrestigeButton->SetActive(hasAbility);
    if (hasAbility)
        m_PrestigeButton->SetText(account->GetFacilityPrestigeLevel(m_Template->m_PrestigeData.front().m_FacilityID));
    m_Selected->SetActive(UI_Facilities::Instance()->GetSelected() == m_FacilityIndex);
}

void UI_Facilities_ItemBar::ShowLocked(bool locked)
{
    constexpr float Faint = 0.4f;
    m_Lock->SetActive(locked);
    m_Plate->SetSprite(locked ? m_LockedPlate : m_OpenPlate);
    m_Tile->SetSprite(locked ? m_LockedTile : PrefabDataManager::Instance()->GetTileSprite(size_t(m_FacilityIndex)));
    m_FacilityIcon->SetOpacity(locked ? Faint : 1);
}

// ---- Buying

void UI_Facilities_ItemBar::UpgradeFac()
{
    if (FacilitiesManager::Instance()->IsLocked(m_FacilityIndex))
        PlayerUIManager::Instance()->AddErrorMessage(Requirement(), true);
    else
        UI_Facilities::Instance()->BuyLevels(m_FacilityIndex);
}

// ---- A look at it

void UI_Facilities_ItemBar::OnFacilityIconClicked()
{
    if (FacilitiesManager::Instance()->IsLocked(m_FacilityIndex))
        PlayerUIManager::Instance()->AddErrorMessage(Requirement(), true);
    else
        UI_Facilities::Instance()->SetFacility(m_FacilityIndex);
}

// ---- What sparks make of it

void UI_Facilities_ItemBar::OpenPrestige()
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    UI_Panel::Instance()->Open<UI_PrestigeFacilities>(m_FacilityIndex);
}
