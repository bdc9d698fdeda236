/*
 * Runs the stories: it reads their tasks from a table, finds the stories whose goals are reached
 * and moves each one's stage in the user data. Stage 0 is a story not yet begun, and a higher
 * stage selects the task of that number. HandleStoryQuestTrigger begins a story; CollectQuest pays
 * a task and moves on to the next. Both may open dialogues, whose type tells
 * HandleDialogueComplete what follows when they end.
 */
#include "game/progression/StoryEventsManager.h"
#include "game/core/GlobalEvents/Achievements.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Quests.h"
#include "game/core/GlobalEvents/Tutorial.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/online/UI_Register.h"
#include "game/player/PlayerPreference.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/ProgressionTables.h"
#include "game/progression/UI_DialogueScript.h"
#include "game/ui/Occupation.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"

COMPONENT(StoryEventsManager);

Fields StoryEventsManager::Bound()
{
    return { FIELD(m_StoryQuestData) };
}

void StoryEventsManager::OnAwake()
{
    Singleton::OnAwake();
    // FindQuest and GetCurrentQuests hand out pointers into this vector, so it must not change
    // once it is filled.
    m_StoryQuests = ProgressionTables::ReadStoryQuests(m_StoryQuestData->m_Text);
}

void StoryEventsManager::OnEnable()
{
    using This = StoryEventsManager;
    Singleton::OnEnable();
    Listen<&This::HandleStoryQuestTrigger>(GlobalEvents::OnStoryQuestTriggered);
    Listen<&This::HandleDialogueComplete>(GlobalEvents::OnDialogueComplete);
    Listen<&This::HandleAchievementProgress>(GlobalEvents::OnAchievementProgress);
    Listen<&This::TriggerHQLevelRelatedPrompts>(GlobalEvents::OnHQLevelChanged);
}

// ---- Beginning

bool StoryEventsManager::CanTriggerQuest(int story) const
{
    const StoryQuestModule* first = FindQuest(story, 1);
    // Stage 0 keeps a story from beginning twice. The test for an empty trigger is needed because
    // all_of is true for an empty list, and a story without goals would begin at once.
    return first && GetStage(story) == 0 && !first->m_Trigger.empty()
        && std::ranges::all_of(first->m_Trigger, &Goal::IsReached);
}

std::optional<int> StoryEventsManager::FindStoryToTell() const
{
    // When several stories could begin, the one whose row comes first is told.
    for (const auto& quest : m_StoryQuests)
        if (CanTriggerQuest(quest.m_StoryQuestIndexSlot))
            return quest.m_StoryQuestIndexSlot;
    return {};
}

// A story that has to do with pirates waits until they are beaten.
void StoryEventsManager::Prompt(bool isAfterRaid) const
{
    // One goal with this prefix is enough to make the whole story wait for the end of a raid.
    auto isOfPirates = [](const Goal& goal) { return goal.measure->name.starts_with("PIRATES"); };
    for (const auto& quest : m_StoryQuests)
        if (quest.m_QuestStage == 1 && std::ranges::any_of(quest.m_Trigger, isOfPirates) == isAfterRaid
            && CanTriggerQuest(quest.m_StoryQuestIndexSlot))
            GlobalEvents::SendQuestUpdated();
}

void StoryEventsManager::TriggerHQLevelRelatedPrompts()
{
    Prompt(false);
}

void StoryEventsManager::HandleAchievementProgress(const std::string& achievementID, int)
{
    if (achievementID == "PIRATE_SHOTDOWN")
        ++m_RuntimePiratesKilled;
    else if (achievementID == "PIRATE_EVENTCLEAR")
        Prompt(true);
}

void StoryEventsManager::TellStartOf(const StoryQuestModule* quest)
{
    if (quest && !quest->m_StartStoryDialogue.empty())
        UI_DialogueScript::Open(quest->m_StartStoryDialogue, quest->m_StartDialogueType);
}

void StoryEventsManager::HandleStoryQuestTrigger(int story)
{
    if (!CanTriggerQuest(story))
        return;
    // The stage is set first, so that GetCurrentQuest finds the first task and a repeated trigger
    // fails the test above.
    SetStage(story, 1);
    TellStartOf(GetCurrentQuest(story));
}

void StoryEventsManager::HandleDialogueComplete(int dialogueType)
{
    if (dialogueType == STORY_START_DIALOGUE) {
        PlayerUIManager::Announce("QUEST_ADDED");
        GlobalEvents::SendQuestUpdated();
    } else if (dialogueType == STORY_END_DIALOGUE) {
        PlayerUIManager::Announce("QUEST_COMPLETED");
    } else if (dialogueType == NAMING_DIALOGUE) {
        // A naming dialogue leads to the question for the name, without an announcement or a quest
        // update.
        AskForName();
    }
}

