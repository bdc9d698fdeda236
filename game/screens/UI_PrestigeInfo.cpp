#include "game/screens/UI_PrestigeInfo.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/Prestige.h"
#include "game/economy/PrestigeSequence_Controller.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/ui/UI_Panel.h"

COMPONENT(UI_PrestigeInfo);

Fields UI_PrestigeInfo::Bound()
{
    return { FIELD(m_SparksObtainableTitleText), FIELD(m_SparksObtainableAmountText), FIELD(m_KoinBoostObtainableText),
        FIELD(m_CurrentHqLevelDesc), FIELD(m_CurrentKoinBoostDesc), FIELD(m_PrestigePlaceholder),
        ACTION(OnPrestrigeButtonPressed) };
}

void UI_PrestigeInfo::OnStart()
{
    auto account = UserAccountManager::Instance();
    int sparks = Prestige::CalculatePrestigeCurrencyEarned(), lifetime = account->GetLifetimePrestigeCurrency();
    int forOnePercent = Global_GameSettings::Instance()->m_PrestigeCurrencyKoinBoost;
    int boost = lifetime / forOnePercent;
    m_SparksObtainableTitleText->SetText(
        Global_Localisation::GetText("MENU_PREFIX_OBTAINABLE", Global_Localisation::GetText("GENERAL_SPARKS")));
    m_SparksObtainableAmountText->SetText(sparks);
    m_KoinBoostObtainableText->SetText(fmt::format("+ {}%", (sparks + lifetime) / forOnePercent - boost));
    m_CurrentHqLevelDesc->SetText(account->GetHQLevel());
    m_CurrentKoinBoostDesc->SetText(fmt::format("{}%", boost));
}

void UI_PrestigeInfo::OnPrestrigeButtonPressed()
{
    if (std::exchange(m_PrestigedButtonPressed, true))
        return;
    if (auto menu = UI_BottomSlidingPanel::Instance(); menu && menu->m_IsPanelOpen)
        menu->OnClickPanelArrow();
    Create(m_PrestigePlaceholder)->Initialize(PlayerPreferenceInterface::Instance()->GetNumberOfPrestigeDone() == 0);
    UI_Panel::Instance()->OnCloseBtnClicked();
    GlobalEvents::SendPrestigeEvent();
    GlobalEvents::SendPrestigeCutsceneStart();
}
