#pragma once
#include "game/ui/UI_Button.h"

class ZimzimNumber;

// A row of the build menu for something that is bought one at a time. A press on the row shows its card.
class UI_ItemRow : public Component {
protected:
    struct Item {
        const std::string& name; // technical
        Ref<Sprite> icon;
        int owned, placed;
        std::string_view buy; // over the price
        const ZimzimNumber& price;
        std::string locked = {}; // what has to be done first; empty: it can be bought
        std::string_view goal = {}; // the same in short, in place of the price
    };

    Fields Bound() override;
    void OnEnable() override;
    void Show(const Item& item);

    virtual void ShowInfo() = 0;
    virtual void Buy() = 0;

private:
    Ref<Text> m_NameText, m_CountsText, m_StateText;
    Ref<UI_Button> m_BuyButton, m_RowButton;
    Ref<Image> m_Icon, m_Plate, m_Tile;
    Ref<SceneObject> m_Lock;
    Ref<Sprite> m_OpenPlate, m_LockedPlate, m_LockedTile;
    Colour m_TextColour;
};
