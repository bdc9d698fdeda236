#pragma once
#include "engine/platform/ObjectStore.h"
#include "engine/platform/ServerLogin.h"
#include "game/core/Singleton.h"
#include "game/player/SaveFileType.h"
#include <map>

// Brings an island back from the store. All of it is fetched and read while the one played so far still stands. Once it
// lies on the device, the game starts anew, and that start puts it in the old one's place: however it is stopped, there
// is one whole island.
class AccountRecovery : public Singleton<AccountRecovery> {
public:
    void Recover(const std::string& userId, const ServerLogin& login); // from the usual place without a login

    static bool IsWaiting(); // an island lies on the device and the next start takes it
    static void Finish(); // at that start, before the player is loaded
    // Its record may name this device already, though what is played here is still older.
    static bool IsUnfinished(const std::string& userId);
    static void Forget(); // the player keeps his own

private:
    Routine Fetch(std::string userId, ServerLogin login);
    Routine FetchTexts(std::string userId, double end);
    void GiveUp();

    std::shared_ptr<ObjectStore> m_Store;
    std::map<SaveFileType, std::string> m_Texts; // empty where they could not be fetched
    std::string m_Tag; // of the player's own record
};
