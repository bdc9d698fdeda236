#include "game/screens/UI_Inventory.h"
#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/GlobalEvents/Troops.h"
#include "game/core/Global_GameSettings.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/progression/UI_Tutorial.h"
#include "game/screens/UI_Inventory_List.h"
#include "game/troops/TroopDataManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"
#include "game/ui/UI_Popup.h"
#include "game/world/BuildingDataManager.h"

COMPONENT(UI_Inventory);

using Texts = Global_Localisation;

Fields UI_Inventory::Bound()
{
    return { FIELD(m_CategorySelectionBar), FIELD(m_Lists), FIELD(m_TroopCountText), FIELD(m_BuildingCountText),
        FIELD(m_KeepAllButton), FIELD(m_SelectedTextColor), FIELD(m_NormalTextColor), FIELD(m_SelectedCountTextColor),
        FIELD(m_NormalCountTextColor), ACTION(ShowHelp) };
}

void UI_Inventory::OnEnable()
{
    for (Tab tab : { TROOPS, BUILDINGS })
        Listen<&UI_Inventory::OnClickTab>(m_CategorySelectionBar[tab]->Clicked, tab);
    Listen<&UI_Inventory::KeepAllConfirmation>(m_KeepAllButton->Clicked);
    Listen<&UI_Inventory::HandleModifyBuildings>(GlobalEvents::OnModifyBuildings);
    Listen<&UI_Inventory::Refresh>(GlobalEvents::OnTroopDataEvent);
    PlayerUIManager::Instance()->UpdateInventoryNotificationIcon(false);
}

void UI_Inventory::HandleModifyBuildings()
{
    UI_Panel::Instance()->OnCloseBtnClicked();
}

void UI_Inventory::ShowHelp()
{
    UI_Tutorial::Open(UI_Tutorial::INVENTORY);
}

// ---- Tabs

void UI_Inventory::OnClickTab(Tab index)
{
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISelect);
    ShowSelectedTab(index);
}

void UI_Inventory::ShowSelectedTab(Tab index)
{
    constexpr float High = 126, Low = 114;
    m_SelectedTabIndex = index;
    for (Tab tab : { TROOPS, BUILDINGS }) {
        bool isChosen = tab == index;
        m_CategorySelectionBar[tab]->ShowAsTab(
            isChosen, isChosen ? m_SelectedTextColor : m_NormalTextColor, isChosen ? High : Low);
        auto& count = tab == TROOPS ? m_TroopCountText : m_BuildingCountText;
        count->SetColour(isChosen ? m_SelectedCountTextColor : m_NormalCountTextColor);
        m_Lists[tab]->Object().SetActive(isChosen);
    }
    Refresh();
}

void UI_Inventory::Refresh()
{
    const auto& player = UserAccountManager::Instance()->m_UserData;
    m_TroopCountText->SetText(fmt::format("{}/{} {} ({} {})", player.GetNumberOfTroopsPlaced(),
        Global_GameSettings::Instance()->m_MaximumNumberOfTroops, Texts::GetText("MENU_INVENTORY_PANEL_ACTIVE"),
        player.GetNumberOfTroopsOwned(), Texts::GetText("MENU_INVENTORY_PANEL_TOTAL")));
    m_BuildingCountText->SetText(player.GetNumberOfBuildingsOwned());
    m_KeepAllButton->SetAffordable(IsAnyPlaced());
    m_Lists[m_SelectedTabIndex]->Refresh();
}

// ---- Keeping all

std::string_view UI_Inventory::KindsName() const
{
    return Texts::GetText(m_SelectedTabIndex == TROOPS ? "GENERIC_TEXT_TROOPS" : "GENERIC_TEXT_BUILDINGS");
}

bool UI_Inventory::IsAnyPlaced() const
{
    const auto& player = UserAccountManager::Instance()->m_UserData;
    return m_SelectedTabIndex == TROOPS ? player.GetNumberOfTroopsPlaced() : player.GetNumberOfBuildingsPlaced();
}

void UI_Inventory::KeepAllConfirmation()
{
    if (!IsAnyPlaced())
        return PlayerUIManager::Refuse("POPUP_ERRORMSG_NONETOKEEP", KindsName());
    UI_Popup::Ask({ .title = Texts::GetText("POPUP_KEEPALL_TITLE", KindsName()),
        .message = Texts::GetText("POPUP_KEEPALL_DESC", KindsName()),
        .yes = { .action = To<&UI_Inventory::KeepAll>(this) },
        .no = Dialog::No() });
}

void UI_Inventory::KeepAll()
{
    if (m_SelectedTabIndex == TROOPS)
        TroopDataManager::Instance()->KeepAllTroops();
    else
        BuildingDataManager::Instance()->KeepAllBuildings();
    Refresh();
    PlayerUIManager::Refuse("POPUP_ERRORMSG_KEEPALL", KindsName()); // it sounds
}
