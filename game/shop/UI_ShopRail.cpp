#include "game/shop/UI_ShopRail.h"

COMPONENT(UI_ShopRail);

void UI_ShopRail::OnEnable()
{
    for (int tab = 0; tab < int(m_Tabs.size()); ++tab)
        Listen<&UI_ShopRail::SendPressed>(m_Tabs[size_t(tab)]->Clicked, tab);
}

void UI_ShopRail::Choose(int tab)
{
    constexpr float High = 100, Low = 90;
    for (int i = 0; i < int(m_Tabs.size()); ++i) {
        bool isChosen = i == tab;
        m_Tabs[size_t(i)]->ShowAsTab(
            isChosen, isChosen ? m_SelectedTabColor : m_NotSelectedTabColor, isChosen ? High : Low);
    }
}
