#include "game/presentation/SeasonalComponent.h"
#include "engine/ui/ParticleImage.h"
#include "game/core/GlobalEvents/Island.h"
#include "game/core/Global_GameSettings.h"

COMPONENT(SeasonalComponent);
COMPONENT(SeasonalParticleChange);

// Before anything below it wakes: what other seasons bring costs nothing.
void SeasonalComponent::OnAwake()
{
    ListenForLife<&SeasonalComponent::HandleSeasonChanged>(GlobalEvents::OnSeasonChanged);
    HandleSeasonChanged();
}

void SeasonalComponent::HandleSeasonChanged()
{
    Object().SetActive(
        Global_GameSettings::HasInstance() && Global_GameSettings::Instance()->m_CurrentSeason == m_ActiveSeason);
}

void SeasonalParticleChange::OnStart()
{
    if (Global_GameSettings::Instance()->m_CurrentSeason == CurrentSeason::DEFAULT)
        return;
    if (auto picture = Global_GameSettings::Instance()->GetSeasonalSprite())
        Object().Get<ParticleImage>()->SetSprite(picture);
    else
        Log::Error("[SeasonalParticleChange] Failed to load texture!");
}
