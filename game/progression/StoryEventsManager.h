#pragma once
#include "game/core/Singleton.h"
#include "game/progression/StoryQuestModule.h"

// The stories: when each of them can begin, which task it is at, and what a finished task pays. The player's record
// holds a stage for each story: 0 before it begins, then that of its task, and one without a task when it is over.
class StoryEventsManager : public Singleton<StoryEventsManager> {
public:
    bool CanTriggerQuest(int story) const;
    std::optional<int> FindStoryToTell() const; // the first that can begin now
    void TriggerHQLevelRelatedPrompts(); // says so for each that waits for nothing but the quest button

    int GetPiratesKilled() const { return m_RuntimePiratesKilled; } // since the game was started

    const StoryQuestModule* GetCurrentQuest(int story) const; // null before the story and after it
    std::vector<const StoryQuestModule*> GetCurrentQuests() const; // those nearest to their end first
    const StoryQuestModule* FindQuest(std::string_view name) const;
    bool IsAnyTaskComplete() const;
    bool CollectQuest(std::string_view name); // pays a finished task once and goes on with the story

private:
    Fields Bound() override;
    void OnAwake() override;
    void OnEnable() override;
    void OnStart() override { Start(AskWhoLeft()); }
    void HandleStoryQuestTrigger(int story);
    void HandleDialogueComplete(int dialogueType);
    void HandleAchievementProgress(const std::string& achievementID, int);
    Routine AskWhoLeft(); // before he had named his town
    static void AskForName();
    void Prompt(bool isAfterRaid) const;
    static void TellStartOf(const StoryQuestModule* quest);
    const StoryQuestModule* FindQuest(int story, int stage) const;
    int GetStage(int story) const;
    void SetStage(int story, int stage);

    Ref<TextAsset> m_StoryQuestData;
    std::vector<StoryQuestModule> m_StoryQuests;
    int m_RuntimePiratesKilled = 0;
};
