#pragma once
#include "game/core/Singleton.h"

// Tries the cipher out when it starts: here and back, and on the server that the setting "test-server" names. The log
// tells how that went.
class Encryption : public Singleton<Encryption> {
    void Initialise() override { HasInstance() ? Object().Destroy() : Object().SurviveScenes(); }
    void OnStart() override;
    Routine AskServer(std::map<std::string, std::string> form);
};
