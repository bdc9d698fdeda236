#include "game/ui/UI_ProgressBar.h"
#include "game/core/GlobalEvents/Camera.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/core/GlobalEvents/Screens.h"
#include "game/core/GlobalEvents/Tutorial.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/HQ_RuntimeData.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/ui/ScreenShape.h"

COMPONENT(UI_ProgressBar);

Fields UI_ProgressBar::Bound()
{
    return { FIELD(m_ProgressBarParentTransform), FIELD(m_ProgressBarRect), FIELD(m_ProgressText), FIELD(m_HQLevelText),
        FIELD(m_ButtonImage1), FIELD(m_Button), FIELD(m_Group), FIELD(m_Tutorial0Position), FIELD(m_PreboostPosition),
        FIELD(m_PostboostPosition), FIELD(m_DefaultFadeOutTime), FIELD(m_FadeSpeed), ACTION(HandleBarInteraction) };
}

void UI_ProgressBar::OnStart()
{
    ListenForLife<&UI_ProgressBar::CheckForReposition>(GlobalEvents::OnBottomPanelClosed);
    ListenForLife<&UI_ProgressBar::CheckForReposition>(GlobalEvents::OnPrestigeCutsceneEnd);
    ListenForLife<&UI_ProgressBar::CheckForReposition>(GlobalEvents::OnHQLevelChanged); // the first boost needs room
    ListenForLife<&UI_ProgressBar::HandleCameraModeChange>(GlobalEvents::OnCameraModeChanged);
    ListenForLife<&UI_ProgressBar::HandleBarProgress>(GlobalEvents::OnKoinsChanged);
    ListenForLife<&UI_ProgressBar::HandleTutorialProgressBar>(GlobalEvents::OnDialogueComplete);
    ListenForLife<&UI_ProgressBar::HandleUIVisibility>(GlobalEvents::OnUpdateProgressBarVisibilityEvent);
    SetColorAlpha(0);
    CheckForReposition();
    m_Button->SetInteractable(PlayerPreference::IsTutorialOver());
}

// ---- Place

void UI_ProgressBar::CheckForReposition()
{
    auto& parent = *m_ProgressBarParentTransform;
    parent.SetLocalPosition({ parent.LocalPosition().x, GetRelevantOffset(), 0 });
}

float UI_ProgressBar::GetRelevantOffset() const
{
    constexpr int BoostLevel = 50;
    bool hasBegun = int(PlayerPreference::GetTutorialStarted()) > 0;
    const auto& offsets = !hasBegun                                  ? m_Tutorial0Position
        : UserAccountManager::Instance()->GetHQLevel() >= BoostLevel ? m_PostboostPosition
                                                                     : m_PreboostPosition;
    return offsets[size_t(ScreenShape::Instance()->m_AspectMode)];
}

// ---- Progress

void UI_ProgressBar::HandleBarProgress()
{
    auto account = UserAccountManager::Instance();
    auto price = HQ_RuntimeData::Instance()->GetUpgradeCost(account->GetHQLevel(), 1);
    float progress = Math::Clamp01(account->GetKoins().GetProgressRatio(price));
    m_HQLevelText->SetText(account->GetHQLevel());
    m_ProgressText->SetText(fmt::format("{}/{}", account->GetKoins().GetBigNumberFormat(), price.GetBigNumberFormat()));
    m_ProgressBarRect->FillPart(progress);
    auto settings = Global_GameSettings::Instance();
    const Colour& colour = progress < 1 ? settings->m_DarkenedButtonColor : settings->m_OriginalButtonColor;
    m_ButtonImage1->SetColour(colour.WithAlpha(1));
}

bool UI_ProgressBar::CanAffordNextUpgrade() const
{
    return HQ_RuntimeData::Instance()->CanAffordNextUpgrade(false);
}

void UI_ProgressBar::HandleBarInteraction()
{
    if (m_ForceFadeOut || !m_ShowBar)
        return;
    RefreshBarTimer();
    HQ_RuntimeData::Instance()->UpgradeHQ(false);
}

// ---- Fading

void UI_ProgressBar::RefreshBarTimer()
{
    if (m_ForceFadeOut)
        return;
    m_ShowBar = true;
    m_TimerTillFadeout = m_DefaultFadeOutTime;
}

void UI_ProgressBar::OnUpdate()
{
    m_TimerTillFadeout = m_ForceFadeOut ? 0 : m_TimerTillFadeout - Time::Delta();
    m_ShowBar &= m_TimerTillFadeout > 0;
    float alpha = Math::MoveTowards(m_ColorAlpha, m_ShowBar ? 1 : 0, Time::Delta() * m_FadeSpeed);
    if (alpha == m_ColorAlpha)
        return;
    SetColorAlpha(alpha);
    if (m_ShowBar)
        CheckForReposition();
}

void UI_ProgressBar::SetColorAlpha(float alpha)
{
    m_ColorAlpha = alpha;
    m_Group->SetOpacity(alpha);
    m_Group->SetTakesPointer(m_ShowBar); // else a tap is meant for the island
}

// ---- Showing

void UI_ProgressBar::TurnOnUI()
{
    if (!PlayerPreference::IsTutorialOver())
        return;
    CheckForReposition();
    Object().SetActive(true);
}

void UI_ProgressBar::TurnOffUI()
{
    Object().SetActive(false);
}

void UI_ProgressBar::HandleCameraModeChange()
{
    auto mode = ZimzimCameraManager::Instance()->GetCameraMode();
    if (mode == CameraMode::PICTURE || m_ForceFadeOut)
        TurnOffUI();
    else if (mode == CameraMode::STATIC)
        TurnOnUI();
}

void UI_ProgressBar::HandleTutorialProgressBar()
{
    if (!PlayerPreference::IsTutorialOver())
        return;
    m_Button->SetInteractable(true);
    HandleCameraModeChange(); // the look at his first troop may have hidden the bar
}
