/*
 * Describes a building by six enumerated traits and a star rating, which start out as Unset and 0.
 * The fields are public and can be set one by one, while a private tuple of references lets them
 * be handled as one value. BuildingFunction also serves on its own as the function of building
 * templates and placed buildings.
 */
#pragma once
#include "engine/scene/Component.h"

enum class BuildingTheme { Unset, BASIC, WILDLAND, FOREST, PRISON, MOLTEN, SNOWCAP };
enum class BuildingItemType { Unset, BUILD, BASE };
enum class BuildingRacialType { Unset, ALL, SMOL, PLEM, TECK };
enum class BuildingFunction {
    Unset,
    Unbuildable,
    TREE,
    COINGEN,
    BARRACKS,
    HANGAR,
    DEFTOWER,
    WALL,
    TRAP,
    BUFF,
    STORAGE_COINS,
    STORAGE_FRUIT,
    GATE,
    TOWER,
    PLAYER_HEART,
    GUILD_HEART,
    RESOURCE,
    PROD_TROOP,
    GATETOWER
};
enum class BuildingSubtype {
    Unset,
    ALL,
    WATA,
    SHADO,
    FLAM,
    WINTA,
    ROK,
    SMOLBOMB,
    MINE,
    PEWP,
    DROPPOD,
    RESTAURANT,
    MERCS,
    MAIN,
    GRASS,
    ROCK,
    MUD,
    FLOOR,
    LAVA,
    ICE,
    PLAYER,
    GUILD
};
// Holds two scales, LO to HI and Grade1 to Grade11, so the underlying number is not the grade:
// Grade1 is 4.
enum class BuildingGrade {
    Unset,
    LO,
    MID,
    HI,
    Grade1,
    Grade2,
    Grade3,
    Grade4,
    Grade5,
    Grade6,
    Grade7,
    Grade8,
    Grade9,
    Grade10,
    Grade11
};

// What a building's name tells: "BUILD_SMOL_BARRACKS_ALL_01_1STAR".
class BuildingMappingData : public Component {
public:
    void SetupFromName(std::string_view name); // a piece that means nothing changes nothing
    void SetToDefaults();
    bool IsMatchingData(const BuildingMappingData& other) const;

    BuildingTheme m_Theme = BuildingTheme::Unset;
    BuildingItemType m_BuildingType = BuildingItemType::Unset;
    BuildingRacialType m_RacialType = BuildingRacialType::Unset;
    BuildingFunction m_Function = BuildingFunction::Unset;
    BuildingSubtype m_BuildingSubtype = BuildingSubtype::Unset;
    BuildingGrade m_BuildingGrade = BuildingGrade::Unset;
    int m_StarRating = 0; // 0 to 5

private:
    Fields Bound() override;
    // Refers to the fields without copying them, so the tuple must not outlive this object. A new
    // field has to be added here too, or it is left out of whatever uses the tuple.
    auto All() const
    {
        return std::tie(
            m_Theme, m_BuildingType, m_RacialType, m_Function, m_BuildingSubtype, m_BuildingGrade, m_StarRating);
    }
};
