#pragma once
#include "game/core/Singleton.h"
#include <bitset>

// Waits at each start until all that the player's record needs is loaded, then loads the stored player or makes a new
// one. Stands beside UserAccountManager.
class AccountSetup : public Singleton<AccountSetup> {
public:
    // Lets the next start signals set the player up again.
    void Reboot();
    std::string GenerateUniqueUserID() const;

private:
    enum Signal { Connected, Buildings, Troops, Calendars, Achievements, SignalCount };

    void OnEnable() override;
    void OnStart() override { CountLogin(); }
    void Receive(int signal);
    void SceneLoadedAndReady();

    void SetupUserData();
    bool CheckNeedRecovery(); // true once it has deleted a player of another environment
    void CreateNewUser();
    void DeleteAllData();
    void CountLogin();

    std::bitset<SignalCount> m_Received;
    bool m_IsSetUp = false;
};
