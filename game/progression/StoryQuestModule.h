#pragma once
#include "game/core/RewardTypeEnum.h"
#include "game/progression/Measure.h"
#include "game/progression/QuestData.h"

// A task of a story, and what is said before and after it. The tasks of a story follow each other by their stages.
struct StoryQuestModule {
    QuestProgress GetProgressionData() const;
    bool IsQuestComplete() const { return !m_IsEndOfStory && CurrentValue() >= m_QuestCompleteRequiredValue; }

    std::string m_Name;
    bool m_IsEndOfStory = false; // nothing to do any more: the story is told and stays in the list
    std::string m_SpriteIconName;
    std::string m_QuestNameLocalizationStringID, m_QuestDescriptionLocalizationStringID; // of the story, of the task
    int m_StoryQuestIndexSlot = 0, m_QuestStage = 1; // which story, and its how manieth task
    std::string m_StartStoryDialogue, m_EndStoryDialogue; // "" where nobody speaks
    int m_StartDialogueType = 2, m_EndDialogueType = 3;

    std::vector<Goal> m_Trigger; // what the player has reached when the story can begin, at its first task
    const Measure* m_QuestCompleteCondition = nullptr;
    int m_QuestCompleteRequiredValue = 1;
    ZimzimBuildingType m_QuestConditionBuildingType {};
    std::string m_QuestConditionTroopType; // technical name, or "ANY"

    RewardTypeEnum m_RewardType = RewardTypeEnum::KOINS; // or gems
    int m_RewardQuantity = 2; // Koins are paid as that many taps

private:
    int CurrentValue() const;
};
