#pragma once
#include "engine/platform/Service.h"
#include <filesystem>

// Whole texts under keys such as "users/AB12/uad.txt". Stand-in: a folder for each bucket.
class ObjectStore : public Service {
public:
    ObjectStore(Requests& requests, std::filesystem::path folder);

    Reply<Nothing> Put(const std::string& bucket, const std::string& key, const std::string& text);
    Reply<std::string> Get(const std::string& bucket, const std::string& key);

    struct Page {
        std::vector<std::string> keys;
        std::vector<std::string> folders; // what the keys have in common up to the delimiter
        std::string next; // the marker of the page that follows; empty after the last one
    };
    struct Listing {
        std::string prefix, delimiter, marker; // keys after the marker
        int most = 1000;
    };
    Reply<Page> List(const std::string& bucket, const Listing& listing);

private:
    std::filesystem::path Place(const std::string& bucket, const std::string& key) const;

    std::filesystem::path m_Folder;
};
