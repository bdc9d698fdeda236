#include "game/ui/UI_LoadingText.h"
#include "engine/ui/Text.h"
#include "game/core/GlobalEvents/Loading.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/localisation/Global_Localisation.h"

COMPONENT(UI_LoadingText);

Fields UI_LoadingText::Bound()
{
    return { FIELD(m_LoadingTextComponent), FIELD(m_FlickerRate) };
}

void UI_LoadingText::OnEnable()
{
    Listen<&UI_LoadingText::UpdateLoadingText>(GlobalEvents::OnRecoveryProcessEvent);
    Listen<&UI_LoadingText::UpdateGenericLoadingText>(GlobalEvents::OnChangeLoadingTextEvent);
}

void UI_LoadingText::OnStart()
{
    m_StartTime = Time::Game();
    m_LoadingTextComponent->SetText(fmt::format("{}...", Global_Localisation::GetText("LOADING_SCREEN_TEXT")));
}

void UI_LoadingText::OnUpdate()
{
    if (m_FlickerRate <= 0)
        return;
    double phase = (Time::Game() - m_StartTime) * m_FlickerRate;
    m_LoadingTextComponent->SetOpacity(float(std::max(0.0, std::sin(phase))));
}

void UI_LoadingText::UpdateLoadingText(int num, int total)
{
    m_LoadingTextComponent->SetText(Global_Localisation::GetText("RECOVERY_INPROGRESS_TEXT", num, total));
}

void UI_LoadingText::UpdateGenericLoadingText(const std::string& text)
{
    m_LoadingTextComponent->SetText(text);
}
