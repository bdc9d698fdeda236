#include "engine/platform/Device.h"
#include "engine/base/Strings.h"
#include "engine/platform/Cipher.h"
#include "engine/platform/FileStore.h"
#include <fstream>
#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>

namespace {

std::string FromEnvironment(const char* name)
{
    const char* value = getenv(name);
    return value ? value : "";
}

// "zh_HK.UTF-8" is "zh-TW": what counts is the script.
std::string SystemLanguage()
{
    std::string locale;
    for (const char* name : { "LC_ALL", "LC_MESSAGES", "LANG" })
        if (locale.empty())
            locale = FromEnvironment(name);
    std::string language = locale.substr(0, locale.find_first_of("_.@"));
    if (language.size() != 2)
        return "en";
    if (language != "zh")
        return language;
    std::string region = locale.substr(0, locale.find('.')).substr(std::min<size_t>(locale.size(), 3));
    bool traditional = region.starts_with("TW") || region.starts_with("HK") || region.starts_with("MO");
    return traditional ? "zh-TW" : region.empty() ? "zh" : "zh-CN";
}

bool IsHex(char character)
{
    return (character >= '0' && character <= '9') || (character >= 'a' && character <= 'f');
}

std::string KeptId(const std::filesystem::path& file)
{
    std::string id;
    std::ifstream(file) >> id;
    if (id.size() == 32 && std::all_of(id.begin(), id.end(), IsHex))
        return id;
    id = ToHex(RandomBytes(16));
    WriteFile(file, id);
    return id;
}

std::filesystem::path UserPictures()
{
    std::string home = FromEnvironment("HOME"), settings = FromEnvironment("XDG_CONFIG_HOME");
    std::ifstream folders((settings.empty() ? home + "/.config" : settings) + "/user-dirs.dirs");
    const std::string key = "XDG_PICTURES_DIR=\"", homeMark = "$HOME";
    for (std::string line; std::getline(folders, line);)
        if (line.starts_with(key)) {
            std::string folder = line.substr(key.size(), line.rfind('"') - key.size());
            return folder.starts_with(homeMark) ? home + folder.substr(homeMark.size()) : folder;
        }
    return home + "/Pictures";
}

bool HasNetwork()
{
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0)
        return false;
    bool found = false;
    for (auto* one = all; one && !found; one = one->ifa_next) {
        constexpr unsigned Ready = IFF_UP | IFF_RUNNING;
        found = one->ifa_addr && (one->ifa_flags & Ready) == Ready && !(one->ifa_flags & IFF_LOOPBACK)
            && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
    }
    freeifaddrs(all);
    return found;
}

// With whatever the desktop opens such things with.
bool Open(std::string what)
{
    std::string program = "xdg-open";
    char* arguments[] = { program.data(), what.data(), nullptr };
    pid_t process;
    if (posix_spawnp(&process, "xdg-open", nullptr, nullptr, arguments, environ) != 0)
        return false;
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
}

void OpenInBrowser(const std::string& address)
{
    if (!address.starts_with("https://"))
        return Log::Warning("[Device] Only https links are opened");
    Open(address);
}

}

Device::Device(const std::filesystem::path& settingsFolder)
    : m_Language(SystemLanguage())
    , m_PictureFolder(UserPictures())
    , m_IsOnline(&HasNetwork)
    , m_OpenLink(&OpenInBrowser)
    , m_OpenFolder(&Open)
    , m_Id(KeptId(settingsFolder / "device"))
{
    utsname system;
    if (uname(&system) == 0)
        m_Model = fmt::format("{} {}", system.sysname, system.machine);
}
