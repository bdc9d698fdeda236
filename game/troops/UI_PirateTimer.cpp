#include "game/troops/UI_PirateTimer.h"
#include "engine/ui/Screen.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/core/GlobalEvents/Screens.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/troops/RareEventManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_ProgressBar.h"

COMPONENT(UI_PirateTimer);

void UI_PirateTimer::OnStart()
{
    ListenForLife<&UI_PirateTimer::CheckForReposition>(GlobalEvents::OnBottomPanelOpen);
    ListenForLife<&UI_PirateTimer::CheckForReposition>(GlobalEvents::OnBottomPanelClosed);
    ListenForLife<&UI_PirateTimer::CheckForReposition>(Screen::Resized);
    ListenForLife<&UI_PirateTimer::HandleCameraModeChange>(GlobalEvents::OnCameraModeChanged);
    m_OwnColour = m_TimerTexts.front()->GetColour();
    TurnOffUI();
}

void UI_PirateTimer::TurnOnUI()
{
    PutOutVignette();
    CheckForReposition();
    m_TimerParentGO->SetActive(ZimzimCameraManager::Instance()->GetCameraMode() == CameraMode::STATIC);
}

void UI_PirateTimer::TurnOffUI()
{
    PutOutVignette();
    m_TimerParentGO->SetActive(false);
}

void UI_PirateTimer::CheckForReposition()
{
    bool isBesideHUD = Screen::IsWide(); // over the island, where no boosts stand below it
    bool isCovered = PlayerUIManager::Instance()->IsBuildMenuOpen() && !isBesideHUD;
    float height = isBesideHUD ? 0 : UI_ProgressBar::Instance()->GetRelevantOffset();
    m_TimerTransform->SetLocalPosition({ m_TimerTransform->LocalPosition().x, height, 0 });
    m_TimerTransform->SetActive(!isCovered);
    m_InShort->SetActive(isCovered);
}

void UI_PirateTimer::HandleCameraModeChange()
{
    if (RareEventManager::Instance()->GetRareEventState() == RareEventState::RARE_EVENT_STARTED)
        TurnOnUI();
}

void UI_PirateTimer::UpdateProgress(float progressRatio, float timeLeft)
{
    m_TimerBar->GetRect().FillPart(progressRatio);
    constexpr float LastSeconds = 10;
    bool isPressing = timeLeft < LastSeconds;
    m_TimerBar->SetOverrideSprite(isPressing ? m_LastFill : nullptr);
    for (auto& text : m_TimerTexts)
        text->SetColour(isPressing ? m_LastColour : m_OwnColour);
    if (isPressing && m_TimerParentGO->IsActiveSelf()) // not on the player's pictures
        Pulse();
    int seconds = std::max(0, int(std::ceil(timeLeft)));
    if (std::exchange(m_CachedSeconds, seconds) != seconds)
        for (auto& text : m_TimerTexts)
            text->SetText(seconds);
}

// ---- The last seconds

void UI_PirateTimer::Pulse()
{
    m_InterpolationValue += (m_FadingOut ? -m_PulseRate : m_PulseRate) * Time::Delta();
    if (m_InterpolationValue <= 0 || m_InterpolationValue >= 1)
        m_FadingOut = m_InterpolationValue >= 1;
    m_Vignette->SetOpacity(Math::Clamp01(m_InterpolationValue));
}

void UI_PirateTimer::PutOutVignette()
{
    m_InterpolationValue = 0;
    m_FadingOut = false;
    m_Vignette->SetOpacity(0);
}
