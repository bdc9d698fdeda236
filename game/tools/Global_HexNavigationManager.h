#pragma once
#include "game/core/Singleton.h"

// For whoever makes a level: writes the island as it stands, and shows its roads alone.
class Global_HexNavigationManager : public Singleton<Global_HexNavigationManager> {
public:
    // As Global_LevelFileManager reads it. Units have lines of their own, which the game skips.
    std::string GetLevelDataAsText() const;
    void WriteLevelFile();
    void ToggleNonPathTiles();
    void ResetNonPathTiles() { ShowNonPathTiles(true); } // the next toggle doesn't know of it
    // Nothing is missing there: whoever walks asks the tiles themselves for his way.
    void AddNavComponentsToBuildings() {}
    void LinkPaths() {}

private:
    Fields Bound() override
    {
        return { ACTION(WriteLevelFile), ACTION(ToggleNonPathTiles), ACTION(ResetNonPathTiles),
            ACTION(AddNavComponentsToBuildings), ACTION(LinkPaths) };
    }
    void ShowNonPathTiles(bool show);
    void OnEnable() override;
    void HandleNewIsland() { m_ShowNonPathTiles = true; }

    bool m_ShowNonPathTiles = true;
};
