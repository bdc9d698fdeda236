#pragma once
#include "engine/assets/Assets.h"

// How strong the pirates come at some levels of the HQ: data/Raids.
class PirateDataScript : public DataAsset {
public:
    bool IsSuitableData() const; // for the player's HQ

    int m_HQMinimumLevel = 0, m_HQMaximumLevel = -1; // -1: for good
    int m_MinimumSpawnCount = 1, m_MaximumSpawnCount = 4; // ships
    float m_TapsToKill = 30; // each of them

private:
    Fields Bound() override
    {
        return { FIELD(m_HQMinimumLevel), FIELD(m_HQMaximumLevel), FIELD(m_MinimumSpawnCount),
            FIELD(m_MaximumSpawnCount), FIELD(m_TapsToKill) };
    }
};
