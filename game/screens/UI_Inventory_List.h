#pragma once
#include "game/ui/RowList.h"

class UI_Inventory_DescriptionScript;

// One tab of the bag: the kinds of troops or of buildings that the player owns, several in a row, and below the chosen
// one its card.
class UI_Inventory_List : public Component {
public:
    void Refresh(); // the counts
    void Choose(const std::string& name);

private:
    Fields Bound() override;
    void OnEnable() override;
    void FillRow(SceneObject& row, int index);

    bool m_IsTroops = true;
    Ref<RowList> m_List;
    Ref<UI_Inventory_DescriptionScript> m_Card;
    Ref<SceneObject> m_Empty; // said where there is nothing to show
    int m_ItemsInRow = 5;

    std::vector<std::string> m_Kinds; // technical names; empty until it was shown
    std::string m_Chosen;
};
