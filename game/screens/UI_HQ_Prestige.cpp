#include "game/screens/UI_HQ_Prestige.h"
#include "engine/base/Strings.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/GlobalEvents/Shop.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/TimeUtility.h"
#include "game/economy/Prestige.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/screens/UI_PrestigeInfo.h"
#include "game/shop/AdsManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_HQ_Prestige);

namespace {
constexpr int NotResting = -1;

std::string RestText(int seconds)
{
    constexpr int Minute = 60;
    if (seconds < Minute)
        return fmt::format("{:02}s", seconds);
    return Global_Localisation::GetText(
        "PRESTIGE_COOLDOWN_DESC", fmt::format("{:02}", seconds / Minute), fmt::format("{:02}", seconds % Minute));
}
}

Fields UI_HQ_Prestige::Bound()
{
    return UI_Button::Bound()
        + Fields { FIELD(m_PrestigeCooldownDuration), FIELD(m_TitleText), FIELD(m_DescriptionText), FIELD(m_AmountText),
              FIELD(m_AmountLabel), FIELD(m_Amount), FIELD(m_AmountIcon), FIELD(m_SparkIcon), FIELD(m_ClockIcon) };
}

void UI_HQ_Prestige::OnAwake()
{
    UI_Button::OnAwake();
    ListenForLife<&UI_HQ_Prestige::HandlePrestigeEvent>(GlobalEvents::OnPrestigeEvent);
    ListenForLife<&UI_HQ_Prestige::HandleAdsWatched>(GlobalEvents::OnAdFinished);
    OnClick(To<&UI_HQ_Prestige::OnPrestigeButtonPressed>(this));
}

void UI_HQ_Prestige::OnEnable()
{
    UI_Button::OnEnable();
    Listen<&UI_HQ_Prestige::UpdateUI>(GlobalEvents::OnHQLevelUpgradedProcess);
    Listen<&UI_HQ_Prestige::UpdateUI>(GlobalEvents::OnPrestigeDataSet);
    UpdateUI();
}

// ---- Resting

float UI_HQ_Prestige::CooldownLeft()
{
    auto preferences = PlayerPreferenceInterface::Instance();
    double now = TimeUtility::GetCurrentUnixTimestamp();
    double since = TimeUtility::GetDateTimeFromBinaryString(preferences->GetPrestigeDatetime());
    if (since > now) // the clock was set back: from here on it counts anew
        preferences->SetPrestigeDatetime(TimeUtility::GetBinaryString(now));
    double passed = since < 0 ? 0 : std::max(now - since, 0.0);
    return std::max(preferences->GetPrestigeCooldownLeft() - float(passed), 0.0f);
}

void UI_HQ_Prestige::StartCooldown(float seconds)
{
    auto preferences = PlayerPreferenceInterface::Instance();
    preferences->SetPrestigeDatetime(TimeUtility::GetBinaryString(TimeUtility::GetCurrentUnixTimestamp()));
    preferences->SetPrestigeCooldownLeft(seconds);
    UpdateUI();
}

void UI_HQ_Prestige::HandleAdsWatched(int adType)
{
    if (adType == int(AdsType::PRESTIGE))
        StartCooldown(0);
}

// ---- What it shows

void UI_HQ_Prestige::OnUpdate()
{
    if (float left = CooldownLeft(); m_ShownSeconds != (left > 0 ? int(left) : NotResting))
        UpdateUI();
}

void UI_HQ_Prestige::UpdateUI()
{
    if (!UserAccountManager::HasInstance())
        return;
    int least = Global_GameSettings::Instance()->m_MinRequiredHqPrestigeLevel;
    float left = CooldownLeft();
    bool isResting = left > 0, isOpen = UserAccountManager::Instance()->GetHQLevel() >= least;
    m_ShownSeconds = isResting ? int(left) : NotResting;
    SetAffordable(isOpen || isResting);
    m_Amount->SetActive(isOpen || isResting);
    m_TitleText->SetText(ToUpper(Global_Localisation::GetText("GENERAL_PRESTIGE")) + "!");
    m_AmountIcon->SetSprite(isResting ? m_ClockIcon : m_SparkIcon);
    if (isResting) {
        m_DescriptionText->SetText(Global_Localisation::GetText("PRESTIGE_COOLDOWN_WATCHADS"));
        m_AmountText->SetText(RestText(m_ShownSeconds));
        m_AmountLabel->SetText(Global_Localisation::GetText("PRESTIGE_COOLDOWN_TITLE"));
    } else if (isOpen) {
        m_DescriptionText->SetText(Global_Localisation::GetText("MENU_PRESTIGE_DESC"));
        m_AmountText->SetText(Prestige::CalculatePrestigeCurrencyEarned());
        m_AmountLabel->SetText(
            Global_Localisation::GetText("MENU_PREFIX_OBTAINABLE", Global_Localisation::GetText("GENERAL_SPARKS")));
    } else {
        m_DescriptionText->SetText(Global_Localisation::GetText("MENU_PRESTIGE_INSUFFICIENTLEVEL", least));
    }
}

void UI_HQ_Prestige::OnPrestigeButtonPressed()
{
    int least = Global_GameSettings::Instance()->m_MinRequiredHqPrestigeLevel;
    if (CooldownLeft() > 0)
        AdsManager::Instance()->ShowRewardedAd(AdsType::PRESTIGE);
    else if (UserAccountManager::Instance()->GetHQLevel() < least)
        PlayerUIManager::Refuse("MENU_PRESTIGE_INSUFFICIENTLEVEL", least);
    else
        UI_Panel::Instance()->Open<UI_PrestigeInfo>();
}
