#pragma once
#include "engine/Engine.h"
#include "engine/ui/Text.h"
#include "game/player/PlayerPreference.h"
#include "tests/LogWatch.h"
#include <filesystem>

// Plays the whole game without a window, on a clock that the test moves. Every test has a new player, in the main
// scene, at noon of 5/21/2019 in UTC. What is written lies in a folder of its own, so that the game can be ended and
// started again.
class GameTest : public testing::Test {
protected:
    GameTest();
    ~GameTest() override;
    void SetUp() override { StartGame(); }

    // ---- Time
    void Frame(double seconds = 1 / 30.0) { m_Engine->Frame(float(seconds)); } // a single one
    void Step(double seconds = 1 / 30.0); // in frames of that length
    void Wait(double seconds); // with the disk's answers
    void SetClock(const std::string& localTime, const char* zone = "UTC"); // "05/21/2019 23:59:50"

    // ---- The player's hands. Paths begin anywhere: "UI_Popup/Buttons/Confirm".
    void Tap(std::string_view path); // and three frames, after which it has been heard
    void Tap(Vector2 position); // in pixels from the lower left
    void DoubleClick(std::string_view path, double pause = 0.2);
    void Drag(Vector2 from, Vector2 to);
    void PressBackKey();
    void OpenPrestige(); // at a level at which it can be done
    void SetWindow(int width, int height);
    void Leave(); // minimises
    void Return(double secondsLater = 0);

    // ---- What he sees
    Ref<SceneObject> Find(std::string_view path) const; // the first shown one, else a hidden one, else none
    template <class T> Ref<T> Find(std::string_view path) const
    {
        auto object = Find(path);
        return object ? object->template Get<T>() : nullptr;
    }
    bool IsShown(std::string_view path) const;
    std::string TextOf(std::string_view path) const; // of it or of the first text below it
    std::string OpenScreens() const; // "UI_Settings UI_Languages"
    void Picture(const std::string& file); // to look at while writing a test

    // ---- The program
    void StartGame(); // up to the main scene, with the policy accepted
    void StartProgram(); // no frame has run yet
    void Quit(); // properly
    void Kill(); // nothing more reaches the disk
    void WaitForDisk(); // until all that has changed lies there

    bool m_HasTodaysGift = true; // else the calendar opens when the game starts

    std::string m_FirstScene = EngineOptions().firstScene;
    bool m_HasReadPatchNotes = true;
    int m_FirstTutorialStage = PlayerPreference::LastStage; // of a new player
    LogWatch m_Log;
    std::filesystem::path m_Folder;
    std::unique_ptr<Engine> m_Engine;
    std::shared_ptr<Window> m_Window; // once a picture was taken
};
