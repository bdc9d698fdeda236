/*
 * Reads a building's properties out of its name, whose pieces are joined by underscores. The first
 * piece, BASE or BUILD, decides what the others mean and which values they may have. A piece that
 * isn't recognised leaves its field as it was, so SetToDefaults() has to run first where no old
 * value may remain.
 */
#include "game/unused/BuildingMappingData.h"
#include "engine/base/Strings.h"

COMPONENT(BuildingMappingData);

namespace {

// Takes a value by its name where it lies between the two.
template <class E> void Take(E& field, std::string_view name, E first, E last)
{
    // The range follows the order of the enumerators, so moving one in its enum can change which
    // names are accepted.
    if (auto value = EnumFromName<E>(name); value && *value >= first && *value <= last)
        field = *value;
}

void TakeGrade(BuildingGrade& field, std::string_view digits)
{
    // Takes exactly two characters: "03" gives Grade3, while "3" and "12" change nothing. The
    // grades must follow one another without a gap.
    if (auto grade = ToInt(digits); digits.size() == 2 && grade && *grade >= 1 && *grade <= 11)
        field = BuildingGrade(int(BuildingGrade::Grade1) + *grade - 1);
}

}

Fields BuildingMappingData::Bound()
{
    return { FIELD(m_Theme), FIELD(m_BuildingType), FIELD(m_RacialType), FIELD(m_Function), FIELD(m_BuildingSubtype),
        FIELD(m_BuildingGrade), FIELD(m_StarRating) };
}

void BuildingMappingData::SetupFromName(std::string_view name)
{
    using enum BuildingFunction;
    // "BUILD_ALL_TREE_ALL_03_2STAR" gives the race ALL, the function TREE, the subtype ALL, Grade3
    // and two stars.
    auto pieces = SplitAll(name, "_");
    // Nothing has been changed yet when this returns. A name of the right length that starts with
    // another word changes nothing either, but isn't logged.
    if (pieces.size() != 5 && pieces.size() != 6)
        return Log::Error("Building Name is not properly formatted!");

    // The race and the stars are fixed for these, and a sixth piece is ignored.
    if (pieces[0] == "BASE") {
        m_BuildingType = BuildingItemType::BASE;
        m_RacialType = BuildingRacialType::ALL;
        m_StarRating = 0;
        Take(m_Theme, pieces[1], BuildingTheme::BASIC, BuildingTheme::SNOWCAP);
        Take(m_Function, pieces[2], GATE, TOWER);
        // WALL is asked for by itself, next to the range from GATE to TOWER. HEART below is no
        // enumerator's name here, so it is compared as text.
        Take(m_Function, pieces[2], WALL, WALL);
        if (pieces[2] == "HEART")
            m_Function = PLAYER_HEART;
        Take(m_BuildingSubtype, pieces[3], BuildingSubtype::MAIN, BuildingSubtype::GUILD);
        TakeGrade(m_BuildingGrade, pieces[4]);
    } else if (pieces[0] == "BUILD") {
        m_BuildingType = BuildingItemType::BUILD;
        m_Theme = BuildingTheme::BASIC;
        Take(m_RacialType, pieces[1], BuildingRacialType::ALL, BuildingRacialType::TECK);
        Take(m_Function, pieces[2], TREE, BUFF);
        if (pieces[2] == "SILOCOIN")
            m_Function = STORAGE_COINS;
        else if (pieces[2] == "SILOFRUIT")
            m_Function = STORAGE_FRUIT;
        Take(m_BuildingSubtype, pieces[3], BuildingSubtype::ALL, BuildingSubtype::MERCS);
        // The grade is either a word from LO to HI or two digits; whichever doesn't fit leaves the
        // field to the other.
        Take(m_BuildingGrade, pieces[4], BuildingGrade::LO, BuildingGrade::HI);
        TakeGrade(m_BuildingGrade, pieces[4]);
        // Without a sixth piece there are no stars. "3STAR" gives 3, while "6STAR" keeps the
        // rating from before.
        if (pieces.size() == 5)
            m_StarRating = 0;
        else if (auto stars = pieces[5];
            stars.size() == 5 && stars.ends_with("STAR") && stars[0] >= '1' && stars[0] <= '5')
            m_StarRating = stars[0] - '0';
    }
}

void BuildingMappingData::SetToDefaults()
{
    // Empty braces give each enum its value 0, whichever enumerator that is.
    m_Theme = {};
    m_BuildingType = {};
    m_RacialType = {};
    m_Function = {};
    m_BuildingSubtype = {};
    m_BuildingGrade = {};
    m_StarRating = 0;
}

bool BuildingMappingData::IsMatchingData(const BuildingMappingData& other) const
{
    return All() == other.All();
}
