#pragma once
#include "game/core/Singleton.h"
#include "game/progression/TutorialQuestEnum.h"

// Leads a new player through his first six quests. A talk and a popup open each of them, and more of the HUD opens with
// each one that he finishes. Who leaves in the middle of one begins it again.
class TutorialManager : public Singleton<TutorialManager> {
public:
    void LoadQuestPopup(); // what is to be done, or that it is done
    void ConfirmQuest(bool isComplete); // he has read that
    void CompleteQuest(); // the running one: pays for it

    TutorialQuestEnum GetState() const { return m_CurrentState; }
    bool IsIn(TutorialQuestEnum state) const { return m_CurrentState == state; }
    bool IsQuestRunning() const; // not while the last one waits for his tap
    bool IsRevealing() const // the camera is at what a new level has opened
    {
        return IsIn(TutorialQuestEnum::PHASE1_QUEST1END) || IsIn(TutorialQuestEnum::PHASE1_QUEST2END);
    }
    bool IsZimWaiting() const { return bool(m_Bubble); } // for the taps that wake him
    bool IsGoal(int hqLevel) const { return hqLevel == m_Quest1HQCount || hqLevel == m_Quest2HQCount; }
    int GetQuest() const { return (int(m_CurrentState) - 1) / 2; } // 0 to 5

private:
    Fields Bound() override;
    void OnEnable() override;
    void HandlePlayerDataLoaded();
    void StartNextTutorialQuest(int whichStage);
    void StartIntro();
    void StartDialog();
    void HandleDialogComplete(int dialogueType);

    void HandleTutorialProgress();
    bool IsGoalReached() const;
    void SendRewards(int quest);
    void SetTutorialSaveData(int finishedQuests);
    void CelebrateQuest(int quest);
    void ShowPeople();
    void ShowPort();
    void AnnounceItems(const std::vector<std::string>& items);

    Ref<SceneObject> m_Bubble;
    TutorialQuestEnum m_CurrentState = TutorialQuestEnum::PHASE1_TUTORIALNOTSTARTED;
    int m_Quest1HQCount = 10, m_Quest2HQCount = 25, m_Quest3FacLevelCount = 10; // levels to reach
};
