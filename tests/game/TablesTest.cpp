#include "engine/base/Strings.h"
#include "engine/ui/Sprite.h"
#include "game/core/CurrentSeason.h"
#include "game/core/PrefabDataManager.h"
#include "game/localisation/Global_Localisation.h"
#include "game/online/EventResources.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/progression/Measure.h"
#include "game/shop/RealSeasonalShopItemList.h"
#include "game/troops/TroopDataManager.h"
#include "game/world/BuildingDataManager.h"
#include "tests/GameTest.h"
#include <fstream>
#include <regex>
#include <set>

namespace {

using Cells = std::vector<std::string>;

// Holds what designers write in data/ against the rules of its readers. Each fault is named with its file and line.
class TableCheck {
public:
    std::vector<std::string> Run()
    {
        Buildings();
        Troops();
        Levels("Tables/hq-levels.txt", "\t", 0);
        for (const char* boost : { "activerate", "autotap", "instant" })
            Levels(fmt::format("Tables/boosts-{}.txt", boost), " ", 1);
        Achievements();
        Dailies();
        Quests();
        Dialogues();
        Stories();
        Calendar("Progression/calendars-daily.txt", 1001, "GEMS|TROOPS|BUILDINGS"); // there Koins would soon be nothing
        Calendar("Progression/calendars-seasonal.txt", 2001, "GEMS|SEASONALS");
        Seasons();
        for (const char* season : { "christmas", "chinesenewyear", "spring", "easter" })
            SeasonShop(fmt::format("Shop/season-{}.txt", season), 17, { 2, 7, 10, 12, 13, 15 });
        for (const char* season : { "carnival", "summer" })
            SeasonShop(fmt::format("Shop/season-{}.txt", season), 12, { 0, 1, 4, 8, 9, 3 });
        for (const char* table : { "Shop/store-gems.txt", "Shop/store-troops.txt", "Shop/store-seasonal.txt" })
            Store(table);
        GemShop();
        PatchNotes();
        return m_Faults;
    }

    // Reads this line in place of the one in the file.
    std::string m_ChangedFile, m_ChangedText;
    int m_ChangedLine = 0;

private:
    // ---- Reading

    void EachRow(const std::string& file, const char* separators, const std::function<void(const Cells&)>& check)
    {
        std::ifstream text(Assets::Folder() / file);
        std::string line;
        for (int number = 1; std::getline(text, line); ++number) {
            if (file == m_ChangedFile && number == m_ChangedLine)
                line = m_ChangedText;
            m_Place = fmt::format("{}:{}", file, number);
            Cells cells(1);
            for (char letter : line)
                if (std::string_view(separators).find(letter) != std::string_view::npos)
                    cells.emplace_back();
                else
                    cells.back() += letter;
            if (Need(!line.empty() && line.back() != '\r', "an empty line or a carriage return"))
                check(cells);
        }
        m_Place = file;
    }

    template <class... Args> bool Need(bool isRight, fmt::format_string<Args...> fault, Args&&... args)
    {
        if (!isRight)
            m_Faults.push_back(fmt::format("{}: {}", m_Place, fmt::format(fault, std::forward<Args>(args)...)));
        return isRight;
    }
    bool NeedFilled(const Cells& cells, size_t count)
    {
        return Need(
            cells.size() == count && std::ranges::find(cells, "") == cells.end(), "needs {} filled cells", count);
    }
    int NeedNumber(const std::string& text, int least = 1)
    {
        auto number = ToInt(text);
        Need(number && *number >= least, "\"{}\" is no whole number from {}", text, least);
        return number.value_or(0);
    }
    void NeedFlags(std::initializer_list<std::string> cells)
    {
        for (const auto& cell : cells)
            Need(cell == "0" || cell == "1", "\"{}\" is neither 0 nor 1", cell);
    }
    void NeedForm(const std::string& text, const char* pattern)
    {
        Need(std::regex_match(text, std::regex(pattern)), "\"{}\" is not of the form {}", text, pattern);
    }
    void NeedText(const std::string& id)
    {
        Need(Global_Localisation::GetText(id) != id, "no text {}: it goes into Texts/phrases.tsv and ids.more.txt", id);
    }
    void NeedNew(std::set<std::string>& seen, const std::string& id)
    {
        Need(seen.insert(id).second, "{} occurs twice", id);
    }
    void NeedItem(const std::string& name, bool isTroop)
    {
        auto prefabs = PrefabDataManager::Instance();
        NeedForm(name, isTroop ? "(ZIM_)?TROOP_.*" : "(ZIM_)?BUILD_.*");
        NeedText(name + "_NAME");
        Need(bool(isTroop ? prefabs->GetTroopPrefab(name) : prefabs->GetBuildingPrefab(name)), "no template {}", name);
    }

