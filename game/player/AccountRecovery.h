#pragma once
#include "engine/platform/ObjectStore.h"
#include "game/core/Singleton.h"
#include "game/player/SaveFileType.h"
#include <map>

// Brings an island back from the store. All of it is fetched and read while the one played so far still stands. Once it
// lies on the device, the game starts anew, and that start puts it in the old one's place: however it is stopped, there
// is one whole island.
class AccountRecovery : public Singleton<AccountRecovery> {
public:
    void Recover(const std::string& userId);

    static bool IsWaiting(); // an island lies on the device and the next start takes it
    static void Finish(); // at that start, before the player is loaded

private:
    Routine Fetch(std::string userId);
    void GiveUp();
};
