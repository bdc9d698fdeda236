#include "game/ui/UI_Transition_Interface.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreference.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/shop/AdsManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_Transition_Interface);

namespace {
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

void UI_Transition_Interface::LoadInventory()
{
    if (LoadMenu(PanelEnum::UI_Inventory))
        UI_Panel::Instance()->PushPopupToTop();
}

void UI_Transition_Interface::LoadCalendarRewards()
{
    AskForAdvert();
    PlayerUIManager::Instance()->OpenCalendarRewards(false);
    SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
}

bool UI_Transition_Interface::LoadMenu(PanelEnum which)
{
    AskForAdvert();
    if (auto open = m_Open[which]; open && !open->IsDestroyed())
        return false;
    if (!OpenOnce(which)) {
        PlayerUIManager::Instance()->AddErrorMessage(Global_Localisation::GetText("MENU_BUILD_LABEL_COMINGSOON"), true);
        return false;
    }
    if (which != PanelEnum::UI_PlayerStats)
        SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    return true;
}

Ref<SceneObject> UI_Transition_Interface::OpenOnce(PanelEnum which)
{
    auto& screen = m_Open[which];
    if (screen && !screen->IsDestroyed())
        return screen;
    screen = UI_Panel::Instance()->OpenScreen(which);
    if (screen)
        for (const auto& component : screen->Components())
            if (component->CallAction("Initialise") || component->CallAction("Init"))
                break;
    return screen;
}
