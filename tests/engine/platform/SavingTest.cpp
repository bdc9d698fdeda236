#include "engine/platform/Preferences.h"
#include "engine/platform/ProtectedStore.h"
#include "tests/FullDisk.h"
#include "tests/LogWatch.h"
#include <fstream>
#include <optional>
#include <sqlite3.h>
#include <sys/fsuid.h>

namespace {

class SavingTest : public testing::Test {
protected:
    // The player's disk as one run of the program sees it.
    struct Run {
        explicit Run(const std::filesystem::path& folder)
            : files(disk, folder)
            , preferences(disk, files, folder / "preferences.db")
        {
        }
        ~Run() { disk.Wait(); }
        Disk disk;
        FileStore files;
        Preferences preferences;
    };

    SavingTest() { std::filesystem::remove_all(m_Folder); }
    ~SavingTest() override { std::filesystem::remove_all(m_Folder); }
    void Overwrite(const std::string& path, const std::string& text) { std::ofstream(m_Folder / path) << text; }

    LogWatch m_Log;
    std::filesystem::path m_Folder = std::filesystem::temp_directory_path() / fmt::format("zimzim-saving-{}", getpid());
};

// A building is bought: the file gains it, the preferences pay for it.
TEST_F(SavingTest, AStopAtAnyMomentLeavesWholeFilesAndNeverTakesKoinsWithoutTheirBuilding)
{
    int states = 0;
    for (int lastStep = 0;; ++lastStep) {
        std::filesystem::remove_all(m_Folder);
        {
            Run before(m_Folder);
            before.files.Replace("Data/building.dat", "none");
            before.preferences.SetInt("Koins", 100);
            before.preferences.Flush();
        }
        auto cutOff = [&] { // what was not synced may be half there
            std::filesystem::resize_file(m_Folder / "Data/building.dat.new", 40);
        };
        std::string stoppedBefore;
        int steps = 0;
        {
            Run run(m_Folder);
            run.disk.Wait();
            run.disk.m_BeforeStep = [&](const std::string& step) {
                if (steps++ < lastStep)
                    return true;
                stoppedBefore = step;
                if (step.starts_with("sync Data"))
                    cutOff();
                return false;
            };
            run.preferences.SetInt("Koins", 5);
            run.files.Replace("Data/building.dat", "a tower");
            run.preferences.Flush();
        }
        std::optional<Run> after(m_Folder);
        auto buildings = after->files.Read("Data/building.dat");
        int koins = after->preferences.GetInt("Koins");
        SCOPED_TRACE("stopped before: " + stoppedBefore);
        EXPECT_TRUE(buildings);
        EXPECT_TRUE(buildings.value == "none" || buildings.value == "a tower");
        EXPECT_TRUE(koins == 100 || (koins == 5 && buildings.value == "a tower"));
        ++states;

        after->disk.m_BeforeStep = [&](const std::string& step) { // the next save is stopped too
            if (step.starts_with("sync Data"))
                cutOff();
            return !step.starts_with("sync Data");
        };
        after->files.Replace("Data/building.dat", "two towers");
        after.emplace(m_Folder);
        EXPECT_EQ(after->files.Read("Data/building.dat").value, buildings.value);
        if (stoppedBefore.empty()) {
            EXPECT_EQ(koins, 5);
            break;
        }
    }
    EXPECT_GE(states, 7);
}

TEST_F(SavingTest, ADamagedFileGivesItsLastGoodCopyAndIsNeverTakenForNone)
{
    std::optional<Run> run(m_Folder);
    EXPECT_EQ(run->files.Read("troop.dat").outcome, Outcome::Absent);
    run->files.Replace("troop.dat", "first");
    run->files.Replace("troop.dat", "second");
    run->disk.Wait();
    Overwrite("troop.dat", "rubbish\n");
    EXPECT_EQ(run->files.Read("troop.dat").value, "first");
    run->files.Replace("troop.dat", "third");
    EXPECT_EQ(run->files.Read("troop.dat").value, "third");

    Overwrite("troop.dat", "");
    Overwrite("troop.dat.last", "");
    EXPECT_EQ(run->files.Read("troop.dat").outcome, Outcome::Failed);
    run.emplace(m_Folder);
    EXPECT_EQ(run->files.Read("troop.dat").outcome, Outcome::Failed); // at the next start too

    for (const char* path : { "../troop.dat", "/etc/passwd", "a/../../b", "" })
        EXPECT_THROW(run->files.Replace(path, ""), std::invalid_argument) << path;
}

TEST_F(SavingTest, PreferencesKeepTheirKindsAndOutliveADamagedDatabase)
{
    std::optional<Run> run(m_Folder);
    run->preferences.SetInt("whole", -7);
    run->preferences.SetFloat("real", 5);
    run->preferences.SetText("text", std::string("a\0'b\n", 5));
    run->preferences.SetInt("gone", 1);
    run->preferences.Flush();
    run->preferences.Delete("gone");
    run->preferences.Flush();
    for (const auto& rubbish : { std::string(), std::string(5000, 'x'), std::string(5000, 'x') }) {
        run.emplace(m_Folder);
        EXPECT_EQ(run->preferences.GetInt("whole"), -7);
        EXPECT_EQ(run->preferences.GetFloat("real"), 5);
        EXPECT_EQ(run->preferences.GetText("text"), std::string("a\0'b\n", 5));
        EXPECT_EQ(run->preferences.GetInt("text", 3), 3); // another kind
        EXPECT_FALSE(run->preferences.Has("gone"));
        run.reset();
        Overwrite("preferences.db", rubbish);
    }
    Overwrite("preferences.db.last", std::string(5000, 'x'));
    run.emplace(m_Folder);
    EXPECT_THAT(m_Log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("No good copy")));
    run->preferences.SetInt("whole", 1);
    run->preferences.SetText("Data/troop.dat", "a panda");
    run->preferences.Flush();
    run->preferences.DeleteAll();
    run->preferences.SetInt("new", 2);
    run->preferences.SetText("Data/troop.dat", "");
    run->preferences.Flush();
    run.reset();
    for (const char* file : { "preferences.db.last", "Data/troop.dat.last" })
        EXPECT_FALSE(std::filesystem::exists(m_Folder / file)) << "nobody comes back from a wipe";
    run.emplace(m_Folder);
    EXPECT_FALSE(run->preferences.Has("whole"));
    EXPECT_EQ(run->preferences.GetInt("new"), 2);
}

