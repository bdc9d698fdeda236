#include "game/player/Rewards.h"
#include "game/core/GlobalEvents/Shop.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/Quillfen_HalvexAnalyticsInterface.h"
#include "game/player/CloudCopy.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/progression/CalendarDataManager.h"
#include "game/troops/TroopDataManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"
#include "game/world/BuildingDataManager.h"

COMPONENT(Rewards);

void Rewards::OnEnable()
{
    Singleton::OnEnable();
    Listen<&Rewards::OnCollectCalendarRewardReceived>(GlobalEvents::OnCollectCalendarReward);
    Listen<&Rewards::OnCollectSeasonalCalendarRewardReceived>(GlobalEvents::OnCollectSeasonalCalendarReward);
}

bool Rewards::GetReward(RewardTypeEnum type, int amount, const std::string& technicalName)
{
    auto account = UserAccountManager::Instance();
    switch (type) {
    case RewardTypeEnum::KOINS:
        KoinsGenerationManager::Instance()->IncrementKoins(amount, false);
        return true;
    case RewardTypeEnum::GEMS:
        account->IncrementGems(amount);
        return true;
    case RewardTypeEnum::SEASONALS:
        account->IncrementSeasonalCurrency(amount);
        CancelLater<&Rewards::ConvertSeasonalCurrencyToKoins>(); // once for all letters that are opened together
        CallLater<&Rewards::ConvertSeasonalCurrencyToKoins>(0);
        return true;
    case RewardTypeEnum::TROOPS:
        return TroopDataManager::Instance()->GetRewardTroop(technicalName, amount, false);
    case RewardTypeEnum::BUILDINGS:
        return BuildingDataManager::Instance()->GetRewardBuilding(technicalName, amount);
    default:
        Log::Error("[OnCollectCalendarRewardReceived] Unknown reward type: {}", EnumName(type));
        return false;
    }
}

// ---- Login calendars

// A day that is collected twice pays once. One that can't be paid stays to be collected.
bool Rewards::PayDay(const CalendarData& data, bool isAvailable)
{
    if (!isAvailable)
        return false;
    bool isPaid = GetReward(data.m_RewardType, data.m_RewardAmount, data.m_RewardUniqueId);
    if (!isPaid)
        Log::Error("[OnCollectCalendarRewardReceived] Failed to get reward ...{} {}", EnumName(data.m_RewardType),
            data.m_RewardUniqueId);
    return isPaid;
}

void Rewards::OnCollectCalendarRewardReceived(const CalendarData& data, const std::string& shortDate)
{
    if (!PayDay(data, CalendarDataManager::Instance()->IsCalendarRewardAvailable()))
        return;
    auto saved = PlayerPreferenceInterface::Instance();
    saved->SetCalendarId(data.m_CalendarId);
    saved->SetLastCalendarDay(data.m_Day);
    saved->SetLastCollectedCalendarDate(shortDate);
    Quillfen_HalvexAnalyticsInterface::CalendarRewardCollected(data.m_Day, shortDate, data.m_CalendarId);
    UserAccountManager::Instance()->TriggerCloudSaveNow(SaveFileType::CALENDAR);
}

void Rewards::OnCollectSeasonalCalendarRewardReceived(const CalendarData& data, const std::string& shortDate)
{
    if (!PayDay(data, CalendarDataManager::Instance()->IsSeasonalCalendarRewardAvailable()))
        return;
    auto saved = PlayerPreferenceInterface::Instance();
    saved->SetSeasonalCalendarId(data.m_CalendarId);
    saved->SetLastSeasonalCalendarDay(data.m_Day);
    saved->SetLastCollectedSeasonalCalendarDate(shortDate);
    Quillfen_HalvexAnalyticsInterface::SeasonalCalendarRewardCollected(data.m_Day, shortDate, data.m_CalendarId);
    UserAccountManager::Instance()->TriggerCloudSaveNow(SaveFileType::SEASONAL_CALENDAR);
}

// ---- The end of a season

// Between two seasons nothing can be bought with their money, whenever it came.
void Rewards::ConvertSeasonalCurrencyToKoins()
{
    auto saved = PlayerPreferenceInterface::Instance();
    auto settings = Global_GameSettings::Instance();
    int64_t left = 0;
    for (int season = 0; season < int(CurrentSeason::COUNT); ++season)
        if (CurrentSeason(season) != settings->m_CurrentSeason) {
            left += std::max(saved->GetSeasonalCurrency(CurrentSeason(season)), 0);
            saved->SetSeasonalCurrency(CurrentSeason(season), 0);
        }
    auto account = UserAccountManager::Instance();
    if (int unspendable = account->GetSeasonalCurrency();
        settings->m_CurrentSeason == CurrentSeason::DEFAULT && unspendable > 0) {
        left += unspendable;
        account->SetSeasonalCurrency(0);
    }
    if (left <= 0)
        return;
    CloudCopy::Instance()->EndPastSeasons();
    auto koins = KoinsGenerationManager::Instance();
    ZimzimNumber amount
        = ZimzimNumber(int64_t(settings->m_SeasonalConversionRate * float(left))) * koins->GetFinalActiveRate();
    koins->IncrementKoins(amount, false);
    using Texts = Global_Localisation;
    UI_Popup::Ask({ .title = Texts::GetText("POPUP_SEASONALCONVERSION_TITLE"),
        .message = Texts::GetText("POPUP_SEASONALCONVERSION_DESC", left, amount.GetBigNumberFormat()),
        .icon = "UI/UIAssets/UI_POPUP_WELCOMEBACK" });
    UI_Panel::Instance()->IgnoreTaps();
}
