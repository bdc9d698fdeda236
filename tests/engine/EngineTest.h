#pragma once
#include "engine/scene/World.h"
#include "tests/LogWatch.h"
#include <filesystem>
#include <fstream>

// A world of its own with a folder for its assets. Any error log that the test did not announce fails it.
class EngineTest : public testing::Test {
protected:
    EngineTest()
    {
        std::filesystem::create_directories(m_Data);
        Assets::SetFolder(m_Data);
    }
    ~EngineTest() override
    {
        m_World = nullptr;
        Assets::SetFolder(m_OldData);
        std::filesystem::remove_all(m_Data);
    }

    void Write(const std::string& path, const std::string& text)
    {
        std::filesystem::create_directories((m_Data / path).parent_path());
        std::ofstream(m_Data / path) << text;
    }
    void Step(double seconds = 1 / 30.0)
    {
        for (double left = seconds; left > 1e-6; left -= 1 / 30.0)
            m_World->Frame(1 / 30.0f);
    }
    std::vector<std::string> TakeErrors() { return m_Log.TakeErrors(); }
    Scene& LoadScene(const std::string& text)
    {
        Write("Scenes/Test.scene", text);
        Assets::Clear();
        m_World->Load("Test");
        m_World->Frame(Time::FixedStep);
        return *m_World->FindScene("Test");
    }

    LogWatch m_Log;
    std::unique_ptr<World> m_World = std::make_unique<World>();
    std::filesystem::path m_OldData = Assets::Folder(); // the game's own

private:
    std::filesystem::path m_Data = std::filesystem::temp_directory_path() / fmt::format("zimzim-engine-{}", getpid());
};
