/*
 * Measures a story's task by its condition and gives the result as a share and as two texts.
 */
#include "game/progression/StoryQuestModule.h"

int StoryQuestModule::CurrentValue() const
{
    return m_QuestCompleteCondition->count({ m_QuestConditionBuildingType, m_QuestConditionTroopType });
}

QuestProgress StoryQuestModule::GetProgressionData() const
{
    int value = CurrentValue();
    // The share has no upper limit: 3 where 2 are asked for gives 1.5.
    return { float(value) / float(m_QuestCompleteRequiredValue), std::to_string(value),
        std::to_string(m_QuestCompleteRequiredValue) };
}
