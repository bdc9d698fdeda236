#include "engine/platform/FileStore.h"
#include "engine/base/Log.h"
#include <fcntl.h>
#include <fstream>
#include <openssl/sha.h>
#include <sstream>
#include <unistd.h>

namespace {

namespace fs = std::filesystem;

// What stands before the content of a file: tells a whole one from a damaged one.
std::string Seal(const std::string& content)
{
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(content.data()), content.size(), digest);
    std::string seal = fmt::format("zimzim {} ", content.size());
    for (unsigned char byte : digest)
        seal += fmt::format("{:02x}", byte);
    return seal + "\n";
}

std::optional<std::string> ReadWhole(const fs::path& file)
{
    std::ifstream stream(file, std::ios::binary);
    std::stringstream all;
    all << stream.rdbuf();
    std::string text = all.str();
    auto end = text.find('\n');
    if (!stream || end == text.npos)
        return {};
    std::string content = text.substr(end + 1);
    if (text.compare(0, end + 1, Seal(content)) != 0)
        return {};
    return content;
}

void Sync(const fs::path& place, int flags)
{
    if (int file = open(place.c_str(), flags); file >= 0) {
        fsync(file);
        close(file);
    }
}

fs::path With(fs::path place, const char* ending)
{
    return place += ending;
}

}

bool WriteFile(const fs::path& place, std::string_view content, bool onlyForUser)
{
    std::error_code error;
    fs::create_directories(place.parent_path(), error);
    auto beside = With(place, ".new");
    fs::remove(beside, error);
    int file = open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC, onlyForUser ? 0600 : 0644);
    if (file < 0)
        return false;
    bool good = true;
    while (good && !content.empty()) {
        auto written = write(file, content.data(), content.size());
        good = written > 0;
        content.remove_prefix(good ? size_t(written) : 0);
    }
    good = close(file) == 0 && good;
    if (good)
        fs::rename(beside, place, error);
    return good && !error;
}

FileStore::FileStore(Disk& disk, fs::path folder)
    : m_Disk(disk)
    , m_Folder(std::move(folder))
{
}

fs::path FileStore::Place(const std::string& path) const
{
    fs::path relative(path);
    if (relative.empty() || relative.is_absolute()
        || std::find(relative.begin(), relative.end(), "..") != relative.end())
        throw std::invalid_argument("a path that leaves the player's folder");
    return m_Folder / relative;
}

void FileStore::Replace(const std::string& path, std::string content)
{
    m_Disk.Add([this, path, place = Place(path), content = std::move(content)] { Write(place, path, content); });
}

void FileStore::Write(const fs::path& place, const std::string& name, const std::string& content)
{
    std::error_code error;
    auto beside = With(place, ".new"), last = With(place, ".last");
    fs::create_directories(place.parent_path(), error);
    if (!m_Disk.Step("write " + name))
        return;
    std::ofstream(beside, std::ios::binary) << Seal(content) << content << std::flush;
    if (!m_Disk.Step("sync " + name))
        return;
    Sync(beside, O_RDONLY);
    if (!ReadWhole(beside)) {
        Log::Error("[FileStore] {} could not be written; the old one stays", name);
        return;
    }
    // From here on the new one is the newest whole copy, whatever name it still has.
    if (fs::exists(place, error)) {
        if (!m_Disk.Step("keep " + name))
            return;
        fs::rename(place, last, error);
    }
    if (!m_Disk.Step("rename " + name))
        return;
    fs::rename(beside, place, error);
    if (!m_Disk.Step("sync the folder of " + name))
        return;
    Sync(place.parent_path(), O_RDONLY | O_DIRECTORY);
}

Answer<std::string> FileStore::Read(const std::string& path)
{
    m_Disk.Wait();
    auto place = Place(path), damaged = With(place, ".damaged");
    std::error_code error;
    if (fs::exists(place, error)) {
        if (auto content = ReadWhole(place))
            return { Outcome::Found, std::move(*content) };
        Log::Warning("[FileStore] {} is damaged and set aside", path);
        fs::rename(place, damaged, error);
    }
    for (const char* ending : { ".new", ".last" })
        if (auto content = ReadWhole(With(place, ending))) {
            fs::rename(With(place, ending), place, error); // or the next write begins by overwriting the only copy
            return { Outcome::Found, std::move(*content) };
        }
    return { fs::exists(damaged, error) ? Outcome::Failed : Outcome::Absent };
}

void FileStore::Delete(const std::string& path)
{
    m_Disk.Add([this, path, place = Place(path)] {
        std::error_code error;
        for (const char* ending : { ".damaged", ".last", ".new", "" })
            if (m_Disk.Step("delete " + path + ending))
                fs::remove(With(place, ending), error);
        Sync(place.parent_path(), O_RDONLY | O_DIRECTORY);
    });
}
