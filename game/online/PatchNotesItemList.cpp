#include "game/online/PatchNotesItemList.h"
#include "engine/base/Strings.h"
#include "game/player/PlayerPreferenceInterface.h"

static constexpr std::string_view None = "NULL"; // in a cell

void PatchData::PopulateData(Columns columns, const Keys& keys)
{
    auto cell = [&](std::string_view header) {
        auto key = keys.find(header);
        return key == keys.end() || key->second >= columns.size() ? std::string_view() : Trim(columns[key->second]);
    };
    device = cell("device");
    version = cell("version");
    image = cell("image") == None ? "" : cell("image");
    content_EN = ParseContent(cell("content_EN"));
    content_JA = ParseContent(cell("content_JA"));
    content_ZH = ParseContent(cell("content_ZH"));
    content_ZHTW = ParseContent(cell("content_ZHTW"));
    content_KR = ParseContent(cell("content_KR"));
    content_ID = ParseContent(cell("content_ID"));
}

std::string PatchData::ParseContent(std::string_view content)
{
    std::string text(content);
    for (size_t at = 0; (at = text.find("\\n", at)) != text.npos; ++at)
        text.replace(at, 2, "\n");
    return text;
}

const std::string& PatchData::GetContent() const
{
    const std::string& own = InLanguage(PlayerPreferenceInterface::Instance()->GetLanguagePref(), content_EN,
        content_JA, content_ZH, content_ZHTW, content_KR, content_ID);
    return own.empty() || own == None ? content_EN : own;
}

const PatchData* PatchNotesItemList::Find(std::string_view version) const
{
    auto found = std::ranges::find(m_ItemList, version, &PatchData::version);
    return found == m_ItemList.end() ? nullptr : &*found;
}

std::unique_ptr<PatchNotesItemList> PatchNotesItemList::LoadAsset(const std::string& path)
{
    auto table = Assets::Load<TextAsset>(path);
    if (!table)
        return nullptr;
    auto list = std::make_unique<PatchNotesItemList>();
    PatchData::Keys keys;
    for (auto line : Split(table->m_Text, "\n")) {
        auto columns = SplitAll(line, "\t");
        if (keys.empty())
            for (size_t i = 0; i < columns.size(); ++i)
                keys.emplace(Trim(columns[i]), i);
        else
            list->m_ItemList.emplace_back().PopulateData(columns, keys);
    }
    return list;
}
