#pragma once
#include "game/shop/UI_PrestigeShopButton.h"
#include "game/shop/UI_ShopRail.h"

class ScrollView;

// The build menu's spark shop: looks for Zim and for the island.
class UI_Shop : public Component {
public:
    enum Tab { HQ_SKINS, ISLAND_SKINS, NEW_ISLANDS };

    void OnSelectTab(int index);

private:
    Fields Bound() override;
    void OnEnable() override;
    void OnStart() override;
    void ShowTabContent(int selectedTab);

    Ref<UI_ShopRail> m_Rail;
    Ref<ScrollView> m_ScrollView;
    Ref<SceneObject> m_HQSkinsContent, m_IslandSkinsContent, m_NewIslandsContent;
    Ref<UI_PrestigeShopButton> m_PrestigeShopButton; // the template of all cards
    int m_CurrentSelectedIndex = -1;
};
