#include "engine/Program.h"
#include "engine/assets/Assets.h"
#include <filesystem>
#include <gtest/gtest.h>

namespace {

namespace fs = std::filesystem;

// Starts the program where no window can open: by then the game has begun, and written what it writes at each start.
// Answers whether it did so in this folder, and in none of the others.
bool PlaysOnlyIn(const fs::path& played, const std::vector<fs::path>& folders, std::vector<std::string> arguments)
{
    setenv("SDL_VIDEODRIVER", "none", 1);
    std::vector<char*> texts { const_cast<char*>("zimzim") };
    for (std::string& argument : arguments)
        texts.push_back(argument.data());
    RunProgram(int(texts.size()), texts.data(), {});
    return std::ranges::all_of(folders, [&](auto& folder) { return fs::exists(folder) == (folder == played); });
}

TEST(ProgramDeathTest, WhoeverNamesASceneKeepsTheProgressThatHeHasMadeAsAPlayer)
{
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // each start in a process of its own
    const fs::path build = Assets::Folder().parent_path() / "build", folder = build / "program-test",
                   ofPlayer = folder / "home/zimzim", given = folder / "given", ofScene = build / "scenes/NoScene";
    setenv("XDG_DATA_HOME", (folder / "home").c_str(), 1);
    setenv("XDG_CONFIG_HOME", (folder / "home").c_str(), 1);
    const std::pair<fs::path, std::vector<std::string>> cases[] = {
        { ofScene, { "--scene", "NoScene" } },
        { given, { "--scene", "NoScene", "--data", given } },
        { given, { "--data", given } },
        { ofPlayer, {} },
    };
    for (const auto& [played, arguments] : cases) {
        EXPECT_EXIT(_exit(PlaysOnlyIn(played, { ofPlayer, given, ofScene }, arguments)), testing::ExitedWithCode(1),
            "No window");
        fs::remove_all(folder);
        fs::remove_all(ofScene);
    }
    unsetenv("XDG_DATA_HOME");
    unsetenv("XDG_CONFIG_HOME");
}

}
