/*
 * Shows two rates of KoinsGenerationManager as shortened numbers. Each has its own event, which
 * only says that something changed: the handler reads the current rate itself.
 */
#include "game/ui/UI_FinalKoinGeneratedDisplay.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/economy/KoinsGenerationManager.h"

COMPONENT(UI_FinalKoinGeneratedDisplay);

void UI_FinalKoinGeneratedDisplay::OnStart()
{
    ListenForLife<&UI_FinalKoinGeneratedDisplay::UpdateAKGText>(GlobalEvents::OnAKGChanged);
    ListenForLife<&UI_FinalKoinGeneratedDisplay::UpdatePKGText>(GlobalEvents::OnPKGChanged);
    // Events sent before this point were missed, so both texts are filled once.
    UpdateAKGText();
    UpdatePKGText();
}

void UI_FinalKoinGeneratedDisplay::UpdateAKGText()
{
    m_AKGText->SetText(KoinsGenerationManager::Instance()->GetFinalActiveRate().GetBigNumberFormat());
}

void UI_FinalKoinGeneratedDisplay::UpdatePKGText()
{
    m_PKGText->SetText(KoinsGenerationManager::Instance()->GetFinalPassiveRate().GetBigNumberFormat());
}
