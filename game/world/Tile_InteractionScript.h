#pragma once
#include "engine/ui/Pointer.h"
#include "game/world/TileDataRuntime.h"

// On every tile object: lists it among the active tiles while it is shown. A tap in edit mode brings the selected
// building there.
class Tile_InteractionScript : public Component, public PointerTarget {
public:
    Fields Bound() override { return { FIELD(m_PlayerDistrictTile), FIELD(m_CustomBattle) }; }

    int PointerWants() const override;
    void OnPointerClick(const PointerEvent& event) override;
    void ResetPlayerDistrictTile() { m_PlayerDistrictTile = false; } // it goes back to its pool

    Ref<TileDataRuntime> m_LinkedRuntime;
    bool m_PlayerDistrictTile = false, m_CustomBattle = false;

private:
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;
};
