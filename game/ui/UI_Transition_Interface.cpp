/*
 * Opens a screen for each menu button, and asks for an advert first in every case. Settings,
 * inventory and mail share LoadMenu(), which leaves an open screen alone. The player's statistics,
 * the achievements and the calendar each take a way of their own, as they differ in sound,
 * arguments or in who opens them.
 */
#include "game/ui/UI_Transition_Interface.h"
#include "game/online/UI_Mail.h"
#include "game/online/UI_Settings.h"
#include "game/player/PlayerPreference.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/progression/UI_AchievementsNew.h"
#include "game/screens/UI_Inventory.h"
#include "game/screens/UI_PlayerStats.h"
#include "game/shop/AdsManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_Transition_Interface);

namespace {
// Until the tutorial is over, no advert is asked for.
void AskForAdvert()
{
    if (PlayerPreference::IsTutorialOver())
        AdsManager::Tell(&AdsManager::ShowInterstitialAd);
}
}

Fields UI_Transition_Interface::Bound()
{
    return { ACTION(LoadSettings), ACTION(LoadMail), ACTION(LoadInventory), ACTION(LoadPlayerStats),
        ACTION(LoadCalendarRewards), ACTION(LoadAchievement) };
}

template <class Screen> void UI_Transition_Interface::LoadMenu()
{
    // Comes before the check, so a press on the button of an open screen still asks for an advert,
    // though it makes no sound and opens nothing.
    AskForAdvert();
    if (UI_Panel::Instance()->IsOpen<Screen>())
        return;
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    UI_Panel::Instance()->Open<Screen>();
}

void UI_Transition_Interface::LoadSettings()
{
    LoadMenu<UI_Settings>();
}

void UI_Transition_Interface::LoadInventory()
{
    LoadMenu<UI_Inventory>();
}

void UI_Transition_Interface::LoadMail()
{
    LoadMenu<UI_Mail>();
}

void UI_Transition_Interface::LoadPlayerStats()
{
    AskForAdvert();
    UI_Panel::Instance()->Open<UI_PlayerStats>();
}

void UI_Transition_Interface::LoadAchievementWithSubTab(int whichTab, int subTab)
{
    AskForAdvert();
    auto panel = UI_Panel::Instance();
    auto tab = AchievementTabEnum(whichTab);
    // Has to be read before Open(), after which the screen would count as open in either case.
    bool wasOpen = panel->IsOpen<UI_AchievementsNew>();
    auto screen = panel->Open<UI_AchievementsNew>(tab, subTab);
    // A new screen gets its tab through Open(); one that was there already is told here.
    if (wasOpen)
        screen->Init(tab, subTab);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
}

void UI_Transition_Interface::LoadCalendarRewards()
{
    AskForAdvert();
    PlayerUIManager::Instance()->OpenCalendarRewards(false);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
}
