#pragma once
#include "engine/platform/FileStore.h"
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
    std::string time, history, checksum; // the time in Unix seconds
};

// The publisher's accounts, events and leaderboard. Stand-in: ready at once, and the player is logged in from the
// start. The event comes from the game, and the leaderboard has nobody but the player.
class Publisher : public Service {
public:
    Publisher(Requests& requests, FileStore& files);

    Reply<Nothing> Open(bool isDevelopment);
    bool IsOpen() const { return m_Opening && m_Opening->IsDone() && m_Opening->Value(); }
    Reply<PublisherAccount> Login();
    void Logout() { m_Account = {}; }
    const PublisherAccount& Account() const { return m_Account; } // without an id while logged out

    Reply<PublisherEvent> CurrentEvent(bool isCurrent);
    void SendScore(const Score& score);
    void ShowLeaderboard();
    void ShowGames() {}

    std::vector<Score> m_Scores; // sent in this run

    // ---- What the game brings to the stand-in

    static inline std::function<PublisherEvent()> s_FindEvent;
    static inline std::function<void()> s_OpenLeaderboard;
    static inline std::string s_LogoAddress, s_LoginImageAddress;
    // The player's, the highest first. They outlive the program, without their history.
    const std::vector<Score>& BestScores() const { return m_BestScores; }

private:
    FileStore& m_Files;
    std::optional<Reply<Nothing>> m_Opening;
    PublisherAccount m_Account;
    std::vector<Score> m_BestScores;
};
