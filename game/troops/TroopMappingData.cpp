#include "game/troops/TroopMappingData.h"
#include "engine/base/Strings.h"

COMPONENT(TroopMappingData);

void TroopMappingData::SetupFromName(std::string_view name)
{
    auto pieces = Split(name, "_");
    auto number = pieces.size() == 4 ? ToInt(pieces[2]) : std::nullopt;
    if (!number)
        return Log::Error("Troop Name is not properly formatted!");
    auto race = EnumFromName<TroopRace>(pieces[1]);
    if (!race || *race == TroopRace::Unset || *race == TroopRace::ALL) {
        Log::Error("Unknown Race: {} Setting it to SMOL as default", pieces[1]);
        race = TroopRace::SMOL;
    }
    m_Race = *race;
    m_Number = *number;
    std::string_view stars = pieces[3];
    if (stars.size() == 5 && stars.ends_with("STAR") && stars[0] >= '1' && stars[0] <= '5')
        m_StarRating = stars[0] - '0';
}

bool TroopMappingData::IsMatchingData(const TroopMappingData& otherData) const
{
    return m_Race == otherData.m_Race && m_Number == otherData.m_Number && m_StarRating == otherData.m_StarRating;
}

void TroopMappingData::SetToDefaults()
{
    m_Race = TroopRace::Unset;
    m_Number = m_StarRating = 0;
}
