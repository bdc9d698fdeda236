#pragma once
#include "engine/platform/ObjectStore.h"
#include "game/core/Singleton.h"

class UserData;

// Finds out at each start whose island this device has: gives a new player his id, links the device to it, and reads
// the last record that the store has of him. Only then do copies go there.
class AccountCheck : public Singleton<AccountCheck> {
public:
    static bool IsNeedVerification();
    // Of this device, or of one before it: in a folder of his own nobody else has taken the island over.
    static bool IsOwn(const UserData& record);
    void PlayerChooseCurrentAccount(); // of two islands; the other one keeps its id
    void GoOffline(); // for good: another device has taken the island over

private:
    void OnEnable() override;
    void Begin();
    Routine Check();
    Routine VerifyAccountByUdid();
    Routine GetLastUpdatedUserData();
    Routine LinkDevice();
    Routine BringBackLost();
    Routine Ask(std::string key);
    void Keep(const std::string& userId);

    Answer<StoredText> m_Found; // what was asked for last
    bool m_IsSaveUdid = false; // the device has to be linked to it
};
