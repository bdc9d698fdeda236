#include "game/player/AccountRecovery.h"
#include "engine/base/Strings.h"
#include "engine/platform/Services.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/Global_TransitionManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/MailManager.h"
#include "game/player/AccountCheck.h"
#include "game/player/CloudCopy.h"
#include "game/player/Connection.h"
#include "game/player/IslandCopy.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/SaveUnits.h"
#include "game/player/SocialNetworkEnum.h"
#include "game/player/UI_ReturningIsland.h"
#include "game/player/UserData.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Popup.h"

COMPONENT(AccountRecovery);

namespace {

constexpr const char *UserKey = "recovery_user", *LoginKey = "recovery_login";

std::string KeyOf(SaveFileType unit)
{
    return fmt::format("recovery_{}", EnumName(unit));
}
std::string KeyOf(CurrentSeason season)
{
    return fmt::format("recovery_{}", EnumName(season));
}

// An older version's island is no single text: each unit has a row of its own.
std::vector<SaveUnit::Values> ReadUnits()
{
    Preferences& device = Services::The().preferences;
    std::vector<SaveUnit::Values> units;
    for (int unit = 0; unit < int(SaveFileType::COUNT); ++unit)
        if (auto values = SaveUnit::Of(SaveFileType(unit)).m_Read(device.GetText(KeyOf(SaveFileType(unit)))))
            units.push_back(std::move(values));
    for (int season = 0; season < int(CurrentSeason::COUNT); ++season)
        if (auto money = ToInt(device.GetText(KeyOf(CurrentSeason(season)))))
            units.push_back(
                [=] { PlayerPreferenceInterface::Instance()->SetSeasonalCurrency(CurrentSeason(season), *money); });
    return units;
}

}

void AccountRecovery::Recover(const std::string& userId, const ServerLogin& login)
{
    m_Fetching = Start(Fetch(userId, login));
}

Routine AccountRecovery::Fetch(std::string userId, ServerLogin login)
{
    GlobalEvents::SendRecoveryStartEvent();
    auto picture = UI_ReturningIsland::Open();
    Texts texts = co_await FetchTexts(Connection::Instance()->OpenStore(login), userId);
    if (texts.empty()) {
        picture->Close();
        co_return GiveUp();
    }

    Preferences& device = Services::The().preferences;
    Services::The().secrets.Set(LoginKey, login.Token());
    device.SetText(UserKey, userId);
    for (const auto& [key, text] : texts)
        device.SetText(key, text);
    PlayerPreferenceInterface::Instance()->SetRecoveryModeStatus(RecoveryModeEnum::START);
    device.Commit();
    Services::The().SaveAll();
    co_await Until([picture] { return picture->IsComplete(); });
    Global_TransitionManager::Instance()->LoadLoadingScene();
}

// The island is one text. Only beside an older version's the other units are fetched as well; one that the store
// doesn't have begins anew. Each is asked for again while the store can't be reached.
RoutineOf<AccountRecovery::Texts> AccountRecovery::FetchTexts(std::shared_ptr<ObjectStore> store, std::string userId)
{
    constexpr double LongestWait = 60, Pause = 2;
    const double end = Time::Game() + LongestWait;
    std::vector<std::pair<std::string, std::string>> pieces; // the row that takes it, and its key in the store
    auto add
        = [&](SaveFileType unit) { pieces.emplace_back(KeyOf(unit), Connection::GetServerFilename(unit, userId)); };
    add(SaveFileType::USER);
    Texts texts;
    for (size_t i = 0; i < pieces.size(); ++i) {
        Answer<StoredText> answer;
        while ((answer = co_await store->Get(pieces[i].second)).outcome == Outcome::Failed) {
            if (Time::Game() > end)
                co_return {};
            co_await Seconds(Pause);
        }
        texts[pieces[i].first] = answer.value.text;
        if (i == 0) {
            auto island = IslandCopy::Read(answer.value.text);
            if (!island)
                co_return {};
            constexpr int All = int(SaveFileType::COUNT);
            if (island->m_IsWhole) {
                GlobalEvents::SendRecoveryProcessEvent(All, All);
                co_return texts;
            }
            for (int unit = 1; unit < All; ++unit)
                if (SaveFileType(unit) != SaveFileType::SEASONAL_CURRENCY)
                    add(SaveFileType(unit));
            for (int season = 0; season < int(CurrentSeason::COUNT); ++season)
                pieces.emplace_back(KeyOf(CurrentSeason(season)),
                    Connection::GetSeasonalCurrencyFilename(CurrentSeason(season), userId));
        }
        GlobalEvents::SendRecoveryProcessEvent(int(i) + 1, int(pieces.size()));
    }
    co_return texts;
}

void AccountRecovery::GiveUp()
{
    PlayerUIManager::Instance()->RecoverCompleted();
    UI_Popup::Ask({ .title = Global_Localisation::GetText("POPUP_TRANSFERACC_TITLE"),
        .message = Global_Localisation::GetText("POPUP_TRANSFERACC_FAIL") });
    if (!CloudCopy::Instance()->m_LastSaveUserDataReady)
        AccountCheck::Instance()->Begin(); // his island still waits for an answer
}

bool AccountRecovery::IsWaiting()
{
    return Services::The().preferences.Has(UserKey);
}

// The island before is replaced in one commit, all of it in this frame: stopped anywhere, the next start does it once
// more.
void AccountRecovery::Finish()
{
    Preferences& device = Services::The().preferences;
    auto saved = PlayerPreferenceInterface::Instance();
    std::string userId = device.GetText(UserKey), name = saved->GetPlayerName();
    auto island = IslandCopy::Read(device.GetText(KeyOf(SaveFileType::USER))).value_or(IslandCopy());
    auto units = island.m_IsWhole ? std::vector<SaveUnit::Values>() : ReadUnits();
    bool hasChosenName = PlayerPreference::GetNameChanged(), hasStarterPack = saved->GetStarterPackPurchased() > 0;
    ProtectedStore& secrets = Services::The().secrets;
    std::string token = secrets.Get(LoginKey).empty() ? saved->GetFBAccessToken() : secrets.Get(LoginKey);
    ServerLogin login = ServerLogin::FromToken(token);

    MailManager::LeaveStore();
    island.Restore();
    if (!island.m_IsWhole) {
        saved->SetPlayerName(name); // which those units lack
        PlayerPreference::SetNameChanged(hasChosenName);
        for (const auto& values : units)
            values();
    }
    if (hasStarterPack) // it is sold once
        saved->SetStarterPackPurchased();
    saved->SetFBAccessToken(token, -1);
    secrets.Set(LoginKey, "");
    saved->SetSocialLogin(login ? SocialNetworkEnum::FACEBOOK : SocialNetworkEnum::NONE, login.Id());
    saved->SetPlayerUserID(userId);
    saved->SetVerifiedAccount(userId);
    saved->SetLastEnv(Connection::Instance()->env);
    saved->SetRecoveryModeStatus(RecoveryModeEnum::ENDED);
    device.Commit();
    Connection::Instance()->Open();
}
