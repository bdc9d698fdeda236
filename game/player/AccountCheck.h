#pragma once
#include "engine/platform/ObjectStore.h"
#include "game/core/Singleton.h"
#include "game/player/IslandCopy.h"

// Finds out at each start whose island this device has: gives a new player his id, links the device to it, and reads
// the last record that the store has of him. Only then do copies go there.
class AccountCheck : public Singleton<AccountCheck> {
public:
    static bool IsNeedVerification();
    void PlayerChooseCurrentAccount(); // of two islands; the other one keeps its id
    void Begin(); // again: another device has written there, or copies go elsewhere now

private:
    void OnEnable() override;
    Routine Check();
    Routine VerifyAccountByUdid();
    Routine GetLastUpdatedUserData();
    Routine SettleOrAsk(IslandCopy other, std::string userId);
    Routine Ask(UserData other);
    Routine LinkDevice();
    Routine BringBackLost(std::optional<IslandCopy> copy);
    Routine GoOffline(); // for good: another device has taken the island over
    RoutineOf<StoredText> Read(std::string key);
    void TakeId(const std::string& userId); // as that of the island on this device

    RunningRoutine m_Checking;
    bool m_IsSaveUdid = false; // the device has to be linked to it
    bool m_IsRepaired = false; // the save is older than the damaged one that it stands in for, and nothing was sent yet
    double m_StartedAt = 0;
};
