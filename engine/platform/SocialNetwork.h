#pragma once
#include "engine/platform/Service.h"

struct SocialLogin {
    std::string userId;
    std::string token; // a secret
    double expires = 0; // Unix time
};

// Stand-in: a network whose only member is this player.
class SocialNetwork : public Service {
public:
    using Service::Service;

    Reply<SocialLogin> Login(); // covers the game. Absent: the player turned back
    void Logout() { m_Login = {}; }
    bool IsLoggedIn() const { return !m_Login.userId.empty(); }
    Reply<SocialLogin> Refresh(); // a fresh token

    Reply<std::string> Name(const std::string& token);
    Reply<std::string> Picture(const std::string& userId); // a PNG or JPEG file
    Reply<Nothing> ShareLink(const std::string& address); // covers the game
    Reply<Nothing> ShareFile(const std::string& file, const std::string& title); // the same. Failed: no app for it

private:
    SocialLogin m_Login;
};
