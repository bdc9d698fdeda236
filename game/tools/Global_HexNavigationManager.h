#pragma once
#include "game/core/Singleton.h"

// For whoever makes a level: writes the island as it stands, and shows its roads alone.
class Global_HexNavigationManager : public Singleton<Global_HexNavigationManager> {
public:
    // As Global_LevelFileManager reads it. Units have lines of their own, which the game skips.
    std::string GetLevelDataAsText() const;
    void WriteLevelFile();
    void ToggleNonPathTiles();

private:
    Fields Bound() override { return { ACTION(WriteLevelFile), ACTION(ToggleNonPathTiles) }; }
    void OnEnable() override;
    void HandleNewIsland() { m_ShowNonPathTiles = true; }

    bool m_ShowNonPathTiles = true;
};