void StoryEventsManager::AskForName()
{
    UI_Panel::Instance()->Open<UI_Register>(true);
    UI_Panel::Instance()->IgnoreTaps();
}

Routine StoryEventsManager::AskWhoLeft()
{
    // The name and the stages are read only after both waits, when the user data is there.
    co_await Until([] { return UserAccountManager::IsUserDataReady(); });
    co_await Occupation::UntilFreeOf(Occupation::Everything);
    auto isNaming = [](auto* quest) { return quest->m_StartDialogueType == NAMING_DIALOGUE; };
    // Whoever left before giving a name still has the naming task as a current one, so he is asked
    // again.
    if (!PlayerPreference::GetNameChanged() && std::ranges::any_of(GetCurrentQuests(), isNaming))
        AskForName();
}

// ---- Tasks

int StoryEventsManager::GetStage(int story) const
{
    const auto& stages = UserAccountManager::Instance()->m_UserData.m_CurrentActiveStoryQuests;
    // The list may be shorter than the number of stories; an index past its end reads as stage 0.
    return size_t(story) < stages.size() ? stages[size_t(story)] : 0;
}

void StoryEventsManager::SetStage(int story, int stage)
{
    auto account = UserAccountManager::Instance();
    auto& stages = account->m_UserData.m_CurrentActiveStoryQuests;
    // Grows the list where needed and never shrinks it: story 4 in a list of 2 makes it 5 long,
    // with the gap at 0. The index must not be negative.
    stages.resize(std::max(stages.size(), size_t(story) + 1));
    stages[size_t(story)] = stage;
    account->Changed({ SaveFileType::QUEST });
}

const StoryQuestModule* StoryEventsManager::FindQuest(std::string_view name) const
{
    auto found = std::ranges::find(m_StoryQuests, name, &StoryQuestModule::m_Name);
    return found == m_StoryQuests.end() ? nullptr : &*found;
}

const StoryQuestModule* StoryEventsManager::FindQuest(int story, int stage) const
{
    for (const auto& quest : m_StoryQuests)
        if (quest.m_StoryQuestIndexSlot == story && quest.m_QuestStage == stage)
            return &quest;
    return nullptr;
}

const StoryQuestModule* StoryEventsManager::GetCurrentQuest(int story) const
{
    // Null when the table has no task for the present stage, as after the last one.
    return FindQuest(story, GetStage(story));
}

std::vector<const StoryQuestModule*> StoryEventsManager::GetCurrentQuests() const
{
    std::vector<const StoryQuestModule*> quests;
    for (const auto& quest : m_StoryQuests)
        if (quest.m_QuestStage == GetStage(quest.m_StoryQuestIndexSlot))
            quests.push_back(&quest);
    // The smallest key comes first: a ratio of 0.8 gives -0.8 and stands before 0.2, while the end
    // of a story has 1 and goes last. Equal keys are ordered by pointer, which within one vector
    // is the table's order.
    std::ranges::sort(quests, {}, [](auto* quest) {
        return std::pair(quest->m_IsEndOfStory ? 1 : -quest->GetProgressionData().progressRatio, quest);
    });
    return quests;
}

bool StoryEventsManager::IsAnyTaskComplete() const
{
    return std::ranges::any_of(m_StoryQuests, [this](const StoryQuestModule& quest) {
        return quest.m_QuestStage == GetStage(quest.m_StoryQuestIndexSlot) && quest.IsQuestComplete();
    });
}

bool StoryEventsManager::CollectQuest(std::string_view name)
{
    const StoryQuestModule* quest = FindQuest(name);
    // Comparing pointers makes sure that this is the very task its story stands at. A second call
    // for the same task fails here, since the stage has moved on.
    if (!quest || quest != GetCurrentQuest(quest->m_StoryQuestIndexSlot) || !quest->IsQuestComplete())
        return false;
    if (!quest->m_EndStoryDialogue.empty())
        UI_DialogueScript::Open(quest->m_EndStoryDialogue, quest->m_EndDialogueType);
    SetStage(quest->m_StoryQuestIndexSlot, quest->m_QuestStage + 1);
    auto koins = KoinsGenerationManager::Instance();
    // Koins are paid as a multiple of the active rate: a quantity of 60 at a rate of 5 gives 300.
    if (quest->m_RewardType == RewardTypeEnum::KOINS)
        koins->IncrementKoins(koins->GetFinalActiveRate() * ZimzimNumber(quest->m_RewardQuantity), false);
    else
        UserAccountManager::Instance()->IncrementGems(quest->m_RewardQuantity);
    // The stage is read anew, so this is the dialogue of the next task; after the last one
    // TellStartOf gets null and does nothing.
    TellStartOf(GetCurrentQuest(quest->m_StoryQuestIndexSlot));
    GlobalEvents::SendQuestCollected();
    return true;
}