TEST_F(SavingTest, AChangedByteGivesTheLastGoodCopy)
{
    std::optional<Run> run(m_Folder);
    run->preferences.SetInt("level", 40);
    auto change = [&](const char* statement) { // the database stays sound
        run->preferences.Flush();
        run.reset();
        sqlite3* database = nullptr;
        ASSERT_EQ(sqlite3_open((m_Folder / "preferences.db").c_str(), &database), SQLITE_OK);
        EXPECT_EQ(sqlite3_exec(database, statement, nullptr, nullptr, nullptr), SQLITE_OK);
        sqlite3_close(database);
        run.emplace(m_Folder);
    };
    change("DELETE FROM preferences WHERE key = 'seal'"); // as it was before there were seals
    EXPECT_EQ(run->preferences.GetInt("level"), 40);
    run->preferences.SetInt("gems", 5);
    change("UPDATE preferences SET value = 1 WHERE key = 'level'");
    EXPECT_EQ(run->preferences.GetInt("level"), 40);
    EXPECT_TRUE(std::filesystem::exists(m_Folder / "preferences.db.damaged"));
}

TEST_F(SavingTest, NoByteOfItsHeadCanMakeTheDatabaseUseless)
{
    std::optional<Run> run(m_Folder);
    run->preferences.SetInt("level", 40);
    run->preferences.Flush();
    run.emplace(m_Folder); // makes the last good copy
    for (int place = 0; place < 100; ++place) {
        SCOPED_TRACE(place);
        run.reset();
        std::fstream(m_Folder / "preferences.db").seekp(place).put(8);
        run.emplace(m_Folder);
        ASSERT_EQ(run->preferences.GetInt("level"), 40);
        run->preferences.SetInt("place", place);
        run->preferences.Flush();
        run.emplace(m_Folder);
        ASSERT_EQ(run->preferences.GetInt("place"), place);
    }
}

TEST_F(SavingTest, AFullDiskHidesNoSaveAndGetsWhatItRefusedOnceThereIsRoom)
{
    std::optional<Run> run(m_Folder);
    run->preferences.SetInt("level", 40);
    run->preferences.SetInt("old", 1);
    run->preferences.Flush();
    run.emplace(m_Folder); // makes the last good copy
    run.reset();
    {
        FullDisk full;
        run.emplace(m_Folder);
        EXPECT_EQ(run->preferences.GetInt("level"), 40);
        EXPECT_FALSE(run->disk.TakeRefusal());
        run->preferences.DeleteAll();
        run->preferences.SetInt("gems", 5);
        run->preferences.SetInt("level", 1);
        for (int save = 0; save < 2; ++save) {
            run->preferences.Commit();
            run->preferences.Flush();
            run->disk.Wait();
        }
        EXPECT_FALSE(WriteFile(m_Folder / "copy", "text", true));
    }
    EXPECT_THAT(m_Log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("File too large")));
    EXPECT_FALSE(std::filesystem::exists(m_Folder / "copy.new")) << "a half one takes room that others need";
    EXPECT_TRUE(std::filesystem::exists(m_Folder / "preferences.db.last")) << "until the wipe is saved";
    EXPECT_TRUE(run->disk.TakeRefusal());
    EXPECT_FALSE(run->disk.TakeRefusal()) << "the player is told once";
    run->preferences.SetInt("level", 2);
    run->preferences.Flush();
    run.emplace(m_Folder);
    EXPECT_FALSE(run->preferences.Has("old"));
    EXPECT_EQ(run->preferences.GetInt("gems"), 5);
    EXPECT_EQ(run->preferences.GetInt("level"), 2);
}

