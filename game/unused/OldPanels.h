#pragma once
#include "engine/ui/Image.h"
#include "game/core/Singleton.h"
#include "game/ui/UI_Button.h"

// Menus that fill the window, or lie in its middle, until their own close control ends them.
class UI_OldMenu : public Component {
protected:
    void FillWindow(); // which counts as 1080 units high
    void End(std::string_view message);
};

class UI_TavernMenu : public UI_OldMenu {
public:
    void ExitTavern() { End("[EXIT TAVERN] EXITING TAVERN"); }

private:
    Fields Bound() override { return { ACTION(ExitTavern) }; }
    void OnStart() override { FillWindow(); }
};

class UI_EventsMenu : public UI_OldMenu {
public:
    void ExitEventsMenu() { End("[EXIT EVENTS MENU] EXITTING EVENTSSSSssssssssss"); }

private:
    Fields Bound() override { return { ACTION(ExitEventsMenu) }; }
    void OnStart() override { FillWindow(); }
};

class UI_PlayerInfo : public UI_OldMenu {
public:
    void Initialise();
    void ClosePlayerInfoOptions() { End("[EXIT PLAYER INFO OPTIONS] EXIT OPTIOOONNSSSSSSS......"); }

private:
    Fields Bound() override { return { ACTION(Initialise), ACTION(ClosePlayerInfoOptions) }; }
};

// Its close button closes whichever screen lies on top.
class UI_LeagueInfoPanel : public Singleton<UI_LeagueInfoPanel> {
private:
    Fields Bound() override { return { FIELD(m_CloseButton) }; }
    void OnStart() override { ListenForLife<&UI_LeagueInfoPanel::Close>(m_CloseButton->Clicked); }
    void Close();

    Ref<UI_Button> m_CloseButton;
};

// Another player: his name and guild, with his level or the sign of his guild's district.
class UI_OtherPlayerInfo : public Component {
public:
    void Initialise(
        std::string_view playerName, std::string_view guildName, std::string_view level, bool isGuildDistrict);

private:
    Fields Bound() override { return { FIELD(m_PlayerName), FIELD(m_GuildName), FIELD(m_PlayerLevel), FIELD(m_Icon) }; }

    Ref<UI_TextmeshWithUnderlay> m_PlayerName, m_GuildName, m_PlayerLevel;
    Ref<Image> m_Icon;
};
