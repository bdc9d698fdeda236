#pragma once
#include "game/ui/UI_Button.h"

// The card of a kind in the bag. It puts one on the island, or takes one off it: a troop at once, a building by way of
// edit mode.
class UI_Inventory_DescriptionScript : public Component {
public:
    void MapItemInfo(const std::string& techName, bool isTroop, int column); // of its item, to which the card points
    void ResetUIState(); // counts anew what is owned

private:
    Fields Bound() override;
    void OnEnable() override;
    void PlaceItem();
    void KeepItem();

    Ref<Text> m_ItemName, m_Description, m_TotalCountText, m_ActiveCountText, m_StoredCountText;
    Ref<Image> m_ItemImage, m_Tile, m_RaceIcon;
    Ref<UI_Button> m_PlaceBuildingButton, m_KeepBuildingButton;
    Ref<Rect> m_Pointer;
    float m_ItemPitch = 208;

    std::string m_TechName;
    bool m_IsTroop = false;
};
