#include "game/progression/ActiveQuests.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/AchievementsDataManager.h"

COMPONENT(ActiveQuests);

void ActiveQuests::OnEnable()
{
    Singleton::OnEnable();
    Listen<&ActiveQuests::PopulateQuests>(GlobalEvents::OnPlayerDataLoaded);
}

void ActiveQuests::PopulateQuests()
{
    auto table = AchievementsDataManager::Instance();
    auto user = UserAccountManager::Instance();
    auto& active = user->m_UserData.m_CurrentActiveQuests;
    // An id that the table does not know any more counts as a free slot.
    bool changed = std::erase_if(active, [&](const std::string& id) { return !table->FindQuest(id); }) > 0;
    m_QuestsChanged = {};

    while (active.size() < SlotCount) {
        std::vector<std::string> candidates; // all completed equally often
        int fewest = 0;
        for (const auto& quest : table->GetQuests()) {
            int times = user->m_UserData.GetQuestSaveData(quest.m_QuestID).m_QuestTimesCompleted;
            if (std::ranges::find(active, quest.m_QuestID) != active.end() || (!candidates.empty() && times > fewest))
                continue;
            if (times < fewest)
                candidates.clear();
            fewest = times;
            candidates.push_back(quest.m_QuestID);
        }
        if (candidates.empty()) {
            Log::Error("[UserAccountManager] [PopulateQuests] WTF");
            break;
        }
        m_QuestsChanged[active.size()] = true;
        active.push_back(candidates[Random::Range(0, int(candidates.size()))]);
        changed = true;
    }
    if (!changed)
        return;
    active.resize(SlotCount);
    user->Changed({ SaveFileType::QUEST });
}
