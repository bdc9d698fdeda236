#include "game/player/AccountRecovery.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Global_TransitionManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/Connection.h"
#include "game/player/LoadingSavingInterface.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/SaveUnits.h"
#include "game/player/UI_ReturningIsland.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Popup.h"

COMPONENT(AccountRecovery);

namespace {

constexpr const char* UserKey = "recovery_user";

std::string KeyOf(SaveFileType unit)
{
    return fmt::format("recovery_{}", EnumName(unit));
}

}

void AccountRecovery::Recover(const std::string& userId)
{
    Start(Fetch(userId));
}

// Each piece is asked for at once, and again while the store can't be reached. One that it doesn't have, or that makes
// no sense, begins anew; without the player's own record there is no island.
Routine AccountRecovery::Fetch(std::string userId)
{
    constexpr double LongestWait = 60, Pause = 2;
    using Unit = SaveFileType;
    constexpr Unit Order[] = { Unit::USER, Unit::BUILDINGS, Unit::FACILITIES, Unit::TROOPS, Unit::BOOST,
        Unit::ACHIEVEMENTS, Unit::DAILYACHIEVEMENTS, Unit::CALENDAR, Unit::QUEST, Unit::SEASONAL_CURRENCY,
        Unit::SEASONAL_CALENDAR, Unit::PRESTIGE_CURRENCY, Unit::ISLAND_CUSTOMIZATION, Unit::ISLAND_HEAD_CUSTOMIZATION,
        Unit::PRESTIGE_FAC_LEVEL };
    static_assert(std::size(Order) == size_t(Unit::COUNT));

    GlobalEvents::SendRecoveryStartEvent();
    auto picture = UI_ReturningIsland::Open();
    auto ask = [&](Unit unit) {
        return Connection::Instance()->GetStore().Get(Connection::GetServerFilename(unit, userId));
    };
    std::vector<Reply<StoredText>> replies;
    for (Unit unit : Order)
        replies.push_back(ask(unit));

    std::map<Unit, std::string> texts;
    double end = Time::Game() + LongestWait;
    for (size_t i = 0; i < replies.size(); ++i) {
        while (!replies[i].IsDone() || replies[i].Value().outcome == Outcome::Failed) {
            if (Time::Game() > end)
                break;
            if (replies[i].IsDone()) {
                co_await Seconds(Pause);
                replies[i] = ask(Order[i]);
            }
            co_await NextFrame();
        }
        const auto& answer = replies[i].Value();
        bool isUser = Order[i] == Unit::USER, isGood = answer && SaveUnit::Of(Order[i]).m_Read(answer.value.text);
        if (!replies[i].IsDone() || answer.outcome == Outcome::Failed || (isUser && !isGood)) {
            picture->Close();
            co_return GiveUp();
        }
        if (isGood)
            texts[Order[i]] = answer.value.text;
        if (!isUser)
            GlobalEvents::SendRecoveryProcessEvent(int(i), int(std::size(Order)) - 1);
    }

    Preferences& device = Services::The().preferences;
    device.SetText(UserKey, userId);
    for (const auto& [unit, text] : texts)
        device.SetText(KeyOf(unit), text);
    PlayerPreferenceInterface::Instance()->SetRecoveryModeStatus(RecoveryModeEnum::START);
    device.Commit();
    Services::The().SaveAll();
    co_await Until([picture] { return picture->IsComplete(); });
    Global_TransitionManager::Instance()->LoadLoadingScene();
}

void AccountRecovery::GiveUp()
{
    PlayerUIManager::Instance()->RecoverCompleted();
    UI_Popup::Ask({ .title = Global_Localisation::GetText("POPUP_TRANSFERACC_TITLE"),
        .message = Global_Localisation::GetText("POPUP_TRANSFERACC_FAIL"),
        .yes = { Global_Localisation::GetText("MENU_REWARDS_OK") } });
}

bool AccountRecovery::IsWaiting()
{
    return Services::The().preferences.Has(UserKey);
}

// Everything happens in this frame, and the disk gets its files before its preferences: stopped anywhere, the next
// start does it once more.
void AccountRecovery::Finish()
{
    Preferences& device = Services::The().preferences;
    auto store = PlayerPreferenceInterface::Instance();
    std::string userId = device.GetText(UserKey);
    std::vector<SaveUnit::Values> island;
    for (int unit = 0; unit < int(SaveFileType::COUNT); ++unit)
        if (auto values = SaveUnit::Of(SaveFileType(unit)).m_Read(device.GetText(KeyOf(SaveFileType(unit)))))
            island.push_back(std::move(values));

    // What belongs to the person and not to the island.
    LanguageEnum language = store->GetLanguagePref();
    std::string name = store->GetPlayerName(), token = store->GetFBAccessToken();
    int tokenEnd = store->GetFBAccessTokenExpiry();

    LoadingSavingInterface::DeleteBuildingData();
    LoadingSavingInterface::DeleteTroopData();
    store->DeleteAllData();
    store->SetLanguagePref(language);
    store->SetPlayerName(name);
    store->SetPrivacyPolicyRead(true); // or the game would not have got here
    if (!token.empty())
        store->SetFBAccessToken(token, tokenEnd);
    for (const auto& values : island)
        values();
    store->SetPlayerUserID(userId);
    store->SetLastEnv(Connection::Instance()->env);
    store->SetRecoveryModeStatus(RecoveryModeEnum::ENDED);
    device.Commit();
}
