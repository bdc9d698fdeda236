#pragma once
#include "game/ui/UI_Button.h"

// The tabs under a shop's title. The chosen one is brighter and a little higher.
class UI_ShopRail : public Component {
public:
    Event<int> Pressed; // a tab, also the chosen one
    void Choose(int tab);

private:
    Fields Bound() override { return { FIELD(m_Tabs), FIELD(m_SelectedTabColor), FIELD(m_NotSelectedTabColor) }; }
    void OnEnable() override;
    void SendPressed(int tab) { Pressed(tab); }

    std::vector<Ref<UI_Button>> m_Tabs;
    Colour m_SelectedTabColor, m_NotSelectedTabColor; // of their labels
};
