#pragma once
#include "engine/platform/FileStore.h"
#include <map>

// For what nobody else may read: tokens of sign-ins. Enciphered on the disk, with a key that only this user's account
// can read. Nothing of it is ever logged.
class ProtectedStore {
public:
    ProtectedStore(FileStore& files, const std::filesystem::path& keyFile);

    std::string Get(const std::string& name) const; // empty where there is none
    void Set(const std::string& name, const std::string& secret); // empty removes it

private:
    FileStore& m_Files;
    const std::string m_Key;
    std::map<std::string, std::string> m_Secrets;
};
