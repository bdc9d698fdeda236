/*
 * Turns the text of four tables into records, a line at a time, with the cells picked by their
 * position. The length of a row is checked before its cells are read; after that, a cell that
 * can't be read either costs the row or gets a fallback, depending on the table. ReadReward serves
 * the achievements, and ConditionOf ties quests and story quests to a Measure. Nothing is kept
 * between calls.
 */
#include "game/progression/ProgressionTables.h"
#include "engine/base/Log.h"
#include "engine/base/Names.h"
#include "engine/base/Strings.h"
#include "game/world/ZimzimBuildingType.h"
#include <span>

namespace {

// What a stage pays: gems, or a troop or building whose name must say that it is one.
bool ReadReward(AchievementsData::Stage& stage, std::span<const std::string_view> cells)
{
    // The caller has made sure of seven cells. The eighth is checked further down, as only troops
    // and buildings need it.
    auto kind = cells[5];
    if (kind != "TROOPS" && kind != "BUILDINGS")
        return true;
    bool isTroop = kind == "TROOPS";
    // The size is tested first, so cells[7] is read only where it exists. A row of kind TROOPS
    // with the name of a building is refused too.
    if (cells.size() < 8 || !cells[7].starts_with(isTroop ? "ZIM_TROOP" : "ZIM_BUILD")) {
        Log::Error("AchievementsDataManager: Error parsing {} name!Achievement Category ID: {}Achievement ID: {}",
            isTroop ? "Troop" : "Building", cells[2], cells[0]);
        return false;
    }
    stage.m_RewardType = isTroop ? RewardTypeEnum::TROOPS : RewardTypeEnum::BUILDINGS;
    stage.m_RewardItemID = cells[7];
    return true;
}

// The level of the HQ where nobody knows the name.
const Measure* ConditionOf(std::string_view quest, std::string_view keyword, bool mayBeRate)
{
    auto measure = Measure::Find(keyword);
    // A rate has no count, so it passes only where the caller allows it: ReadQuests does,
    // ReadStoryQuests doesn't.
    if (measure && (measure->count || mayBeRate))
        return measure;
    Log::Error("{}: nothing measures \"{}\"", quest, keyword);
    // This keeps the condition from being null, which matters because GetQuestProgressData follows
    // the pointer without a test.
    return Measure::Find("HQ_LEVEL");
}

}

ProgressionTables::Achievements ProgressionTables::ReadAchievements(std::string_view table)
{
    Achievements achievements;
    for (auto line : Split(table, "\n")) {
        // stage id, -, category, target, description, kind of reward, its amount, item
        auto cells = SplitAll(line, ",\r\t");
        AchievementsData::Stage stage;
        if (cells.size() < 7 || !ReadReward(stage, cells)) {
            Log::Error("AchievementsDataManager: a stage is left out: {}", line);
            continue;
        }
        stage.m_AchievementID = cells[0];
        stage.m_AchievementDesc = cells[4];
        // A whole number is a plain target; whatever else stands here is taken as an amount of
        // koins.
        if (auto target = ToInt(cells[3]))
            stage.m_AchievementTargetValue = *target;
        else
            stage.m_TargetKoins.InitWithFloatExponentString(cells[3]);
        auto amount = ToInt(cells[6]);
        if (!amount)
            Log::Error("Error parsing achievement reward\nAchievement Category ID: {}\nAchievement ID: {}", cells[2],
                cells[0]);
        // An amount that can't be read doesn't cost the stage, which then pays 1.
        stage.m_AchievementReward = amount.value_or(1);

        // The first row of a category creates its achievement and later rows find it again, so
        // they needn't stand together. The stages keep the table's order.
        auto [entry, isNew] = achievements.try_emplace(std::string(cells[2]));
        auto& achievement = entry->second;
        // The size already includes the new entry, so the first category gets 1 and the second 2.
        // The map sorts by name, and this number preserves the order of the table.
        if (isNew)
            achievement.m_TableRow = int(achievements.size());
        achievement.m_AchievementCategoryID = cells[2];
        achievement.m_Stages.push_back(std::move(stage));
    }
    return achievements;
}

