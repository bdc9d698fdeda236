#include "game/online/MailManager.h"
#include "engine/base/Strings.h"
#include "engine/platform/Services.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/TimeUtility.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/SocialNetworkManager.h"
#include "game/online/UI_Mail.h"
#include "game/player/CloudCopy.h"
#include "game/player/Connection.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/ui/HudBadges.h"
#include "game/ui/UI_Panel.h"
#include <set>

COMPONENT(MailManager);

namespace {

bool Contains(const MailList& letters, const std::string& mailId)
{
    return std::ranges::find(letters, mailId, &MailObject::mailId) != letters.end();
}

std::set<std::string> ClaimedIds()
{
    auto ids = PlayerPreference::GetClaimedMail();
    return { ids.begin(), ids.end() };
}

// What the player has claimed may still lie there: a game that ends can't wait for the store. And as long as the disk
// or the copy lacks the present, the letter is all that he has: the copy may take this island's place.
Mailbox::Step TakeOut(bool alsoExpired)
{
    return [=](MailList& letters) {
        auto claimed = MailManager::Instance()->AreClaimsSafe() ? ClaimedIds() : std::set<std::string>();
        std::erase_if(
            letters, [&](auto& mail) { return claimed.contains(mail.mailId) || (alsoExpired && !mail.IsLive()); });
    };
}

Mailbox::Step PutIn(MailList more)
{
    return [more = std::move(more)](MailList& letters) {
        for (const auto& mail : more)
            if (!Contains(letters, mail.mailId))
                letters.push_back(mail);
    };
}

constexpr const char *LeftStoresKey = "left_stores", *Here = "here"; // in place of a login

// Where letters may still wait, and the day on which he left it: the login of another store, or in the usual one the
// id that the island had there.
std::map<std::string, int> LeftStores()
{
    std::map<std::string, int> stores;
    std::string all = Services::The().secrets.Get(LeftStoresKey);
    int* dayOfLast = nullptr;
    for (std::string_view word : Split(all, "\t"))
        if (auto day = ToInt(word); day && dayOfLast)
            *dayOfLast = *day;
        else // where an older version has noted no day, it begins today
            dayOfLast = &(stores[std::string(word)] = TimeUtility::GetCurrentDay());
    return stores;
}

void Remember(const std::map<std::string, int>& leftStores)
{
    std::string all;
    for (const auto& [store, day] : leftStores)
        all += fmt::format("{}\t{}\t", store, day);
    Services::The().secrets.Set(LeftStoresKey, all);
}

void Leave(const std::string& store)
{
    auto stores = LeftStores();
    stores[store] = TimeUtility::GetCurrentDay();
    Remember(stores);
}

}

void MailManager::OnEnable()
{
    Singleton::OnEnable();
    m_LastClaim = Services::The().preferences.Commit(); // one may still wait for the disk since before a restart
    Listen<&MailManager::FollowPlayer>(GlobalEvents::OnStoreChanged);
    FollowPlayer();
}

bool MailManager::HasMailbox()
{
    return Connection::IsId(UserAccountManager::Instance()->GetUID()) && !CloudCopy::Instance()->m_IsPermanentlyOffline;
}

Mailbox MailManager::Open()
{
    return Mailbox(Connection::Instance()->ShareStore(), UserAccountManager::Instance()->GetUID());
}

void MailManager::SetClaimed(const MailObject& mail)
{
    PlayerPreference::SetClaimedMail(mail.mailId);
    m_LastClaim = Services::The().preferences.Commit();
}

bool MailManager::AreClaimsSafe() const
{
    auto copies = CloudCopy::Instance();
    return Services::The().preferences.HasStored(m_LastClaim) && copies->m_LastSaveUserDataReady
        && copies->m_LastSaveUserData.m_ClaimedMail == PlayerPreference::GetClaimedMailRaw();
}

// A claim that can't be remembered by a good id would pay for ever.
MailList MailManager::WaitingIn(const MailList& letters, size_t most)
{
    MailList waiting;
    auto claimed = ClaimedIds();
    for (const auto& mail : letters)
        if (waiting.size() < most && mail.IsLive() && mail.rewardAmount > 0 && Connection::IsId(mail.mailId)
            && !claimed.contains(mail.mailId))
            waiting.push_back(mail);
    return waiting;
}

// ---- The badge

void MailManager::CheckMailUpdate()
{
    constexpr float Pause = 120;
    if (UI_Panel::Instance()->IsOpen<UI_Mail>())
        m_Timer = Pause;
    if (!HasMailbox() || !Connection::Instance()->IsStoreInReach())
        return;
    m_Timer -= Time::Delta();
    if (m_Timer > 0)
        return;
    m_Timer = Pause;
    Start(Look());
}

Routine MailManager::Look()
{
    Mailbox box = Open();
    co_await box.Change(TakeOut(false));
    bool isAnyNew = std::ranges::any_of(
        WaitingIn(box.m_Letters), [](auto& mail) { return mail.status == MailStatusEnum::PENDING; });
    if (isAnyNew && !UI_Panel::Instance()->IsOpen<UI_Mail>())
        HudBadges::Tell(&HudBadges::UpdateMailNotificationIcon, true);
}

// ---- The list

void MailManager::GetMailList(ProcessMailList action)
{
    Start(Fetch(std::move(action)));
}

