#pragma once
#include "engine/platform/Service.h"

class ProtectedStore;

// Who the store of the players' progress takes this device for.
class SignIn : public Service {
public:
    SignIn(Requests& requests, ProtectedStore& secrets);

    Reply<std::string> Anonymously(); // the signed-in id, the same one each time
    const std::string& UserId() const { return m_UserId; } // empty while signed out
    void SignOut() { m_UserId.clear(); }

private:
    ProtectedStore& m_Secrets;
    std::string m_UserId;
};
