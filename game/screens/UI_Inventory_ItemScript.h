#pragma once
#include "game/ui/UI_Button.h"

// A kind of troop or building in the bag: how many stand on the island, of how many.
class UI_Inventory_ItemScript : public Component {
public:
    void Show(const std::string& name, bool isTroop, bool isChosen);

private:
    Fields Bound() override
    {
        return { FIELD(m_ItemIcon), FIELD(m_Tile), FIELD(m_CountText), FIELD(m_Chosen), FIELD(m_TextColour),
            FIELD(m_StoredColour) };
    }
    void OnEnable() override;
    void OnClickInventoryButton();

    Ref<Image> m_ItemIcon, m_Tile;
    Ref<Text> m_CountText;
    Ref<SceneObject> m_Chosen;
    Colour m_TextColour, m_StoredColour; // where all of them lie in the bag

    std::string m_ItemName; // technical
};
