#include "game/tools/Bucket.h"
#include "engine/base/Random.h"
#include "engine/platform/Services.h"
#include "game/core/TimeUtility.h"
#include "game/online/Mailbox.h"
#include "game/player/Connection.h"

COMPONENT(Bucket);

void Bucket::OnAwake()
{
    Services& services = Services::The();
    for (auto [env, name] :
        { std::pair(eHost::DEVELOPMENT, "admin-development"), { eHost::PRODUCTION, "admin-production" } })
        if (std::string server = services.Setting(name); !server.empty())
            m_Stores[env] = std::make_shared<PlayersStore>(services.requests, *services.web, server);
}

const PlayersStore* Bucket::FindStore(eHost env) const
{
    auto found = m_Stores.find(env);
    return found == m_Stores.end() ? nullptr : found->second.get();
}

std::string Bucket::GetRandomSingleMailId()
{
    return fmt::format("S{}{}", TimeUtility::GetCurrentTimeStampInSeconds(), Random::Range(100, 999));
}

Reply<Nothing> Bucket::SendSingleMail(MailStruct mail)
{
    constexpr double LongestWait = 120;
    auto answer = Reply<Nothing>::Open(Services::The().requests, { .limit = LongestWait });
    Start(Send(std::move(mail), answer));
    return answer;
}

// The texts first: a letter that is read before them would be without words in other languages.
Routine Bucket::Send(MailStruct mail, Reply<Nothing> answer)
{
    auto found = m_Stores.find(mail.env);
    if (found == m_Stores.end() || !Connection::IsId(mail.recipientId))
        co_return answer.Give({ Outcome::Absent });
    auto store = found->second;
    if (!co_await store->List()) // finds out in whose login's folder he lies
        co_return answer.Give({});
    if (!store->Knows(mail.recipientId))
        co_return answer.Give({ Outcome::Absent });

    const std::string mailId = GetRandomSingleMailId(), messageId = "MSGID-" + mailId;
    const auto& [en, ja, zh, zhtw, ko, id] = mail.message;
    MailLocalisationObject texts { messageId, en, ja, zh, zhtw, ko, id, TimeUtility::GetCurrentTimeStampInSeconds() };
    if (!co_await store->Put(Connection::GetServerMailLocalisation(messageId), texts.Write()))
        co_return answer.Give({});

    const MailObject letter { .mailId = mailId,
        .senderId = "-1",
        .recipientId = mail.recipientId,
        .rewardType = mail.rewardType,
        .rewardTechnicalName = mail.technicalName,
        .rewardAmount = mail.rewardAmount,
        .expiryTimestamp = int64_t(TimeUtility::GetCurrentUnixTimestampByDateTime(mail.expiryDatetime)),
        .messageId = messageId,
        .message = en };
    Mailbox box(store, mail.recipientId);
    co_await box.Change([=](MailList& letters) {
        std::erase_if(letters, [](auto& old) { return old.status != MailStatusEnum::PENDING || !old.IsLive(); });
        letters.insert(letters.begin(), letter);
    });
    answer.Give({ box.m_IsDone ? Outcome::Found : Outcome::Failed });
}
