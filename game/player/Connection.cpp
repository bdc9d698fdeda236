#include "game/player/Connection.h"
#include "engine/platform/Services.h"
#include "engine/platform/WebStore.h"
#include "game/core/GlobalEvents/Loading.h"
#include "game/core/Global_GameSettings.h"
#include "game/online/Quillfen_OstwainManager.h"
#include "game/online/SocialNetworkManager.h"
#include "game/player/SaveUnits.h"
#include <regex>

COMPONENT(Connection);

void Connection::Initialise()
{
    Singleton::Initialise();
    env = s_Env.value_or(env);
    Open();
}

void Connection::Open()
{
    m_Store = OpenStore(SocialNetworkManager::GetLogin());
}

std::shared_ptr<ObjectStore> Connection::OpenStore(const ServerLogin& login) const
{
    Services& services = Services::The();
    if (!login)
        return services.OpenStore(StoreName());
    return std::make_shared<WebStore>(services.requests, *services.web, login.Address());
}

void Connection::OnStart()
{
    Start(Register());
    GlobalEvents::SendConnectionInitEvent();
}

// Until the store has taken it once.
Routine Connection::Register()
{
    for (bool isTaken = false; !isTaken;) {
        co_await Seconds(3);
        Answer<std::string> device = co_await Services::The().signIn.Anonymously();
        if (device)
            isTaken = bool(co_await m_Store->Put("database/registered/" + device.value, "true"));
    }
    Quillfen_OstwainManager::Tell(&Quillfen_OstwainManager::RegisterListener);
    GlobalEvents::SendRavelinInitLoaded();
}

bool Connection::IsStoreHere() const
{
    return !SocialNetworkManager::IsLoggedIn() && Services::The().IsStoreHere(StoreName());
}

bool Connection::IsStoreInReach() const
{
    return IsStoreHere() || Services::The().device.IsOnline();
}

std::string Connection::StoreName() const
{
    return env == eHost::DEVELOPMENT ? "development" : env == eHost::LOCAL ? "local" : "production";
}

// ---- Keys

bool Connection::IsId(const std::string& id)
{
    static const std::regex Form("[\\w-]{1,64}");
    return id != "-1" && std::regex_match(id, Form);
}

std::string Connection::GetServerFilename(SaveFileType unit, const std::string& userId)
{
    return unit == SaveFileType::SEASONAL_CURRENCY
        ? GetSeasonalCurrencyFilename(Global_GameSettings::Instance()->m_CurrentSeason, userId)
        : fmt::format("users/{}/{}.txt", userId, SaveUnit::Of(unit).m_FileName);
}

std::string Connection::GetSeasonalCurrencyFilename(CurrentSeason season, const std::string& userId)
{
    return fmt::format(
        "users/{}/{}_{}.txt", userId, SaveUnit::Of(SaveFileType::SEASONAL_CURRENCY).m_FileName, EnumName(season));
}

std::string Connection::GetServerMailFilename(const std::string& userId)
{
    return fmt::format("mails/mail_{}.txt", userId);
}

std::string Connection::GetServerMailLocalisation(const std::string& messageId)
{
    return fmt::format("mailloc/{}.txt", messageId);
}

std::string Connection::GetRow(const std::string& table, const std::string& key) const
{
    return fmt::format("database/{}/{}/{}", env == eHost::DEVELOPMENT ? "DEV" : "LIV", table, key);
}

Reply<StoredText> Connection::GetUdidObject(const std::string& device)
{
    std::string file = device + ".txt";
    if (env != eHost::PRODUCTION)
        return m_Store->Get("udid/" + file);
    auto reply = Reply<StoredText>::Open(Services::The().requests, {});
    std::string links = Services::The().Setting("device-links");
    if (links.empty()) { // nobody hands any out
        reply.Give({ Outcome::Absent });
        return reply;
    }
    Services::The()
        .web->Get(links + file)
        .Then(Callback<const Answer<WebAnswer>&>(
            [reply](const Answer<WebAnswer>& answer) { reply.Give({ answer.outcome, { answer.value.body, "" } }); }));
    return reply;
}

void Connection::SavePurchaseLog(const std::string& userId, const std::string& text, int64_t timestamp, bool isSuccess)
{
    auto key = fmt::format("LOG/{}/{}/{}.txt", isSuccess ? "True" : "False", userId, timestamp);
    (void)m_Store->Put(key, text);
}

void Connection::SaveSuccessfulPurchaseLogByUdid(const std::string& udid, const std::string& text, int64_t timestamp)
{
    (void)m_Store->Put(fmt::format("LOG/udid/{}/{}.txt", udid, timestamp), text);
}
