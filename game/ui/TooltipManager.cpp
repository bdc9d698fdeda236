/*
 * Two global events drive a single tooltip object: a request fills it, aims it at a control and
 * only then activates it, a hide deactivates it. Both handlers keep m_TooltipOpen of
 * PlayerUIManager in step.
 */
#include "game/ui/TooltipManager.h"
#include "engine/ui/Afterimage.h"
#include "game/core/GlobalEvents/Screens.h"
#include "game/presentation/SoundMusicManager.h"
#include "game/ui/PlayerUIManager.h"

COMPONENT(TooltipManager);

void TooltipManager::OnEnable()
{
    Listen<&TooltipManager::HandleTooltipRequest>(GlobalEvents::OnShowTooltip);
    Listen<&TooltipManager::HandleTooltipHide>(GlobalEvents::OnHideTooltip);
}

void TooltipManager::HandleTooltipRequest(
    const std::string& localizedTextID, Ref<Sprite> refSprite, const Area& control)
{
    // A request that moves an open tooltip to another control stays silent.
    if (!m_Tooltip->Object().IsActiveSelf())
        SoundMusicManager::Tell(&SoundMusicManager::PlayUIClick);
    PlayerUIManager::Instance()->m_TooltipOpen = true;
    m_Tooltip->SetTooltipData(localizedTextID, refSprite);
    m_Tooltip->PointAt(control);
    m_Tooltip->Object().SetActive(true);
}

void TooltipManager::HandleTooltipHide()
{
    constexpr float Fading = 0.1f;
    // Asked before the deactivation, after which nothing would be shown to leave an image of.
    if (m_Tooltip->Object().IsShown())
        Afterimage::Leave(m_Tooltip->Object(), Fading, 1);
    m_Tooltip->Object().SetActive(false);
    PlayerUIManager::Instance()->m_TooltipOpen = false;
}
