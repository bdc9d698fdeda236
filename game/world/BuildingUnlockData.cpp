/*
 * Turns one row of text cells into the terms on which a building can be bought, and checks these
 * terms against the player. PopulateData picks a condition from the wording of a cell and fills
 * the fields that belong to it; IsBuildingUnlocked reads the same fields back. How many the player
 * owns is asked of his data at each call and not kept here.
 */
#include "game/world/BuildingUnlockData.h"
#include "engine/base/Strings.h"
#include "game/economy/HQ_RuntimeData.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"

// The cells are indexed unchecked, so there must be at least CellCount of them; ReadCatalogue
// tests that before it calls.
bool BuildingUnlockData::PopulateData(std::span<const std::string_view> cells)
{
    // The cells that are read: 3 name, 5 season, 6 and 8 flags, 9 condition, 10 HQ level, 11 and 12 how many of what.
    bool needsLevel = cells[9].starts_with("Upgrade HQ"), needsBuilding = cells[9].starts_with("Build");
    // Only the number that the condition uses has to be readable: with "Build" that is cell 11,
    // whatever cell 10 holds. With neither wording it is 0, which counts as read and passes the
    // test below.
    auto addToCount = ToInt(cells[6]), unlocked = ToInt(cells[8]),
         needed = needsLevel ? ToInt(cells[10])
        : needsBuilding      ? ToInt(cells[11])
                             : 0;
    // Comes before the first field is written, so a refused row changes nothing.
    if (!addToCount || !unlocked || !needed)
        return false;

    m_TechnicalName = cells[3];
    m_LoreName = Global_Localisation::GetText(m_TechnicalName + "_NAME");
    // Just 1 means yes; another number means no and does not refuse the row.
    m_AddToCount = *addToCount == 1;
    m_Unlocked = *unlocked == 1;
    if (needsLevel) {
        m_UnlockCondition = BuildingUnlockCondition::HQLEVEL;
        m_HQLevelRequired = *needed;
        m_UnlockConditionText = HQ_RuntimeData::Requirement(*needed);
    } else if (needsBuilding) {
        m_UnlockCondition = BuildingUnlockCondition::PREVBUILDINGBUILT;
        m_UnlockBuildingRequiredTechnicalName = cells[12];
        m_UnlockBuildingRequiredLoreName
            = Global_Localisation::GetText(m_UnlockBuildingRequiredTechnicalName + "_NAME");
        m_UnlockBuildingQuantity = *needed;
        m_UnlockConditionText = Global_Localisation::GetText(
            "UNLOCK_CONDITION_BUILDINGREQ", m_UnlockBuildingQuantity, m_UnlockBuildingRequiredLoreName);
    } else {
        m_UnlockConditionText = Global_Localisation::GetText("UNLOCK_CONDITION_NONE");
    }
    m_Seasonal = cells[5] == "SEASONAL";
    m_Race = RaceOf(m_TechnicalName);
    m_Colour = ColourOf(m_TechnicalName);
    return true;
}

bool BuildingUnlockData::IsBuildingUnlocked() const
{
    auto user = UserAccountManager::Instance();
    switch (m_UnlockCondition) {
    case BuildingUnlockCondition::HQLEVEL:
        return user->GetHQLevel() >= m_HQLevelRequired;
    case BuildingUnlockCondition::PREVBUILDINGBUILT:
        // With a quantity of 2, the second building of the required kind unlocks this one.
        return user->m_UserData.GetSpecificBuildingOwnedCount(m_UnlockBuildingRequiredTechnicalName)
            >= m_UnlockBuildingQuantity;
    default:
        return true;
    }
}

int BuildingUnlockData::GetOwnedCount() const
{
    return UserAccountManager::Instance()->m_UserData.GetSpecificBuildingOwnedCount(m_TechnicalName);
}
