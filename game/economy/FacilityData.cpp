#include "game/economy/FacilityData.h"

DATA_ASSET(FacilityData);

Fields FacilityData::Bound()
{
    return { FIELD(m_FacilityName), OPTIONAL(m_IconSprite), FIELD(m_FirstUpgradeCost), FIELD(m_UpgradeCostMultiplier),
        FIELD(m_BaseIncomeRate), FIELD(m_IncomeRatePerLevel), FIELD(hqUnlockLevel), FIELD(m_InspectCameraAnchor),
        FIELD(m_InspectCameraAngle), FIELD(m_InspectCameraTiltAngle), FIELD(m_InspectCameraZoomValue),
        FIELD(m_PrestigeData) };
}

void FacilityData::OnLoaded()
{
    m_BaseCost = m_FirstUpgradeCost;
}

ZimzimNumber FacilityData::GetUpgradeCost(int currLevel, int levelMultiplier)
{
    Answer& answer = m_Answers[levelMultiplier == 100 ? 2 : levelMultiplier == 10 ? 1 : 0];
    if (answer.level == currLevel && answer.count == levelMultiplier)
        return answer.cost;

    if (currLevel < m_BaseLevel) {
        m_BaseLevel = 0;
        m_BaseCost = m_FirstUpgradeCost;
    }
    for (; m_BaseLevel < currLevel; ++m_BaseLevel)
        m_BaseCost = m_BaseCost * m_UpgradeCostMultiplier;

    ZimzimNumber cost;
    float factor = 1;
    for (int i = 0; i < levelMultiplier; ++i) {
        factor *= m_UpgradeCostMultiplier;
        cost += m_BaseCost * factor;
    }
    answer = { currLevel, levelMultiplier, cost };
    return cost;
}
