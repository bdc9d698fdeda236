#pragma once
#include "engine/platform/Service.h"
#include <map>

struct PushMessage {
    std::string title, body, from, link;
    std::map<std::string, std::string> data;
};

// Messages that the game's makers send to the device. Stand-in: none ever come.
class PushMessages : public Service {
public:
    using Service::Service;

    Reply<Nothing> AskPermission() { return Succeed(); }

    Event<const PushMessage&> Received;
    Event<const std::string&> TokenReceived; // a secret
};