    const Measure* NeedMeasure(const std::string& name)
    {
        auto measure = Measure::Find(name);
        Need(measure, "nothing measures {}", name);
        return measure;
    }

    // ---- Catalogues

    void Buildings()
    {
        std::vector<std::pair<std::string, std::string>> needed; // and where
        EachRow("Tables/buildings.csv", ",", [&](const Cells& cells) {
            if (!NeedFilled(cells, 14))
                return;
            NeedItem(cells[3], false);
            NeedNew(m_Buildings, cells[3]);
            NeedFlags({ cells[6], cells[8] });
            NeedForm(cells[9], "None|Upgrade HQ|Build first");
            if (cells[9] == "Upgrade HQ")
                NeedNumber(cells[10]);
            if (cells[9] == "Build first") {
                NeedNumber(cells[11]);
                needed.emplace_back(cells[12], m_Place);
            }
        });
        for (const auto& [building, place] : needed) {
            m_Place = place;
            Need(m_Buildings.contains(building), "{} can't be built", building);
        }
    }

    void Troops()
    {
        std::set<std::string> seen;
        EachRow("Tables/troops.csv", ",", [&](const Cells& cells) {
            if (!NeedFilled(cells, 16))
                return;
            NeedItem(cells[2], true);
            NeedNew(seen, cells[2]);
            NeedFlags({ cells[6], cells[7], cells[8], cells[15] });
            NeedForm(cells[9], "SMOL|PLEM|TECK");
            Need(cells[7] == "1" || m_Buildings.contains(cells[11]), "{} can't be built", cells[11]);
        });
    }

    void Levels(const std::string& file, const char* separator, int first)
    {
        EachRow(file, separator, [&, level = first](const Cells& cells) mutable {
            if (!NeedFilled(cells, 3))
                return;
            Need(cells[0] == std::to_string(level), "level {} expected", level);
            ++level;
            for (size_t column : { 1, 2 })
                NeedForm(cells[column], "\\d{1,3}(,\\d{3})*|\\d+");
        });
    }

    // ---- Progression

    void Achievements()
    {
        auto store = PlayerPreferenceInterface::Instance();
        std::set<std::string> stages;
        std::map<std::string, double> targets; // the last one of each category
        EachRow("Progression/achievements.csv", ",\t", [&](const Cells& cells) {
            if (!Need(cells.size() >= 8, "fewer than 8 cells"))
                return;
            const std::string &category = cells[2], &target = cells[3], &kind = cells[5];
            NeedForm(cells[0], "STAGE_.*"); // a key among the preferences
            NeedNew(stages, cells[0]);
            Need(store->GetAchievementCategoryLevel(category) >= 0, "no category {}", category);
            if (category == "REACH_KOINAMOUNT")
                NeedForm(target, "\\d(\\.\\d+)?E\\+\\d\\d+"); // 1E6 would be read as 1
            else
                NeedNumber(target);
            double amount = std::atof(target.c_str());
            Need(amount > targets[category], "the target must rise");
            targets[category] = amount;
            NeedText(cells[4]);
            NeedNumber(cells[6]);
            NeedForm(kind, "GEMS|TROOPS|BUILDINGS");
            if (kind != "GEMS")
                NeedItem(cells[7], kind == "TROOPS");
        });
        constexpr size_t Categories = 51;
        Need(targets.size() == Categories, "{} of {} categories have stages", targets.size(), Categories);
    }

    void NeedIcon(const std::string& name)
    {
        Need(bool(PrefabDataManager::Instance()->GetAchievementIconSpriteWithName(name)), "no icon {}", name);
    }