Routine MailManager::Fetch(ProcessMailList action)
{
    Mailbox box = Open();
    co_await box.Change(TakeOut(false));

    LanguageEnum language = PlayerPreferenceInterface::Instance()->GetLanguagePref();
    std::map<std::string, Reply<StoredText>> texts; // by message
    for (const auto& mail : WaitingIn(box.m_Letters, MostShown))
        if (mail.language != language && !mail.IsLocal())
            texts.emplace(mail.messageId,
                Connection::Instance()->GetStore().Get(Connection::GetServerMailLocalisation(mail.messageId)));
    for (const auto& [id, text] : texts)
        co_await text;
    if (!texts.empty())
        co_await box.Change([=](MailList& letters) {
            for (auto& mail : letters) {
                auto text = texts.find(mail.messageId);
                if (text == texts.end())
                    continue;
                if (auto message = MailLocalisationObject::Read(text->second.Value().value.text)) {
                    mail.message = message->GetLocalizedMessage(language);
                    mail.language = language;
                }
            }
        });
    for (auto& mail : box.m_Letters)
        if (mail.IsLocal() && mail.language != language)
            mail.message
                = Global_Localisation::GetText(std::string_view(mail.messageId).substr(MailObject::Local.size()));
    action(box.m_Letters);
}

void MailManager::UpdateMailList(bool hasExpiredMail)
{
    Start(Clear(hasExpiredMail));
}

Routine MailManager::Clear(bool hasExpiredMail)
{
    co_await Until([this] { return AreClaimsSafe(); });
    Mailbox box = Open();
    co_await box.Change(TakeOut(hasExpiredMail));
}

// ---- Following the player into another store

void MailManager::LeaveStore()
{
    ServerLogin login = SocialNetworkManager::GetLogin();
    Leave(login ? login.Token() : Here);
}

void MailManager::LeaveId(const std::string& formerId)
{
    if (!Connection::IsId(formerId))
        return; // he had none yet
    Leave(formerId);
    FollowPlayer();
}

void MailManager::FollowPlayer()
{
    m_Following.Stop();
    m_Following = Start(Follow());
}

// They stay where they are, too: another device may go on with the island there, and each island is paid once.
Routine MailManager::Follow()
{
    constexpr int LongestAbsence = 60; // days, after which hardly a letter still counts
    co_await Until([] { return UserAccountManager::IsUserDataReady() && HasMailbox(); });
    const auto stores = LeftStores();
    if (!stores.empty())
        Remember(stores); // now with a day for each
    for (const auto& [store, day] : stores) {
        bool isFormerId = store != Here && Connection::IsId(store);
        Mailbox left(Connection::Instance()->OpenStore(ServerLogin::FromToken(store)),
            isFormerId ? store : UserAccountManager::Instance()->GetUID());
        Mailbox box = Open();
        co_await left.Read();
        if (!left.m_IsDone && TimeUtility::GetCurrentDay() - day < LongestAbsence)
            continue;
        co_await box.Change(PutIn(WaitingIn(left.m_Letters)));
        if (!box.m_IsDone)
            continue;
        auto others = LeftStores();
        others.erase(store);
        Remember(others);
        m_Timer = 0; // the button lights at once
    }
}

// ---- Letters of the game itself

// Another one for each letter, also where two are written in one second.
std::string MailManager::GetMailId()
{
    m_LastMailId = std::max(int64_t(TimeUtility::GetCurrentUnixTimestamp()), m_LastMailId + 1);
    return fmt::format("L{}", m_LastMailId);
}

Reply<Nothing> MailManager::SendLocalMail(RewardTypeEnum type, int amount, const std::string& localisationId,
    const std::string& technicalName, const std::string& mailId)
{
    constexpr int64_t Week = 604800;
    auto answer = Reply<Nothing>::Open(Services::The().requests, { .limit = 120 }); // for several questions
    bool needsName = type == RewardTypeEnum::TROOPS || type == RewardTypeEnum::BUILDINGS;
    if (needsName && technicalName.empty())
        Log::Error("[SendLocalMail] Please specify technicalName!");
    if (!HasMailbox() || (needsName && technicalName.empty())) {
        answer.Give({});
        return answer;
    }
    MailObject mail {
        .mailId = mailId.empty() ? GetMailId() : mailId,
        .senderId = "-1",
        .recipientId = UserAccountManager::Instance()->GetUID(),
        .rewardType = type,
        .rewardTechnicalName = technicalName,
        .rewardAmount = amount,
        .expiryTimestamp = int64_t(TimeUtility::GetCurrentUnixTimestamp()) + Week,
        .messageId = std::string(MailObject::Local) + localisationId,
        .message = std::string(Global_Localisation::GetText(localisationId)),
        .language = PlayerPreferenceInterface::Instance()->GetLanguagePref(),
    };
    Start(Send(std::move(mail), answer));
    return answer;
}

Routine MailManager::Send(MailObject mail, Reply<Nothing> answer)
{
    Mailbox box = Open();
    co_await box.Change([=](MailList& letters) {
        if (!Contains(letters, mail.mailId) && !ClaimedIds().contains(mail.mailId))
            letters.push_back(mail);
    });
    answer.Give({ box.m_IsDone ? Outcome::Found : Outcome::Failed });
    m_Timer = 0; // the button lights at once
}
