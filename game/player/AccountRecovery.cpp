#include "game/player/AccountRecovery.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Global_TransitionManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/MailManager.h"
#include "game/online/SocialNetworkManager.h"
#include "game/player/AccountCheck.h"
#include "game/player/CloudCopy.h"
#include "game/player/Connection.h"
#include "game/player/LoadingSavingInterface.h"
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

constexpr const char *UserKey = "recovery_user", *LoginKey = "recovery_login", *TakenKey = "recovery_taken";

std::string KeyOf(SaveFileType unit)
{
    return fmt::format("recovery_{}", EnumName(unit));
}

}

void AccountRecovery::Recover(const std::string& userId, const ServerLogin& login)
{
    Start(Fetch(userId, login));
}

// Once its texts are here, the island's record names this device: the one that it belonged to hears of it there. Where
// that one has written meanwhile, it is all fetched again.
Routine AccountRecovery::Fetch(std::string userId, ServerLogin login)
{
    constexpr double LongestWait = 60, Pause = 2;
    GlobalEvents::SendRecoveryStartEvent();
    auto picture = UI_ReturningIsland::Open();
    m_Store = Connection::Instance()->OpenStore(login);
    double end = Time::Game() + LongestWait;
    std::string formerDevice;
    for (bool isTaken = false; !isTaken;) {
        co_await FetchTexts(userId, end);
        UserData record;
        if (!record.LoadUserDataFromServer(m_Texts[SaveFileType::USER]) || Time::Game() > end) {
            picture->Close();
            co_return GiveUp();
        }
        isTaken = record.m_Udid == Services::The().device.Id(); // also where the answer to that was lost
        record.SetSocialLogin(login ? SocialNetworkEnum::FACEBOOK : SocialNetworkEnum::NONE, login.Id());
        m_Texts[SaveFileType::USER] = record.GetUserDataForServer();
        if (!isTaken) {
            formerDevice = record.m_Udid;
            std::string key = Connection::GetServerFilename(SaveFileType::USER, userId);
            Services::The().preferences.SetText(TakenKey, userId);
            Services::The().preferences.Commit();
            isTaken = bool(co_await m_Store->Put(key, m_Texts[SaveFileType::USER], m_Tag));
        }
        if (!isTaken)
            co_await Seconds(Pause);
    }
    if (Connection::IsId(formerDevice)) // this device's own row is written after the start
        (void)m_Store->Put(Connection::Instance()->GetRow("UDID", formerDevice), "-1");

    Preferences& device = Services::The().preferences;
    Services::The().secrets.Set(LoginKey, login.Token());
    device.SetText(UserKey, userId);
    for (const auto& [unit, text] : m_Texts)
        device.SetText(KeyOf(unit), text);
    PlayerPreferenceInterface::Instance()->SetRecoveryModeStatus(RecoveryModeEnum::START);
    device.Commit();
    Services::The().SaveAll();
    co_await Until([picture] { return picture->IsComplete(); });
    Global_TransitionManager::Instance()->LoadLoadingScene();
}

// Each piece is asked for at once, and again while the store can't be reached. One that it doesn't have, or that makes
// no sense, begins anew; without the player's own record there is no island.
Routine AccountRecovery::FetchTexts(std::string userId, double end)
{
    constexpr double Pause = 2;
    using Unit = SaveFileType;
    constexpr Unit Order[] = { Unit::USER, Unit::BUILDINGS, Unit::FACILITIES, Unit::TROOPS, Unit::BOOST,
        Unit::ACHIEVEMENTS, Unit::DAILYACHIEVEMENTS, Unit::CALENDAR, Unit::QUEST, Unit::SEASONAL_CURRENCY,
        Unit::SEASONAL_CALENDAR, Unit::PRESTIGE_CURRENCY, Unit::ISLAND_CUSTOMIZATION, Unit::ISLAND_HEAD_CUSTOMIZATION,
        Unit::PRESTIGE_FAC_LEVEL };
    static_assert(std::size(Order) == size_t(Unit::COUNT));

    auto ask = [&](Unit unit) { return m_Store->Get(Connection::GetServerFilename(unit, userId)); };
    m_Texts.clear();
    std::vector<Reply<StoredText>> replies;
    for (Unit unit : Order)
        replies.push_back(ask(unit));
    for (size_t i = 0; i < replies.size(); ++i) {
        while (!replies[i].IsDone() || replies[i].Value().outcome == Outcome::Failed) {
            if (Time::Game() > end)
                co_return m_Texts.clear();
            if (replies[i].IsDone()) {
                co_await Seconds(Pause);
                replies[i] = ask(Order[i]);
            }
            co_await NextFrame();
        }
        const auto& answer = replies[i].Value();
        if (Order[i] == Unit::USER)
            m_Tag = answer.value.tag;
        if (answer && SaveUnit::Of(Order[i]).m_Read(answer.value.text))
            m_Texts[Order[i]] = answer.value.text;
        else if (Order[i] == Unit::USER)
            co_return;
        if (i > 0)
            GlobalEvents::SendRecoveryProcessEvent(int(i), int(std::size(Order)) - 1);
    }
}

void AccountRecovery::GiveUp()
{
    PlayerUIManager::Instance()->RecoverCompleted();
    UI_Popup::Ask({ .title = Global_Localisation::GetText("POPUP_TRANSFERACC_TITLE"),
        .message = Global_Localisation::GetText("POPUP_TRANSFERACC_FAIL") });
    if (SocialNetworkManager::IsLoggedIn() && !CloudCopy::Instance()->m_LastSaveUserDataReady)
        AccountCheck::Instance()->Begin(); // his island still waits for an answer
}

bool AccountRecovery::IsWaiting()
{
    return Services::The().preferences.Has(UserKey);
}

bool AccountRecovery::IsUnfinished(const std::string& userId)
{
    return Services::The().preferences.GetText(TakenKey) == userId;
}

void AccountRecovery::Forget()
{
    Services::The().preferences.Delete(TakenKey);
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
    bool isMusicOn = store->IsMusicOn(), isSfxOn = store->IsSfxOn();
    std::string name = store->GetPlayerName(), patchNotes = store->GetViewedPatchNotes();
    bool hasChosenName = PlayerPreference::GetNameChanged(), hasStarterPack = store->GetStarterPackPurchased() > 0;
    ProtectedStore& secrets = Services::The().secrets;
    std::string token = secrets.Get(LoginKey).empty() ? store->GetFBAccessToken() : secrets.Get(LoginKey);

    MailManager::LeaveStore();
    LoadingSavingInterface::DeleteBuildingData();
    LoadingSavingInterface::DeleteTroopData();
    store->DeleteAllData();
    store->SetLanguagePref(language);
    store->SetMusicStatus(isMusicOn);
    store->SetSfxStatus(isSfxOn);
    store->SetViewedPatchNotes(patchNotes);
    store->SetPlayerName(name);
    PlayerPreference::SetNameChanged(hasChosenName);
    if (hasStarterPack) // it is sold once
        store->SetStarterPackPurchased();
    store->SetPrivacyPolicyRead(true); // or the game would not have got here
    store->SetFBAccessToken(token, -1);
    secrets.Set(LoginKey, "");
    for (const auto& values : island)
        values();
    store->SetPlayerUserID(userId);
    store->SetVerifiedAccount(userId); // its record names this device
    store->SetLastEnv(Connection::Instance()->env);
    store->SetRecoveryModeStatus(RecoveryModeEnum::ENDED);
    device.Commit();
    Connection::Instance()->Open();
}
