/*
 * Keeps the HQ level last seen and, when the level changes, celebrates the boosts whose unlock
 * level lies in the range just crossed. Loaded player data and a set prestige only refresh the
 * remembered level, so a jump that comes from them celebrates nothing.
 */
#include "game/ui/UI_BoostDisplayController.h"
#include "game/core/GlobalEvents/Facilities.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/economy/BoostDataContainer.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(UI_BoostDisplayController);

void UI_BoostDisplayController::OnAwake()
{
    ListenForLife<&UI_BoostDisplayController::RememberLevel>(GlobalEvents::OnPlayerDataLoaded);
    ListenForLife<&UI_BoostDisplayController::RememberLevel>(GlobalEvents::OnPrestigeDataSet);
    ListenForLife<&UI_BoostDisplayController::HandleHQLevelChanged>(GlobalEvents::OnHQLevelChanged);
}

void UI_BoostDisplayController::RememberLevel()
{
    m_PreviousHQLevel = UserAccountManager::Instance()->GetHQLevel();
}

void UI_BoostDisplayController::HandleHQLevelChanged()
{
    // RememberLevel overwrites the field, so the old level is copied first: the test below needs
    // both ends.
    int before = m_PreviousHQLevel;
    RememberLevel();
    // The old level is left out and the new one included: from 2 to 4, boosts of levels 3 and 4
    // are celebrated, one of 2 is not repeated. When the level falls or stays, the range is empty.
    for (auto& boost : World::The().FindAll<BoostDataContainer>(true))
        if (int level = boost->GetBoostController().m_UnlockHQLevel; before < level && level <= m_PreviousHQLevel)
            Celebrate(*boost);
}

void UI_BoostDisplayController::Celebrate(BoostDataContainer& boost)
{
    auto hud = PlayerUIManager::Instance();
    if (hud->IsBuildMenuOpen())
        hud->m_BottomSlidingPanel->OnClickPanelArrow(); // it covers them
    boost.PlayUnlockEffect();
    GlobalEvents::SendBoostsChanged();
    // Refuse serves here as a plain message. The boost's name is looked up under a key built from
    // its type.
    PlayerUIManager::Refuse("POPUP_ERRORMSG_BOOSTUNLOCKED",
        Global_Localisation::GetText(fmt::format("MENU_{}_NAME", EnumName(boost.GetBoostController().GetBoostType()))));
    SoundMusicManager::Tell(&SoundMusicManager::PlayUISpawnFacility);
}
