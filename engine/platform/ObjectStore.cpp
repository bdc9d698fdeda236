#include "engine/platform/ObjectStore.h"
#include "engine/platform/FileStore.h"
#include <fstream>
#include <iterator>
#include <set>

namespace {

// A key becomes one file name, so that none can lead out of its bucket.
std::string FileNameOf(const std::string& key)
{
    std::string name;
    for (unsigned char character : key)
        if (isalnum(character) || character == '_' || character == '-' || (character == '.' && !name.empty()))
            name += char(character);
        else
            name += fmt::format("%{:02X}", character);
    return name;
}

std::string KeyOf(const std::string& fileName)
{
    std::string key;
    for (size_t i = 0; i < fileName.size(); ++i)
        if (fileName[i] == '%' && i + 2 < fileName.size()) {
            key += char(std::stoi(fileName.substr(i + 1, 2), nullptr, 16));
            i += 2;
        } else {
            key += fileName[i];
        }
    return key;
}

}

ObjectStore::ObjectStore(Requests& requests, std::filesystem::path folder)
    : Service(requests)
    , m_Folder(std::move(folder))
{
}

std::filesystem::path ObjectStore::Place(const std::string& bucket, const std::string& key) const
{
    return m_Folder / ("bucket-" + FileNameOf(bucket)) / FileNameOf(key);
}

Reply<Nothing> ObjectStore::Put(const std::string& bucket, const std::string& key, const std::string& text)
{
    if (m_Conduct != Conduct::Answer)
        return Succeed();
    bool good = !key.empty() && WriteFile(Place(bucket, key), text);
    return Respond(Answer<Nothing> { good ? Outcome::Found : Outcome::Failed });
}

Reply<std::string> ObjectStore::Get(const std::string& bucket, const std::string& key)
{
    auto place = Place(bucket, key);
    std::error_code error;
    if (key.empty() || !std::filesystem::exists(place, error))
        return Respond(Answer<std::string> { Outcome::Absent });
    std::ifstream file(place, std::ios::binary);
    if (!file)
        return Respond(Answer<std::string> { Outcome::Failed });
    return Respond(std::string { std::istreambuf_iterator<char>(file), {} });
}

Reply<ObjectStore::Page> ObjectStore::List(const std::string& bucket, const Listing& listing)
{
    std::error_code error;
    std::set<std::string> keys;
    for (const auto& entry : std::filesystem::directory_iterator(m_Folder / ("bucket-" + FileNameOf(bucket)), error))
        if (auto key = KeyOf(entry.path().filename()); key.starts_with(listing.prefix) && key > listing.marker)
            keys.insert(key);
    Page page;
    int count = 0;
    for (const auto& key : keys) {
        auto end = listing.delimiter.empty() ? key.npos : key.find(listing.delimiter, listing.prefix.size());
        std::string folder = end == key.npos ? "" : key.substr(0, end + listing.delimiter.size());
        bool isNew = folder.empty() || page.folders.empty() || page.folders.back() != folder;
        if (isNew && count++ == listing.most)
            break;
        if (folder.empty())
            page.keys.push_back(key);
        else if (isNew)
            page.folders.push_back(folder);
        page.next = key;
    }
    if (keys.empty() || page.next == *keys.rbegin())
        page.next.clear();
    return Respond(page);
}
