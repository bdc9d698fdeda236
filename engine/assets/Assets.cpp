#include "engine/assets/Assets.h"
#include "engine/assets/FileCache.h"
#include "engine/assets/Style.h"
#include "engine/assets/TemplateBuilder.h"
#include "engine/base/Log.h"
#include <fstream>
#include <map>
#include <sstream>

namespace {

struct Loaded {
    std::map<std::pair<std::type_index, std::string>, std::unique_ptr<Asset>, std::less<>> assets;
    std::map<std::string, std::unique_ptr<SceneObject>, std::less<>> templates;
    std::map<std::string, std::unique_ptr<ParsedFile>, std::less<>> scenes, data;
};
Loaded s_Loaded;

std::filesystem::path ProgramFolder()
{
    std::error_code error;
    return std::filesystem::read_symlink("/proc/self/exe", error).parent_path();
}

// data/ lies beside the program or beside a folder above it (build/release/zimzim).
std::filesystem::path FindData()
{
    std::error_code error;
    for (auto above = ProgramFolder(); above.has_relative_path(); above = above.parent_path()) {
        if (std::filesystem::is_directory(above / "data", error))
            return above / "data";
    }
    return "data";
}
std::filesystem::path s_Folder = FindData();
const std::filesystem::path s_BuiltFolder = ProgramFolder() / "built"; // what the build makes of files in data/

std::vector<Assets::Family>& Families()
{
    static std::vector<Assets::Family> families;
    return families;
}

std::map<std::string_view, Ref<DataAsset> (*)(std::string_view)>& DataTypes()
{
    static std::map<std::string_view, Ref<DataAsset> (*)(std::string_view)> types;
    return types;
}

const ParsedFile* ReadOnce(auto& files, const std::string& path, std::string_view ending, auto parse)
{
    auto found = files.find(path);
    if (found == files.end()) {
        auto file = Assets::FindFile(path, { ending });
        auto parsed = file.empty() ? nullptr : parse(path + std::string(ending), Assets::ReadFile(file));
        found = files.emplace(path, std::move(parsed)).first;
        if (found->second)
            Style::Resolve(*found->second);
    }
    return found->second.get();
}

}

const ParsedFile* FileCache::Scene(const std::string& path)
{
    return ReadOnce(s_Loaded.scenes, path, ".scene", ParsedFile::ParseScene);
}
const ParsedFile* FileCache::Data(const std::string& path)
{
    return ReadOnce(s_Loaded.data, path, ".data", ParsedFile::ParseData);
}

const std::filesystem::path& Assets::Folder()
{
    return s_Folder;
}
void Assets::SetFolder(std::filesystem::path folder)
{
    Clear();
    s_Folder = std::move(folder);
}
void Assets::Clear()
{
    s_Loaded = {};
}

std::filesystem::path Assets::FindFile(std::string_view path, std::initializer_list<std::string_view> endings)
{
    // Names may come from saved data: nothing outside data/ is ever opened.
    for (auto& part : std::filesystem::path(path))
        if (part == ".." || part.is_absolute())
            return {};
    for (const auto& folder : { s_Folder, s_BuiltFolder })
        for (auto ending : endings) {
            auto file = folder / path;
            file += ending;
            std::error_code error;
            if (std::filesystem::is_regular_file(file, error))
                return file;
        }
    return {};
}

std::string Assets::ReadFile(const std::filesystem::path& file)
{
    std::ifstream in(file, std::ios::binary);
    std::ostringstream text;
    text << in.rdbuf();
    return std::move(text).str();
}

void Assets::AddFamily(Family family)
{
    Families().push_back(family);
}

Ref<SceneObject> Assets::LoadTemplate(std::string_view path)
{
    auto found = s_Loaded.templates.find(path);
    if (found == s_Loaded.templates.end()) {
        found = s_Loaded.templates.emplace(path, nullptr).first;
        auto& made = found->second; // known from now on: two may refer to each other
        TemplateBuilder::Build(std::string(path), made);
        if (!made && !FileCache::Scene(std::string(path)))
            for (auto family : Families())
                if (!made)
                    made = family(path);
    }
    return found->second.get();
}

Asset* Assets::FindLoaded(std::type_index type, std::string_view path, bool& known)
{
    auto found = s_Loaded.assets.find(std::pair<std::type_index, std::string>(type, path));
    known = found != s_Loaded.assets.end();
    return known ? found->second.get() : nullptr;
}

Asset* Assets::Keep(std::type_index type, std::string_view path, std::unique_ptr<Asset> asset)
{
    if (asset)
        asset->m_Path = path;
    return (s_Loaded.assets[{ type, std::string(path) }] = std::move(asset)).get();
}

bool Assets::RegisterData(std::string_view type, Ref<DataAsset> (*load)(std::string_view path))
{
    return DataTypes().emplace(type, load).second;
}

Ref<DataAsset> Assets::LoadData(std::string_view path)
{
    const ParsedFile* file = FileCache::Data(std::string(path));
    if (!file || !file->good)
        return nullptr;
    auto type = DataTypes().find(file->record.text);
    if (type != DataTypes().end())
        return type->second(path);
    Log::Error("{}:{}: no data asset {}", file->path, file->record.line, file->record.text);
    return nullptr;
}

bool Assets::ReadData(DataAsset& asset, std::string_view type, const std::string& path)
{
    const ParsedFile* file = FileCache::Data(path);
    if (!file || !file->good || file->record.text != type)
        return false;
    Reading reading { .m_File = file->path };
    FieldTable table(asset.Bound(), &asset);
    for (const auto& [name, value] : file->record.members)
        table.Read(&asset, name, value, reading);
    if (auto* missing = table.FirstMissing(&asset))
        reading.Fail(file->record, fmt::format("{} is missing", missing->name));
    s_Loaded.data[path]->record.members = {}; // nobody reads them again, and all models together are large
    if (reading.m_Good)
        asset.OnLoaded();
    return reading.m_Good;
}

std::unique_ptr<TextAsset> TextAsset::LoadAsset(const std::string& path)
{
    auto file = Assets::FindFile(path, { ".txt", ".csv", ".tsv", ".json" });
    if (file.empty())
        return nullptr;
    auto asset = std::make_unique<TextAsset>();
    asset->m_Text = Assets::ReadFile(file);
    return asset;
}