    void Dailies()
    {
        int count = 0;
        EachRow("Progression/dailies.csv", ",", [&](const Cells& cells) {
            if (!NeedFilled(cells, 7))
                return;
            ++count;
            NeedIcon(cells[6]);
            Need(cells[0] == fmt::format("DAILYQUEST_{:03}", count), "DAILYQUEST_{:03} expected", count);
            NeedText(cells[1]);
            NeedText(cells[2]);
            NeedNumber(cells[3]);
            NeedNumber(cells[5]);
        });
        Need(count == 6, "{} of 6 tasks", count);
    }

    void Quests()
    {
        std::set<std::string> seen;
        EachRow("Progression/quests.csv", ",", [&](const Cells& cells) {
            if (!NeedFilled(cells, 9))
                return;
            const Measure* measure = NeedMeasure(cells[3]);
            bool isRate = measure && measure->rate;
            NeedIcon(cells[8]);
            NeedNew(seen, cells[0]);
            Need(PlayerPreferenceInterface::Instance()->GetQuestProgress(cells[0]) >= 0, "no quest {}", cells[0]);
            NeedForm(cells[1], "START|\\d+");
            NeedText(cells[2] + "_DESC");
            NeedForm(cells[4], isRate ? "[1-9]\\d{0,2}(\\.\\d{3})*" : "[1-9]\\d*");
            NeedNumber(cells[5], isRate ? 2 : 1);
            NeedForm(cells[6], "GEMS");
            NeedNumber(cells[7]);
        });
        Need(seen.size() > 3, "three are active and one has to follow");
    }

    void Dialogues()
    {
        EachRow("Progression/dialogues.txt", "\t", [&](const Cells& cells) {
            if (cells[0] == "script" || !NeedFilled(cells, 6))
                return;
            NeedText(cells[1]);
            NeedText(cells[2]);
            NeedForm(cells[3], "-1|0|1");
            for (const auto& who : { cells[4], cells[5] })
                Need(who == "DEFAULT" || Assets::Load<Sprite>("Dialogue/" + who), "nobody looks like {}", who);
            m_Scripts.insert(cells[0]);
            NeedForm(cells[4], "DEFAULT|PIP_.*");
            NeedForm(cells[5], "DEFAULT|(SMOL|COLL)_.*");
        });
    }

    void Stories()
    {
        std::string story;
        int stage = 0;
        EachRow("Progression/story-quests.txt", "\t", [&](const Cells& cells) {
            if (cells[0] == "quest" || !NeedFilled(cells, 18))
                return;
            stage = cells[5] == std::exchange(story, cells[5]) ? stage + 1 : 1;
            NeedForm(cells[5], "[0-9]"); // as many have a place among the preferences
            Need(cells[6] == std::to_string(stage), "stage {} expected", stage);
            NeedIcon(cells[2]);
            NeedText(cells[3]);
            NeedText(cells[4]);
            for (const auto& script : { cells[7], cells[9] })
                Need(script == "-" || m_Scripts.contains(script), "no dialogue {}", script);
            for (const auto& type : { cells[8], cells[10] })
                NeedNumber(type);
            NeedForm(cells[17], stage == 1 ? "[A-Z_]+ \\d+( [A-Z_]+ \\d+)*" : "-");
            NeedMeasure(cells[11]);
            NeedNumber(cells[12]);
            NeedForm(cells[13], "ANY|TOWERS|SILO_KOIN|(WATA|WINTA|FLAM|ROK|SHADO)TREE");
            if (cells[14] != "ANY")
                NeedItem(cells[14], true);
            NeedForm(cells[15], "KOINS|GEMS");
            NeedNumber(cells[16], 0);
        });
    }

    void Calendar(const std::string& file, int first, const char* kinds)
    {
        int calendar = first - 1, day = 0;
        EachRow(file, "\t", [&](const Cells& cells) {
            if (cells[0] == "m_CalendarId" || !NeedFilled(cells, 5))
                return;
            if (cells[0] != std::to_string(calendar)) {
                ++calendar;
                day = 0;
            }
            ++day;
            Need(cells[0] == std::to_string(calendar) && cells[1] == std::to_string(day),
                "day {} of calendar {} expected", day, calendar);
            NeedForm(cells[2], kinds);
            if (cells[2] == "TROOPS" || cells[2] == "BUILDINGS")
                NeedItem(cells[3], cells[2] == "TROOPS");
            NeedNumber(cells[4]);
        });
        Need(calendar > first, "more than one calendar is needed");
    }

