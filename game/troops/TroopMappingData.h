#pragma once
#include "engine/scene/Component.h"
#include "game/world/TroopRace.h"

// What a troop's name tells: "TROOP_SMOL_01_1STAR".
class TroopMappingData : public Component {
public:
    void SetupFromName(std::string_view name); // one of another form changes nothing
    bool IsMatchingData(const TroopMappingData& otherData) const;
    void SetToDefaults();

    TroopRace m_Race = TroopRace::Unset;
    int m_Number = 0, m_StarRating = 0;

private:
    Fields Bound() override { return { FIELD(m_Race), FIELD(m_Number), FIELD(m_StarRating) }; }
};
