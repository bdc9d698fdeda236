#pragma once
#include "engine/platform/Service.h"

class ProtectedStore;

// Who the store of the players' progress takes this device for.
class SignIn : public Service {
public:
    SignIn(Requests& requests, ProtectedStore& secrets);

    Reply<std::string> Anonymously(); // the signed-in id, the same one each time

private:
    ProtectedStore& m_Secrets;
};