    void Seasons()
    {
        std::string first, last; // of all, and of the season before
        EachRow("Progression/seasons.txt", "\t", [&](const Cells& cells) {
            if (cells[0] == "season" || !NeedFilled(cells, 3))
                return;
            Need(EnumFromName<CurrentSeason>(cells[0]).has_value(), "no season {}", cells[0]);
            for (size_t column : { 1, 2 })
                NeedForm(cells[column], "(0\\d|1[0-2])/[0-3]\\d");
            bool isOverNewYear = cells[2] < cells[1];
            Need(last < cells[1] && (!isOverNewYear || cells[2] < first), "seasons follow each other within a year");
            last = isOverNewYear ? "12/31" : cells[2];
            if (first.empty())
                first = cells[1];
        });
    }

    struct SeasonColumns {
        size_t kind, name, quantity, amount, required, cost;
    };
    void SeasonShop(const std::string& file, size_t count, SeasonColumns columns)
    {
        std::set<std::string> seen;
        EachRow(file, "\t", [&](const Cells& cells) {
            if (cells[0] == "number" || cells[0] == "m_ItemType" || cells[0] == "KEY" || cells[0] == "PREMIUM"
                || !NeedFilled(cells, count))
                return;
            const std::string &kind = cells[columns.kind], &name = cells[columns.name],
                              &required = cells[columns.required];
            NeedForm(kind, "SEASONAL|PACKAGE|TROOPS?|BUILDING");
            NeedNew(seen, name);
            if (name.starts_with("SHOP"))
                NeedText(name + "_NAME");
            else
                NeedItem(name, kind.starts_with("TROOP"));
            if (required != "-")
                NeedItem(required, required.starts_with("ZIM_TROOP"));
            NeedNumber(cells[columns.quantity]);
            NeedNumber(cells[columns.amount], 0);
            NeedNumber(cells[columns.cost]);
        });
        Need(!seen.empty(), "nothing to sell");
    }

    // ---- Shops

    void Store(const std::string& file)
    {
        EachRow(file, "\t", [&](const Cells& cells) {
            if (cells[0] == "m_RewardType" || !Need(cells.size() == 12, "needs 12 cells"))
                return;
            NeedForm(cells[0], "GEMS|TROOPS");
            NeedNew(m_Products, cells[1]);
            NeedText(cells[3]);
            NeedText(cells[5]);
            NeedForm(cells[6], "\\$\\d+\\.\\d\\d"); // its digits are the cents
            NeedForm(cells[7], "true|false");
            if (cells[7] == "true")
                NeedText(cells[8]);
            Need(bool(Assets::Load<Sprite>(cells[9])), "no picture {}", cells[9]);
            if (cells[0] == "TROOPS")
                NeedItem(cells[10], true);
            NeedNumber(cells[11]);
        });
    }

    void GemShop()
    {
        std::set<std::string> seen;
        EachRow("Shop/gem-shop.csv", ",", [&](const Cells& cells) {
            if (!NeedFilled(cells, 10))
                return;
            NeedForm(cells[0], "TROOPS|BUILDING");
            bool isTroop = cells[0] == "TROOPS";
            NeedItem(cells[5], isTroop);
            NeedNew(seen, cells[5]);
            bool triples = isTroop ? TroopDataManager::Instance()->IsGemTroop(cells[5])
                                   : BuildingDataManager::Instance()->IsGemBuilding(cells[5]);
            Need(triples, "{} is missing in the manager's m_GemItems", cells[5]);
            NeedNumber(cells[9]);
        });
    }

    void PatchNotes()
    {
        std::set<std::string> versions;
        EachRow("Progression/patch-notes.tsv", "\t", [&](const Cells& cells) {
            if (cells[0] == "device" || !NeedFilled(cells, 9))
                return;
            NeedNew(versions, cells[1]);
            Need(cells[2] == "NULL" || Assets::Load<Sprite>(cells[2]), "no picture {}", cells[2]);
        });
        Need(versions.contains(Device::Version), "nothing about {}", Device::Version);
    }

