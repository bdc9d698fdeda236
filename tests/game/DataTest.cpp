#include "engine/audio/AudioClip.h"
#include "engine/ui/Sprite.h"
#include "game/localisation/LocalizationTextData.h"
#include "tests/GameTest.h"
#include <regex>

namespace {

bool Loads(const std::string& path, const std::string& ending)
{
    if (ending == ".scene")
        return path.starts_with("Scenes/") || Assets::Load<SceneObject>(path); // the game itself is played elsewhere
    if (ending == ".data")
        return bool(Assets::LoadData(path));
    if (ending == ".svg")
        return Assets::Load<Sprite>(path) && !Assets::FindFile(path, { ".png" }).empty(); // drawn by the build
    if (ending == ".ogg")
        return bool(Assets::Load<AudioClip>(path));
    return true; // tables have a test of their own
}

std::vector<std::string> UnknownTexts(const std::filesystem::path& file)
{
    static const std::regex textId("m_TextId: *\"([^\"]*)\"");
    const std::string content = Assets::ReadFile(file);
    const std::string& more = Assets::Load<TextAsset>("Localization/pellonar_text")->m_Text; // read while the game runs
    std::vector<std::string> unknown;
    for (std::sregex_iterator match(content.begin(), content.end(), textId), end; match != end; ++match)
        if (LocalizationTextData::Find(match->str(1)) < 0 && more.find('"' + match->str(1) + '"') == more.npos)
            unknown.push_back(match->str(1));
    return unknown;
}

// A designer's slip is named with its file and line before anybody starts the game.
TEST(DataTest, EveryFileThatDesignersEditCanBeLoaded)
{
    LogWatch log;
    std::map<std::string, int> counts;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Assets::Folder())) {
        std::string ending = entry.path().extension();
        auto path = entry.path().lexically_relative(Assets::Folder()).replace_extension().string();
        if (entry.is_directory() || path == "Style")
            continue;
        EXPECT_TRUE(Loads(path, ending)) << path << ending;
        if (ending == ".scene")
            EXPECT_THAT(UnknownTexts(entry.path()), testing::IsEmpty()) << path;
        ++counts[ending];
    }
    EXPECT_GT(counts[".scene"], 100);
    EXPECT_GT(counts[".data"], 100);
}

}
