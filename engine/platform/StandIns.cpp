// What the small services answer by themselves.
#include "engine/base/Strings.h"
#include "engine/platform/Cipher.h"
#include "engine/platform/Services.h"
#include "engine/scene/Time.h"

namespace {

constexpr Requests::Options OverTheGame { .limit = 600, .coversGame = true };

}

std::string Service::NewId()
{
    return ToHex(RandomBytes(12));
}

SignIn::SignIn(Requests& requests, ProtectedStore& secrets)
    : Service(requests)
    , m_Secrets(secrets)
{
}

Reply<std::string> SignIn::Anonymously()
{
    std::string id = m_Secrets.Get("signIn");
    if (m_Conduct == Conduct::Answer && id.empty())
        m_Secrets.Set("signIn", id = NewId());
    return Respond(id);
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

Reply<ServerLogin> SocialNetwork::Login()
{
    Decline(); // an earlier question
    if (m_Conduct != Conduct::Answer || !m_OpenSheet)
        return Respond(Answer<ServerLogin> { Outcome::Absent });
    m_Asked = Reply<ServerLogin>::Open(m_Requests, { .limit = Requests::Options::NoLimit });
    auto reply = *m_Asked;
    m_OpenSheet();
    return reply;
}
void SocialNetwork::Tell(const Answer<ServerLogin>& answer)
{
    if (m_Asked)
        std::exchange(m_Asked, std::nullopt)->Give(answer);
}
void SocialNetwork::Accept(const ServerLogin& login)
{
    Tell({ Outcome::Found, login });
}
void SocialNetwork::Decline()
{
    Tell({ Outcome::Absent });
}
// It opens in the browser, from where the player takes it anywhere.
Reply<Nothing> SocialNetwork::ShareLink(const std::string& address)
{
    if (m_Conduct == Conduct::Answer)
        Services::The().device.m_OpenLink(address);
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
