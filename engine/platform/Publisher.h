#pragma once
#include "engine/platform/Service.h"
#include <optional>

struct PublisherAccount {
    std::string id, platformId, region;
    std::string token; // a secret
    bool isSubscriber = false;
};

struct PublisherEvent {
    std::string id, name, bannerAddress; // empty: there is none
};

struct Score {
    int points = 0;
    std::string time, history, checksum;
};

// The publisher's accounts and events. Stand-in: ready at once, nobody logged in, no event.
class Publisher : public Service {
public:
    using Service::Service;

    Reply<Nothing> Open(bool isDevelopment);
    bool IsOpen() const { return m_Opening && m_Opening->IsDone() && m_Opening->Value(); }
    Reply<PublisherAccount> Login();
    void Logout() { m_Account = {}; }
    const PublisherAccount& Account() const { return m_Account; } // without an id while logged out

    Reply<PublisherEvent> CurrentEvent(bool isCurrent);
    void SendScore(const Score& score) { m_Scores.push_back(score); }
    void ShowLeaderboard() {}
    void ShowGames() {}

    std::string m_LogoAddress, m_LoginImageAddress;
    PublisherEvent m_Event;
    std::vector<Score> m_Scores; // sent in this run

private:
    std::optional<Reply<Nothing>> m_Opening;
    PublisherAccount m_Account;
};
