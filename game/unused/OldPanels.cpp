/*
 * Sizes, places and closes older menus and fills in the panel about another player. A menu's End
 * destroys its own object, whereas the league panel hands closing over to the shared UI_Panel.
 */
#include "game/unused/OldPanels.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_TavernMenu);
COMPONENT(UI_EventsMenu);
COMPONENT(UI_PlayerInfo);
COMPONENT(UI_LeagueInfoPanel);
COMPONENT(UI_OtherPlayerInfo);

void UI_OldMenu::FillWindow()
{
    constexpr float Height = 1080;
    // Keeps the screen's proportions: 2400 by 1200 pixels give 1080 / 1200 * 2400 = 2160 by 1080
    // units.
    Rect::Of(Object())->SetSize({ Height / float(Screen::Height()) * float(Screen::Width()), Height });
}

void UI_OldMenu::End(std::string_view message)
{
    Log::Info("{}", message);
    Object().Destroy();
}

void UI_PlayerInfo::Initialise()
{
    Log::Info("Enter Initialise Function of BuildingMenu_Popup");
    Rect::Of(Object())->SetPosition({ 0, 0 });
    Object().SetLocalScale(Vector3(1));
}

void UI_LeagueInfoPanel::Close()
{
    UI_Panel::Instance()->OnCloseBtnClicked();
}

void UI_OtherPlayerInfo::Initialise(
    std::string_view playerName, std::string_view guildName, std::string_view level, bool isGuildDistrict)
{
    m_PlayerName->SetText(playerName);
    m_GuildName->SetText(guildName);
    m_PlayerLevel->SetText(level);
    // Either the level or the icon shows, not both.
    m_PlayerLevel->Object().SetActive(!isGuildDistrict);
    m_Icon->Object().SetActive(isGuildDistrict);
}
