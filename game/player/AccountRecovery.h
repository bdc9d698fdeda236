#pragma once
#include "engine/platform/ObjectStore.h"
#include "engine/platform/ServerLogin.h"
#include "game/core/Singleton.h"
#include <map>

// Brings an island back from the store, where nothing changes. It is fetched while the one played so far still stands.
// Once it lies on the device, the game starts anew, and that start puts it in the old one's place: however it is
// stopped, there is one whole island.
class AccountRecovery : public Singleton<AccountRecovery> {
public:
    void Recover(const std::string& userId, const ServerLogin& login); // from the usual place without a login
    bool IsFetching() const { return !m_Fetching.IsDone(); }

    static bool IsWaiting(); // an island lies on the device and the next start takes it
    static void Finish(); // at that start, before the player is loaded

private:
    Routine Fetch(std::string userId, ServerLogin login);
    using Texts = std::map<std::string, std::string>; // by the rows that take them
    RoutineOf<Texts> FetchTexts(std::shared_ptr<ObjectStore> store, std::string userId); // none where one is missing
    void GiveUp();

    RunningRoutine m_Fetching;
};