TEST_F(SavingTest, NoKoinsArePaidForABuildingThatTheDiskRefused)
{
    std::optional<Run> run(m_Folder);
    auto obstacle = m_Folder / "Data/building.dat.new";
    auto buy = [&](const char* building, int koins) {
        std::filesystem::create_directories(obstacle / "full");
        run->files.Replace("Data/building.dat", building);
        run->preferences.SetInt("Koins", koins);
        run->preferences.Flush();
        run->disk.Wait();
        EXPECT_THAT(m_Log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("Is a directory")));
    };
    run->preferences.SetInt("Koins", 100);
    run->preferences.Flush();
    buy("a tower", 5);
    run.emplace(m_Folder);
    EXPECT_EQ(run->preferences.GetInt("Koins"), 100);

    buy("a mill", 7);
    std::filesystem::remove_all(obstacle);
    run->preferences.SetInt("gems", 1); // the next save takes it along
    run->preferences.Flush();
    run.emplace(m_Folder);
    EXPECT_EQ(run->files.Read("Data/building.dat").value, "a mill");
    EXPECT_EQ(run->preferences.GetInt("Koins"), 7);
}

TEST_F(SavingTest, NothingIsWrittenWhileTheSaveCannotBeOpened)
{
    std::optional<Run> run(m_Folder);
    run->files.Replace("Data/building.dat", "a tower");
    run->preferences.SetInt("level", 40);
    run->preferences.Flush();
    run.reset();
    auto save = m_Folder / "preferences.db", elsewhere = m_Folder / "elsewhere";
    std::filesystem::rename(save, elsewhere);
    std::filesystem::create_directory(save);
    run.emplace(m_Folder);
    EXPECT_THAT(m_Log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("unable to open")));
    EXPECT_TRUE(run->disk.TakeRefusal());
    run->files.Replace("Data/building.dat", "nothing");
    run->preferences.SetInt("level", 1);
    run->preferences.Flush();
    run.reset();
    std::filesystem::remove(save);
    std::filesystem::rename(elsewhere, save);
    run.emplace(m_Folder);
    EXPECT_EQ(run->files.Read("Data/building.dat").value, "a tower");
    EXPECT_EQ(run->preferences.GetInt("level"), 40);
}

TEST_F(SavingTest, AfterAKillAReadOnlyDiskStillShowsTheProgress)
{
    constexpr unsigned Nobody = 65534;
    auto killed = m_Folder / "killed";
    {
        Run run(m_Folder);
        run.preferences.SetInt("level", 40);
        run.preferences.Flush();
        run.disk.Wait();
        std::filesystem::create_directory(killed);
        for (const char* name : { "preferences.db", "preferences.db-wal" }) {
            std::filesystem::copy_file(m_Folder / name, killed / name);
            std::filesystem::permissions(killed / name, std::filesystem::perms(0444));
        }
    }
    std::filesystem::permissions(killed, std::filesystem::perms(0555));
    int user = setfsuid(Nobody); // the administrator may write everywhere
    std::optional<Run> run(killed);
    EXPECT_EQ(run->preferences.GetInt("level"), 40);
    EXPECT_EQ(m_Log.TakeErrors().size(), 1u);
    EXPECT_TRUE(run->disk.TakeRefusal());
    run.reset();
    setfsuid(unsigned(user));
    std::filesystem::permissions(killed, std::filesystem::perms(0755));
}

TEST_F(SavingTest, SecretsAreUnreadableOnTheDisk)
{
    {
        Run run(m_Folder);
        ProtectedStore secrets(run.files, m_Folder / "settings/key");
        {
            FullDisk full;
            secrets.Set("token", "xyzzy-1234");
            run.disk.Wait();
        }
        run.preferences.SetInt("gems", 1); // the next save takes the secret along
        run.preferences.Flush();
    }
    EXPECT_EQ(m_Log.TakeErrors().size(), 1u);
    for (const auto& entry : std::filesystem::recursive_directory_iterator(m_Folder)) {
        if (entry.is_directory())
            continue;
        std::ifstream file(entry.path());
        std::string text { std::istreambuf_iterator<char>(file), {} };
        EXPECT_EQ(text.find("xyzzy"), text.npos) << entry.path();
    }
    Run run(m_Folder);
    ProtectedStore secrets(run.files, m_Folder / "settings/key");
    EXPECT_EQ(secrets.Get("token"), "xyzzy-1234");
    secrets.Set("other", "1");
    secrets.Set("token", "");
    run.disk.Wait();
    Overwrite("secrets.dat", "rubbish"); // its last copy has forgotten the token as well
    EXPECT_EQ(ProtectedStore(run.files, m_Folder / "settings/key").Get("other"), "1");
    EXPECT_EQ(ProtectedStore(run.files, m_Folder / "settings/key").Get("token"), "");
    Overwrite("settings/key", "another key, of thirty-two bytes");
    EXPECT_EQ(ProtectedStore(run.files, m_Folder / "settings/key").Get("other"), "");
}

}
