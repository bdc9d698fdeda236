/*
 * Passes the game's calls on to the publisher service and hands results back through callbacks or
 * plain getters. The event getters read s_CurrentEvent, which is empty until UpdateCurrentEvent
 * has its first answer. SendScore puts that event's id and the account's id into its checksum,
 * both as they stand at the moment of sending.
 */
#include "game/online/OrlundSDKManager.h"
#include "engine/base/Strings.h"
#include "engine/platform/Services.h"
#include "game/core/Toolbox.h"
#include <openssl/evp.h>

namespace {

PublisherEvent s_CurrentEvent; // as last answered

Publisher& ThePublisher()
{
    return Services::The().publisher;
}

std::string Md5Sum(const std::string& text)
{
    // The buffer has room for the longest digest; MD5 fills 16 bytes of it, and length cuts off
    // the rest.
    std::string digest(EVP_MAX_MD_SIZE, '\0');
    unsigned length = 0;
    EVP_Digest(text.data(), text.size(), reinterpret_cast<unsigned char*>(digest.data()), &length, EVP_md5(), nullptr);
    return ToHex(std::string_view(digest).substr(0, length));
}

}

Routine OrlundSDKManager::InitWithCallback(bool isDev, Callback<> callBack)
{
    constexpr double LongestWait = 10;
    if (!isInit())
        ThePublisher().Open(isDev);
    double end = Time::Real() + LongestWait;
    // After ten seconds the wait ends even if nothing has opened, so the callback has to ask
    // isInit itself.
    co_await Until([end] { return isInit() || Time::Real() >= end; });
    callBack();
}

bool OrlundSDKManager::isInit()
{
    return ThePublisher().IsOpen();
}

Routine OrlundSDKManager::LoginWithCallBack(Callback<> callBack)
{
    // The callback runs only on success; a failed login ends without a call.
    if (co_await ThePublisher().Login())
        callBack();
}

void OrlundSDKManager::Logout()
{
    ThePublisher().Logout();
}

bool OrlundSDKManager::isLogin()
{
    return !getOrlundID().empty();
}

std::string OrlundSDKManager::getOrlundID()
{
    return ThePublisher().Account().id;
}

Routine OrlundSDKManager::UpdateCurrentEvent(bool isCurrent, Callback<> callBack)
{
    Answer<PublisherEvent> answer = co_await ThePublisher().CurrentEvent(isCurrent);
    // Taken over whatever the outcome, so the former event doesn't outlive a new answer.
    s_CurrentEvent = answer.value;
    callBack();
}

std::string OrlundSDKManager::getCurrentEventID()
{
    return s_CurrentEvent.id;
}

std::string OrlundSDKManager::getCurrentEventName()
{
    return s_CurrentEvent.name;
}

std::string OrlundSDKManager::getCurrentBannerUrl()
{
    return s_CurrentEvent.bannerAddress;
}

void OrlundSDKManager::ShowLeaderboard()
{
    ThePublisher().ShowLeaderboard();
}

void OrlundSDKManager::SendScore(int score, const std::string& history)
{
    std::string time = std::to_string(orlund::Toolbox::currentTimeMillis() / 1000);
    // The order of the parts decides the checksum, and time is the same text, in whole seconds,
    // that is sent beside it.
    std::string checked
        = fmt::format("{}+{}+{}+{}+{}+{}", getOrlundID(), time, score, history, PackageName, getCurrentEventID());
    ThePublisher().SendScore({ .points = score, .time = time, .history = history, .checksum = Md5Sum(checked) });
}

std::string OrlundSDKManager::getLogoImageUrl()
{
    return Publisher::s_LogoAddress;
}

std::string OrlundSDKManager::getLoginImageUrl()
{
    return Publisher::s_LoginImageAddress;
}

void OrlundSDKManager::gotoOrlundGames()
{
    ThePublisher().ShowGames();
}