ProgressionTables::Dailies ProgressionTables::ReadDailies(std::string_view table)
{
    Dailies dailies;
    for (auto line : Split(table, "\n")) {
        auto cells = Split(line, ",\r"); // id, title, description, target, -, gems, icon
        // The gems at index 5 need six cells. A shorter row leaves both values empty and so fails
        // the same test as a number that can't be read.
        auto target = cells.size() < 6 ? std::nullopt : ToInt(cells[3]);
        auto reward = cells.size() < 6 ? std::nullopt : ToInt(cells[5]);
        if (!target || !reward) {
            Log::Error("AchievementsDataManager: a daily task is left out: {}", line);
            continue;
        }
        // An id that comes twice gives one entry, with the values of the later row.
        auto& daily = dailies[std::string(cells[0])];
        daily.m_AchievementID = cells[0];
        daily.m_AchievementTitle = cells[1];
        daily.m_AchievementDesc = cells[2];
        daily.m_AchievementTargetValue = *target;
        daily.m_AchievementReward = *reward;
        daily.m_IconName = cells.size() > 6 ? cells[6] : "";
    }
    return dailies;
}

std::vector<QuestData> ProgressionTables::ReadQuests(std::string_view table)
{
    std::vector<QuestData> quests;
    for (auto line : Split(table, "\n")) {
        // id, HQ level, title, condition, target, growth, kind of reward, its amount, icon
        auto cells = Split(line, ",\r");
        if (cells.size() < 8)
            continue;
        if (cells[6] != "GEMS")
            Log::Error("NOT YET SUPPORTED");
        // The description's key is made from the title's: "X" gives "X_DESC". The target and its
        // growth stay text, because QuestUtility reads them as whole numbers or as koins,
        // depending on the measure.
        quests.push_back({
            .m_QuestID = std::string(cells[0]),
            .m_QuestTitle = std::string(cells[2]),
            .m_QuestDescription = std::string(cells[2]) + "_DESC",
            .m_QuestUnlockHQLevel = ToInt(cells[1]).value_or(0), // "START" is 0
            .m_CompleteCondition = ConditionOf(cells[0], cells[3], true),
            .m_SecondaryCompleteString = std::string(cells[4]),
            .m_RepeatableString = std::string(cells[5]),
            .m_RewardGems = ToInt(cells[7]).value_or(0),
            .m_IconName = std::string(cells.size() > 8 ? cells[8] : ""),
        });
    }
    return quests;
}

std::vector<StoryQuestModule> ProgressionTables::ReadStoryQuests(std::string_view table)
{
    std::vector<StoryQuestModule> quests;
    for (auto line : Split(table, "\n")) {
        auto cells = Split(line, "\t\r"); // as the first line names them
        // The heading is known by its first cell. Seventeen cells reach the reward's amount at
        // index 16; the trigger after it is optional.
        if (cells.size() < 17 || cells[0] == "quest")
            continue;
        auto number = [&](size_t cell) {
            auto value = ToInt(cells[cell]);
            if (!value)
                Log::Error("{}: \"{}\" is no number", cells[0], cells[cell]);
            return value.value_or(1); // a task that asks for nothing would pay at once
        };
        // A dash means no dialogue and becomes an empty string, which StoryEventsManager tests
        // before opening one.
        auto script = [&](size_t cell) { return std::string(cells[cell] == "-" ? "" : cells[cell]); };
        // A building type that can't be read counts as ANY, and a reward other than KOINS is paid
        // in gems. Only the trigger of stage 1 is looked at later, so further stages can do
        // without one.
        quests.push_back({
            .m_Name = std::string(cells[0]),
            .m_IsEndOfStory = cells[1] == "true",
            .m_SpriteIconName = std::string(cells[2]),
            .m_QuestNameLocalizationStringID = std::string(cells[3]),
            .m_QuestDescriptionLocalizationStringID = std::string(cells[4]),
            .m_StoryQuestIndexSlot = number(5),
            .m_QuestStage = number(6),
            .m_StartStoryDialogue = script(7),
            .m_EndStoryDialogue = script(9),
            .m_StartDialogueType = number(8),
            .m_EndDialogueType = number(10),
            .m_Trigger = cells.size() > 17 ? Goal::Read(cells[17]) : std::vector<Goal>(),
            .m_QuestCompleteCondition = ConditionOf(cells[0], cells[11], false),
            .m_QuestCompleteRequiredValue = number(12),
            .m_QuestConditionBuildingType
            = EnumFromName<ZimzimBuildingType>(cells[13]).value_or(ZimzimBuildingType::ANY),
            .m_QuestConditionTroopType = std::string(cells[14]),
            .m_RewardType = cells[15] == "KOINS" ? RewardTypeEnum::KOINS : RewardTypeEnum::GEMS,
            .m_RewardQuantity = number(16),
        });
    }
    return quests;
}
