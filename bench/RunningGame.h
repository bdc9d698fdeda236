#pragma once
#include "engine/Engine.h"

// The whole game in its main scene, without a window until it is shown in one. A raid comes after half a minute.
class RunningGame {
public:
    RunningGame();
    ~RunningGame();
    void Frame(); // with its picture, once it is shown
    // Every frame is drawn from now on, in a window that nobody sees.
    bool Show(int width, int height);

    static void PlaceTroops(int count); // of many kinds
    // To the player's record, each of another kind and on a tile of its own: the island shows them when it is populated
    // again.
    static void AddBuildings(size_t count);
    // All that one has who has played on for months: HQ 390, every facility at 200, 50 troops and 50 buildings.
    void Grow();

private:
    bool m_IsShown = false;
    std::filesystem::path m_Folder = std::filesystem::temp_directory_path() / "zimzim-bench";
    Engine m_Engine { { .folders = { .data = m_Folder / "data", .settings = m_Folder / "settings" } } };
};

double ProcessorTime(); // of all cores, in seconds
