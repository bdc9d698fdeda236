#pragma once
#include "game/progression/AchievementsData.h"
#include "game/progression/StoryQuestModule.h"
#include <map>

// Reads the tables of achievements, daily tasks, quests and stories. A row that breaks a table's rules is logged and
// left out.
class ProgressionTables {
public:
    using Achievements = std::map<std::string, AchievementsData, std::less<>>; // by category
    using Dailies = std::map<std::string, DailyAchievementsData, std::less<>>;

    static Achievements ReadAchievements(std::string_view table);
    static Dailies ReadDailies(std::string_view table);
    static std::vector<QuestData> ReadQuests(std::string_view table); // in the table's order
    static std::vector<StoryQuestModule> ReadStoryQuests(std::string_view table);
};
