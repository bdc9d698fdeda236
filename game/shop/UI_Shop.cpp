#include "game/shop/UI_Shop.h"
#include "engine/ui/ScrollView.h"
#include "game/core/Global_GameSettings.h"
#include "game/presentation/SoundMusicManager.h"

COMPONENT(UI_Shop);

Fields UI_Shop::Bound()
{
    return { FIELD(m_Rail), FIELD(m_ScrollView), FIELD(m_HQSkinsContent), FIELD(m_IslandSkinsContent),
        FIELD(m_NewIslandsContent), FIELD(m_PrestigeShopButton) };
}

void UI_Shop::OnEnable()
{
    Listen<&UI_Shop::OnSelectTab>(m_Rail->Pressed);
}

void UI_Shop::OnStart()
{
    auto settings = Global_GameSettings::Instance();
    for (size_t i = 0; i < settings->m_IslandHeadSkins.size(); ++i)
        Create(m_PrestigeShopButton, m_HQSkinsContent)->Init(IslandHeadSkinEnum(i));
    for (size_t i = 0; i < settings->m_IslandSkins.size(); ++i)
        Create(m_PrestigeShopButton, m_IslandSkinsContent)->Init(IslandSkinEnum(i));
    ShowTabContent(ISLAND_SKINS);
}

void UI_Shop::OnSelectTab(int index)
{
    if (index == m_CurrentSelectedIndex)
        return;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    ShowTabContent(index);
}

void UI_Shop::ShowTabContent(int selectedTab)
{
    m_CurrentSelectedIndex = selectedTab;
    m_Rail->Choose(selectedTab);
    m_HQSkinsContent->SetActive(selectedTab == HQ_SKINS);
    m_IslandSkinsContent->SetActive(selectedTab == ISLAND_SKINS);
    m_NewIslandsContent->SetActive(selectedTab == NEW_ISLANDS);
    m_ScrollView->SetVerticalPosition(1);
}
