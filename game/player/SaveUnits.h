#pragma once
#include "game/player/SaveFileType.h"
#include <functional>
#include <string>

class UserData;

// One of the parts in which progress is saved: how it gets from the device and onto it, and the text that is its copy
// elsewhere.
struct SaveUnit {
    // Puts what was read onto the device, from where the next start takes it.
    using Values = std::function<void()>;

    const char* m_FileName; // of the copy; a season's money has the season's name behind it
    void (*m_Load)(UserData& player); // into the entries that it has
    void (*m_Save)(const UserData& player);
    std::string (*m_Write)(const UserData& player);
    Values (*m_Read)(std::string_view text); // none where the text makes no sense

    static const SaveUnit& Of(SaveFileType unit);
};
