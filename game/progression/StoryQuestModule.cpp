#include "game/progression/StoryQuestModule.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/world/ZimzimBuildingType.h"

namespace {
int CountBuildings(ZimzimBuildingType kind)
{
    const UserData& player = UserAccountManager::Instance()->m_UserData;
    switch (kind) {
    case ZimzimBuildingType::ANY:
        return player.GetNumberOfBuildingsOwned();
    case ZimzimBuildingType::TOWERS:
        return player.GetNumberOfTowersOwned();
    case ZimzimBuildingType::SILO_KOIN:
        return player.GetNumberOfKoinStorageOwned();
    default:
        return player.GetNumberOfTrees(kind);
    }
}
}

int StoryQuestModule::CurrentValue() const
{
    auto account = UserAccountManager::Instance();
    auto store = PlayerPreferenceInterface::Instance();
    switch (m_QuestCompleteCondition) {
    case StoryQuestCondition::HQLEVELREACHED:
        return account->GetHQLevel();
    case StoryQuestCondition::BUILDINGTYPEBUILT:
        return CountBuildings(m_QuestConditionBuildingType);
    case StoryQuestCondition::PIRATES_EVENT_COMPLETED:
        return account->m_UserData.GetAchievementProgress("PIRATE_EVENTCLEAR");
    case StoryQuestCondition::TROOPTYPEBUILT:
        return m_QuestConditionTroopType == "ANY"
            ? account->m_UserData.GetNumberOfTroopsOwned()
            : account->m_UserData.GetSpecificTroopOwnedCount(m_QuestConditionTroopType);
    case StoryQuestCondition::FACILITYLEVELREACHED:
        return account->GetTotalFacilitylevel();
    case StoryQuestCondition::PRESTIGEDTIMES:
        return store->GetNumberOfPrestigeDone();
    case StoryQuestCondition::NAMECHANGED:
        return PlayerPreference::GetNameChanged();
    }
    return 0;
}

QuestProgress StoryQuestModule::GetProgressionData() const
{
    int value = CurrentValue();
    return { float(value) / float(m_QuestCompleteRequiredValue), std::to_string(value),
        std::to_string(m_QuestCompleteRequiredValue) };
}
