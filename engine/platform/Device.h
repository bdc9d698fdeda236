#pragma once
#include <filesystem>
#include <functional>
#include <string>

// What the game knows of the machine it runs on.
class Device {
public:
    // The id is made once and kept in the settings' folder: clearing the player's data leaves it.
    explicit Device(const std::filesystem::path& settingsFolder);

    const std::string& Id() const { return m_Id; } // 32 lower-case hexadecimal digits. Never logged
    bool IsOnline() const { return m_IsOnline(); }

    std::string m_Language; // the system's, as "en", "ja", "zh-CN", "zh-TW"
    std::string m_Model;
    std::filesystem::path m_PictureFolder; // the user's own; only screenshots go there

    std::function<bool()> m_IsOnline;
    std::function<void(const std::string& address)> m_OpenLink; // https only; in the user's browser
    std::function<bool(const std::string& folder)> m_OpenFolder; // in his file manager; false where there is none

    static constexpr const char* Version = "1.0.0";
#ifdef NDEBUG
    static constexpr bool IsDebugBuild = false;
#else
    static constexpr bool IsDebugBuild = true;
#endif

private:
    std::string m_Id;
};
