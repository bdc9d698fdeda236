#pragma once
#include "engine/scene/Component.h"
#include "game/core/CurrentSeason.h"

// Shows its object only while a season runs; with DEFAULT, only while none does.
class SeasonalComponent : public Component {
private:
    Fields Bound() override { return { FIELD(m_ActiveSeason) }; }
    void OnAwake() override;
    void HandleSeasonChanged();

    CurrentSeason m_ActiveSeason = CurrentSeason::DEFAULT;
};

// Gives the particles on its object the picture of the season's money.
class SeasonalParticleChange : public Component {
    void OnStart() override;
};
