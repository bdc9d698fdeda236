#include "game/online/MailManager.h"
#include "game/core/TimeUtility.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/UI_Mail.h"
#include "game/player/CloudCopy.h"
#include "game/player/Connection.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/ui/HudBadges.h"
#include "game/ui/UI_Panel.h"

COMPONENT(MailManager);

namespace {

bool IsClaimed(const MailObject& mail)
{
    const UserData& player = UserAccountManager::Instance()->m_UserData;
    auto isIn = [&](const std::vector<std::string>& ids) { return std::ranges::find(ids, mail.mailId) != ids.end(); };
    return isIn(PlayerPreference::GetClaimedMail()) || isIn(player.m_AllTroopData.m_Purchases)
        || isIn(player.m_AllBuildingData.m_Letters);
}

// What the player has claimed may still lie there: a game that ends can't wait for the store.
Mailbox::Step TakeOut(bool alsoExpired)
{
    return [=](MailList& letters) {
        std::erase_if(letters, [=](auto& mail) { return IsClaimed(mail) || (alsoExpired && !mail.IsLive()); });
    };
}

}

bool MailManager::HasMailbox()
{
    return Connection::IsId(UserAccountManager::Instance()->GetUID()) && !CloudCopy::Instance()->m_IsPermanentlyOffline;
}

Mailbox MailManager::Open()
{
    return Mailbox(Connection::Instance()->ShareStore(), UserAccountManager::Instance()->GetUID());
}

// Troops and buildings lie in files of their own, which reach the disk before the preferences.
void MailManager::SetClaimed(const MailObject& mail)
{
    UserData& player = UserAccountManager::Instance()->m_UserData;
    PlayerPreference::SetClaimedMail(mail.mailId);
    if (mail.rewardType == RewardTypeEnum::TROOPS)
        player.m_AllTroopData.m_Purchases.push_back(mail.mailId);
    if (mail.rewardType == RewardTypeEnum::BUILDINGS)
        player.m_AllBuildingData.m_Letters.push_back(mail.mailId);
}

MailList MailManager::WaitingIn(const MailList& letters)
{
    // A claim that can't be remembered would pay for ever.
    auto canBeClaimed = [](const MailObject& mail) {
        return !mail.mailId.empty() && mail.mailId.find(':') == std::string::npos && mail.rewardAmount > 0;
    };
    MailList waiting;
    for (const auto& mail : letters)
        if (mail.IsLive() && canBeClaimed(mail) && !IsClaimed(mail))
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
    co_await box.Read();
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
    for (const auto& mail : box.m_Letters)
        if (mail.IsLive() && mail.language != language && !mail.IsLocal())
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
    action(box.m_Letters);
}

void MailManager::UpdateMailList(bool hasExpiredMail)
{
    Start(Clear(hasExpiredMail));
}

Routine MailManager::Clear(bool hasExpiredMail)
{
    Mailbox box = Open();
    co_await box.Change(TakeOut(hasExpiredMail));
}

// ---- Moving

// To whoever may have to wait for several questions.
Reply<Nothing> MailManager::NewAnswer()
{
    return Reply<Nothing>::Open(Services::The().requests, { .limit = 120 });
}

Reply<Nothing> MailManager::TakeAlong(std::shared_ptr<const ObjectStore> newStore)
{
    auto answer = NewAnswer();
    Start(Move(std::move(newStore), answer));
    return answer;
}

Routine MailManager::Move(std::shared_ptr<const ObjectStore> newStore, Reply<Nothing> answer)
{
    Mailbox old = Open(), moved(std::move(newStore), UserAccountManager::Instance()->GetUID());
    co_await old.Read();
    if (!old.m_IsDone)
        co_return answer.Give({ Outcome::Absent });
    co_await moved.Change([waiting = WaitingIn(old.m_Letters)](MailList& letters) {
        for (const auto& mail : waiting)
            if (std::ranges::find(letters, mail.mailId, &MailObject::mailId) == letters.end())
                letters.push_back(mail);
    });
    answer.Give({ moved.m_IsDone ? Outcome::Found : Outcome::Failed });
}

// ---- Letters of the game itself

// Another one for each letter, also where two are written in one second.
std::string MailManager::GetMailId()
{
    m_LastMailId = std::max(int64_t(TimeUtility::GetCurrentUnixTimestamp()), m_LastMailId + 1);
    return fmt::format("L{}", m_LastMailId);
}

Reply<Nothing> MailManager::SendLocalMail(
    RewardTypeEnum type, int amount, const std::string& localisationId, const std::string& technicalName)
{
    constexpr int64_t Week = 604800;
    auto answer = NewAnswer();
    bool needsName = type == RewardTypeEnum::TROOPS || type == RewardTypeEnum::BUILDINGS;
    if (needsName && technicalName.empty())
        Log::Error("[SendLocalMail] Please specify technicalName!");
    if (!HasMailbox() || (needsName && technicalName.empty())) {
        answer.Give({});
        return answer;
    }
    MailObject mail {
        .mailId = GetMailId(),
        .senderId = "-1",
        .recipientId = UserAccountManager::Instance()->GetUID(),
        .rewardType = type,
        .rewardTechnicalName = technicalName,
        .rewardAmount = amount,
        .expiryTimestamp = int64_t(TimeUtility::GetCurrentUnixTimestamp()) + Week,
        .messageId = "LOC-" + localisationId,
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
        if (std::ranges::find(letters, mail.messageId, &MailObject::messageId) == letters.end())
            letters.push_back(mail);
    });
    answer.Give({ box.m_IsDone ? Outcome::Found : Outcome::Failed });
    m_Timer = 0; // the button lights at once
}
