#include "game/troops/TroopUnlockData.h"
#include "engine/base/Strings.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"

bool TroopUnlockData::PopulateData(std::span<const std::string_view> cells)
{
    // The cells that are read: 2 name, 5 season, 6 and 8 flags, 7 given, 9 race, 11 barracks, 15 flying.
    auto addToCount = ToInt(cells[6]), given = ToInt(cells[7]), unlocked = ToInt(cells[8]), flying = ToInt(cells[15]);
    if (!addToCount || !given || !unlocked || !flying)
        return false;

    m_TechnicalName = cells[2];
    m_LoreName = Global_Localisation::GetText(m_TechnicalName + "_NAME");
    m_AddToCount = *addToCount == 1;
    m_Unlocked = *unlocked == 1;
    if (*given == 1) {
        m_UnlockConditionText = Global_Localisation::GetText("UNLOCK_CONDITION_NONE");
    } else {
        m_UnlockCondition = TroopUnlockCondition::BARRACKREQUIRED;
        m_UnlockBarrackRequiredTechnicalName = m_UnlockBarrackRequiredLoreName = cells[11];
        m_UnlockConditionText = Global_Localisation::GetText("UNLOCK_CONDITION_BARRACKREQ",
            Global_Localisation::GetText(m_UnlockBarrackRequiredTechnicalName + "_NAME"));
    }
    m_Seasonal = cells[5] == "SEASONAL";
    auto isOf = [&](std::string_view race) { return Contains(cells[9], race); };
    m_Race = isOf("PLEM") ? TroopRace::PLEM : isOf("TECK") ? TroopRace::TECK : TroopRace::SMOL;
    m_Flying = *flying == 1;
    m_Colour = ColourOf(m_TechnicalName);
    return true;
}

bool TroopUnlockData::IsTroopUnlocked() const
{
    return m_UnlockCondition == TroopUnlockCondition::BARRACKREQUIRED
        && UserAccountManager::Instance()->m_UserData.GetSpecificBuildingOwnedCount(
               m_UnlockBarrackRequiredTechnicalName)
        != 0;
}

int TroopUnlockData::GetOwnedCount() const
{
    return UserAccountManager::Instance()->m_UserData.GetSpecificTroopOwnedCount(m_TechnicalName);
}
