#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Routine.h"
#include <string>

// The game's way to the publisher's accounts, events and leaderboard. While they can't be reached nobody is logged in,
// there is no event, and every text is empty.
class OrlundSDKManager {
public:
    // Opens the publisher's services and calls back when they are ready, or after ten seconds: the game goes on without
    // them, and they become ready later.
    static Routine InitWithCallback(bool isDev, Callback<> callBack);
    static bool isInit();

    static Routine LoginWithCallBack(Callback<> callBack);
    static void Logout();
    static bool isLogin();
    static std::string getOrlundID(); // the player's account there

    // Asks for the event, also for one that is over when `isCurrent` is false. The getters give the latest answer.
    static Routine UpdateCurrentEvent(bool isCurrent, Callback<> callBack);
    static std::string getCurrentEventID();
    static std::string getCurrentEventName();
    static std::string getCurrentBannerUrl();
    static void ShowLeaderboard();
    static void SendScore(int score, const std::string& history);

    static std::string getLogoImageUrl();
    static std::string getLoginImageUrl();
    static void gotoOrlundGames();

    static constexpr const char* PackageName = "zimzim"; // part of a score's checksum
};
