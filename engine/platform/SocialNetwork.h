#pragma once
#include "engine/platform/ServerLogin.h"
#include "engine/platform/Service.h"
#include <functional>
#include <optional>

// Who the player is on his other machines: there is no network for it, but a server of his own.
class SocialNetwork : public Service {
public:
    using Service::Service;

    // The player says it on a sheet, for which he takes his time. Absent: he turned back.
    Reply<ServerLogin> Login();
    Reply<Nothing> ShareLink(const std::string& address); // covers the game
    Reply<Nothing> ShareFile(const std::string& file, const std::string& title); // the same. Failed: no app for it

    // ---- The sheet. Without one nobody can log in.

    std::function<void()> m_OpenSheet;
    void Accept(const ServerLogin& login);
    void Decline(); // nothing happens where nobody waits any more
    bool IsAsking() const { return m_Asked.has_value(); } // he may leave the game to look his password up

private:
    void Tell(const Answer<ServerLogin>& answer);

    std::optional<Reply<ServerLogin>> m_Asked;
};
