#pragma once
#include "engine/platform/Reply.h"
#include "engine/platform/ServerLogin.h"
#include "game/core/Singleton.h"
#include "game/player/UserData.h"

class ObjectStore;

// Links the island to a login of the player's own. From then on its copies lie on that server, and he can go on with it
// on every machine on which he logs in.
class SocialNetworkManager : public Singleton<SocialNetworkManager> {
public:
    void Login(); // the player says where on a sheet
    void CancelLogin(); // nothing has changed
    void Logout(); // copies go beside the save again

    // What came of asking it, until it has answered once since the start. One that is silent for a month is left.
    void HearServer(Outcome outcome);

    static ServerLogin GetLogin(); // none while he is logged out
    static bool IsLoggedIn() { return bool(GetLogin()); }

    void ShareToFacebook();

private:
    enum class Ending { Linked, HasOtherLogin, HasOtherIsland, OldServerSilent, Failed };
    struct Linking {
        Ending ending = Ending::Linked;
        UserData otherIsland {}; // that the login has already
    };

    Routine LogIn();
    Routine Enter(ServerLogin login);
    void LeaveOldServer(const ServerLogin& newLogin);
    RoutineOf<Linking> Link(ServerLogin login);
    RoutineOf<Ending> CheckFormerLogin(std::shared_ptr<ObjectStore> store, std::string id);
    RoutineOf<Linking> TakeLogin(std::shared_ptr<ObjectStore> store, std::string id);
    RoutineOf<Linking> LookForOtherIsland(std::shared_ptr<ObjectStore> store, std::string userId);
    RoutineOf<bool> SendIsland(std::shared_ptr<ObjectStore> store, std::string userId);
    void LoginSuccessful(const ServerLogin& login);
    void MoveCopies(const ServerLogin& login);
    Routine LeaveLostServer();

    RunningRoutine m_LoggingIn, m_Leaving;
};
