#pragma once
#include "engine/platform/ObjectStore.h"
#include "game/core/Singleton.h"
#include "game/player/UserData.h"

// Finds out at each start whose island this device has: gives a new player his id, links the device to it, and reads
// the last record that the store has of him. Only then do copies go there.
class AccountCheck : public Singleton<AccountCheck> {
public:
    static bool IsNeedVerification();
    // Of this device, or of one before it: in a folder of his own nobody else has taken the island over.
    static bool IsOwn(const UserData& record);
    void PlayerChooseCurrentAccount(); // of two islands; the other one keeps its id
    void Begin(); // again: another device has written there, or copies go elsewhere now

private:
    void OnEnable() override;
    Routine Check();
    Routine VerifyAccountByUdid();
    Routine GetLastUpdatedUserData();
    Routine AskForTransfer(UserData other);
    Routine LinkDevice();
    Routine BringBackLost();
    void GoOffline(); // for good: another device has taken the island over
    Routine Ask(std::string key);
    void Keep(const std::string& userId);

    RunningRoutine m_Checking;
    Answer<StoredText> m_Found; // what was asked for last
    bool m_IsSaveUdid = false; // the device has to be linked to it
};
