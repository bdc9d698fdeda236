#pragma once
#include "engine/platform/PushMessages.h"
#include "game/core/Singleton.h"

// Listens to messages from the game's makers, and writes them to the log.
class Quillfen_OstwainManager : public Singleton<Quillfen_OstwainManager> {
public:
    void RegisterListener();

private:
    Routine AskPermission();
    void OnMessageReceived(const PushMessage& message);
    void OnTokenReceived(); // a secret: neither kept nor logged
};
