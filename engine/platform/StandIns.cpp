// What the small services answer by themselves.
#include "engine/platform/Services.h"
#include "engine/scene/Time.h"
#include <openssl/rand.h>

namespace {

constexpr Requests::Options OverTheGame { .limit = 600, .coversGame = true };

}

std::string Service::NewId()
{
    unsigned char bytes[12];
    RAND_bytes(bytes, sizeof bytes);
    std::string id;
    for (unsigned char byte : bytes)
        id += fmt::format("{:02x}", byte);
    return id;
}

SignIn::SignIn(Requests& requests, ProtectedStore& secrets)
    : Service(requests)
    , m_Secrets(secrets)
{
}

Reply<std::string> SignIn::Anonymously()
{
    if (m_Conduct == Conduct::Answer) {
        m_UserId = m_Secrets.Get("signIn");
        if (m_UserId.empty())
            m_Secrets.Set("signIn", m_UserId = NewId());
    }
    return Respond(m_UserId);
}

Reply<Nothing> Adverts::Load(Advert, const std::string&)
{
    return Succeed();
}
Reply<Nothing> Adverts::Show(Advert kind)
{
    if (kind != Advert::Rewarded || m_Conduct != Conduct::Answer || !m_OpenCard)
        return Succeed();
    auto reply = Reply<Nothing>::Open(m_Requests, { .limit = Requests::Options::NoLimit });
    m_OpenCard(reply);
    return reply;
}

Reply<SocialLogin> SocialNetwork::Login()
{
    if (m_Conduct == Conduct::Answer)
        m_Login = { .userId = "1", .token = NewId(), .expires = Time::Unix() + 60 * 86400 };
    return Respond(m_Login, OverTheGame);
}
Reply<SocialLogin> SocialNetwork::Refresh()
{
    return Respond(Answer<SocialLogin> { IsLoggedIn() ? Outcome::Found : Outcome::Absent, m_Login });
}
Reply<std::string> SocialNetwork::Name(const std::string&)
{
    return Respond(std::string("Zimzim"));
}
Reply<std::string> SocialNetwork::Picture(const std::string&)
{
    return Respond(Answer<std::string> { Outcome::Absent });
}
Reply<Nothing> SocialNetwork::ShareLink(const std::string&)
{
    return Succeed(OverTheGame);
}
// The file's folder opens, from where the player takes it anywhere.
Reply<Nothing> SocialNetwork::ShareFile(const std::string& file, const std::string&)
{
    constexpr double Opening = 0.5; // over the game, which is told that it was left
    auto folder = std::filesystem::path(file).parent_path();
    if (m_Conduct == Conduct::Answer && !Services::The().device.m_OpenFolder(folder))
        return Respond(Answer<Nothing> { Outcome::Failed });
    return Succeed(OverTheGame, Opening);
}
