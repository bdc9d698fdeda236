#pragma once
#include "engine/assets/Assets.h"
#include <span>

// What is new in one version of the game, in all languages.
struct PatchData {
    using Columns = std::span<const std::string_view>;
    using Keys = std::map<std::string_view, size_t, std::less<>>; // of the columns, by their headers

    std::string device, version;
    std::string image; // path of a picture; may be none
    std::string content_EN, content_JA, content_ZH, content_ZHTW, content_KR,
        content_ID; // a line for each piece of news

    void PopulateData(Columns columns, const Keys& keys);
    const std::string& GetContent() const; // in the player's language
    static std::string ParseContent(std::string_view content);
};

// The designers' table of patch notes.
class PatchNotesItemList : public Asset {
public:
    std::vector<PatchData> m_ItemList;

    const PatchData* Find(std::string_view version) const;

    static std::unique_ptr<PatchNotesItemList> LoadAsset(const std::string& path);
};
