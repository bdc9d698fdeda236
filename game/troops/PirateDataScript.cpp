#include "game/troops/PirateDataScript.h"
#include "game/player/UserAccountManager.h"

DATA_ASSET(PirateDataScript);

bool PirateDataScript::IsSuitableData() const
{
    int level = UserAccountManager::Instance()->GetHQLevel();
    return level >= m_HQMinimumLevel && (m_HQMaximumLevel < 0 || level <= m_HQMaximumLevel);
}