    std::string m_Place;
    std::vector<std::string> m_Faults;
    std::set<std::string> m_Buildings, m_Products, m_Scripts;
};

using TablesTest = GameTest;

TEST_F(TablesTest, EveryTableKeepsTheRulesOfItsReaders)
{
    for (const std::string& fault : TableCheck().Run())
        ADD_FAILURE() << "data/" << fault;
}

TEST_F(TablesTest, FaultsAreNamedWithFileAndLine)
{
    struct Fault {
        const char *file, *text, *complaint;
    } faults[] = {
        { "Tables/buildings.csv", "2,SMOL,,BUILD_SMOL_BARRACKS_ALL_01_2STAR,2,NORMAL,1,BLUE,0,None,0,1,-,-",
            "needs 14 filled cells" },
        { "Progression/achievements.csv",
            "STAGE_TAP_MANUAL_02,2,REACH_KOINAMOUNT,1E6,ACHIEVEMENT_TAP_MANUAL_DESC,GEMS,5,",
            "\"1E6\" is not of the form" },
        { "Progression/achievements.csv", "STAGE_TAP_MANUAL_01,2,TAP_MANUAL,500,ACHIEVEMENT_TAP_MANUAL_DESC,GEMS,5,",
            "STAGE_TAP_MANUAL_01 occurs twice" },
        { "Progression/achievements.csv",
            "STAGE_TAP_MANUAL_02,2,TAP_MANUAL,500,ACHIEVEMENT_TAP_MANUAL_DESC,TROOPS,1,ZIM_TROOP_NOBODY",
            "no template ZIM_TROOP_NOBODY" },
        { "Progression/calendars-daily.txt", "1002\t1\tGEMS\t-\t30", "day 1 of calendar 1001 expected" },
    };
    for (const Fault& fault : faults) {
        TableCheck check;
        check.m_ChangedFile = fault.file;
        check.m_ChangedLine = 2;
        check.m_ChangedText = fault.text;
        EXPECT_THAT(
            check.Run(), testing::Contains(testing::StartsWith(fmt::format("{}:2: {}", fault.file, fault.complaint))));
    }
    EXPECT_THAT(m_Log.TakeErrors(), testing::ElementsAre("Missing Localization String ID: ZIM_TROOP_NOBODY_NAME"));
}

TEST(SlipsTest, ALineThatCantBeReadCostsNoOther)
{
    LogWatch log;
    const std::string seasons
        = "season\tfirst day\tlast day\nSUMMER 07/01 07/28\nSPRNG\t02/25\t03/24\nEASTER\t3/29\t4/25\n"
          "\t\t\nCARNIVAL\t09/14\t10/11\nCHRISTMAS\t12/20\t01/05\n";
    const std::pair<const char*, CurrentSeason> days[] = {
        { "07/10", CurrentSeason::DEFAULT },
        { "10/11", CurrentSeason::CARNIVAL },
        { "12/19", CurrentSeason::DEFAULT },
        { "12/20", CurrentSeason::CHRISTMAS },
        { "01/05", CurrentSeason::CHRISTMAS },
        { "01/06", CurrentSeason::DEFAULT },
    };
    for (auto [day, season] : days) {
        EXPECT_EQ(EventResources::SeasonOf(seasons, day), season) << day;
        EXPECT_EQ(log.TakeErrors().size(), 4u);
    }

    auto shop
        = RealSeasonalShopItemList::ReadTable("m_ItemType\tm_TechName\nKEY\t2019SUMMER\nPREMIUM\nTROOP\tZIM_TROOP_A\n"
                                              "TROOP\tZIM_TROOP_B\t-\t40\t1\t-\tSMOL\tNONE\t0\t-\ttrue\t-\n"
                                              "TROOP\tZIM_TROOP_C\t-\t4O\t1\t-\tSMOL\tNONE\t0\t-\ttrue\t-\n\t\t\t\n");
    EXPECT_EQ(shop.m_SearchSeasonKey, "2019SUMMER");
    EXPECT_EQ(shop.m_TroopList.size(), 1u) << "none is free";
    EXPECT_EQ(log.TakeErrors().size(), 4u);
}

}
