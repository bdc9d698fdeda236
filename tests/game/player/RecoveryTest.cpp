#include "engine/base/Strings.h"
#include "game/online/MailManager.h"
#include "game/online/SocialNetworkManager.h"
#include "game/player/AccountRecovery.h"
#include "game/player/PlayerPreference.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "tests/FullDisk.h"
#include "tests/GameTest.h"
#include <fstream>

namespace {

class RecoveryTest : public GameTest {
protected:
    static UserAccountManager& Account() { return *UserAccountManager::Instance(); }
    static PlayerPreferenceInterface& Store() { return *PlayerPreferenceInterface::Instance(); }
    // An island with a copy, and beside it a new one on a device that has lost the first, and its own id with it.
    void LoseTheIsland()
    {
        Account().SetGems(77);
        Account().SetHQLevel(42);
        Account().SetFacilityLevel(5, 0);
        Account().IncrementPrestigeCurrency(9);
        Store().SetNumberOfPrestigeDone(2);
        AddUnits();
        Account().UpdateUserName("Miko");
        PlayerPreference::SetNameChanged(true);
        Wait(15);
        m_Id = Store().GetPlayerUserID();
        Quit();
        LoseAllButTheServer();
        std::filesystem::remove_all(m_Folder / "settings");
        StartGame();
        EXPECT_EQ(Account().GetGems(), 0);
        Wait(10);
        ASSERT_TRUE(IsShown("UI_ChooseAccount"));
    }
    static void AddUnits()
    {
        Account().AddPlacedBuilding(
            std::make_shared<BuildingCreatedData>(BuildingCreatedData { false, "BUILDING_SMOL_TREE_01" }));
        Account().AddPlacedTroop(
            std::make_shared<TroopCreatedData>(TroopCreatedData { false, "ZIM_TROOP_SMOL_PANDA_01" }));
    }
    void LoseAllButTheServer()
    {
        for (const auto& entry : std::filesystem::directory_iterator(m_Folder / "data"))
            if (entry.path().filename() != "Server")
                std::filesystem::remove_all(entry.path());
    }
    void ChooseTheCopy()
    {
        Tap("UI_ChooseAccount/Window/Islands/Cloud");
        Tap("UI_ChooseAccount/Window/Confirm");
        Tap("UI_ChooseAccountConfirm/Buttons/Confirm");
    }
    void PlayOnTheNewOne()
    {
        Account().SetGems(3);
        for (int i = 0; i < 2; ++i)
            AddUnits();
        WaitForDisk();
    }
    static void ExpectTheNewIsland()
    {
        EXPECT_EQ(Account().GetGems(), 3);
        EXPECT_EQ(Account().m_UserData.GetNumberOfBuildingsOwned(), 2);
        EXPECT_EQ(Account().m_UserData.GetNumberOfTroopsOwned(), 2);
    }
    void ExpectTheOldIsland()
    {
        EXPECT_EQ(Store().GetPlayerUserID(), m_Id);
        EXPECT_EQ(Account().GetGems(), 77);
        EXPECT_EQ(Account().GetHQLevel(), 42);
        EXPECT_EQ(Account().m_UserData.m_AllFacilityData[0].m_FacilityLevel, 5);
        EXPECT_EQ(Account().m_UserData.GetNumberOfBuildingsOwned(), 1);
        EXPECT_EQ(Account().m_UserData.GetNumberOfTroopsOwned(), 1);
        EXPECT_EQ(Store().GetNumberOfPrestigeDone(), 2);
        EXPECT_NE(Store().GetRecoveryModeStatus(), RecoveryModeEnum::START);
        EXPECT_FALSE(AccountRecovery::IsWaiting());
    }
    std::string m_Id;
};

TEST_F(RecoveryTest, ALostIslandIsChosenAndComesBack)
{
    Store().SetSeasonalCurrency(CurrentSeason::CHRISTMAS, 30);
    LoseTheIsland();
    EXPECT_THAT(TextOf("Islands/Cloud/Content/Holds"), testing::HasSubstr("42"));
    Store().SetStarterPackPurchased();
    ChooseTheCopy();
    Wait(8);
    ExpectTheOldIsland();
    EXPECT_EQ(Account().m_UserData.m_UserName, "Miko");
    EXPECT_TRUE(PlayerPreference::GetNameChanged());
    EXPECT_EQ(Store().GetStarterPackPurchased(), 1);
    // Koins for the money of a past season, and for the time since.
    EXPECT_EQ(TextOf("UI_Popup/Title"), "THE SEASON IS OVER");
    Find("UI_Popup")->Destroy();
    Wait(1);
    EXPECT_EQ(TextOf("UI_Popup/Title"), "WELCOME BACK!");
    Wait(10); // and its copies go on
    EXPECT_FALSE(IsShown("UI_ChooseAccount"));
    Account().SetGems(78);
    Wait(10);
    std::ifstream copy(m_Folder / "data/Server/production" / ("users~" + m_Id + "~uad.txt"));
    UserData player;
    EXPECT_TRUE(player.LoadUserDataFromServer({ std::istreambuf_iterator<char>(copy), {} }));
    EXPECT_EQ(player.m_Gems, 78);
}

TEST_F(RecoveryTest, TheNewIslandIsKeptUnderAnIdOfItsOwn)
{
    LoseTheIsland();
    Account().SetGems(3);
    Tap("UI_ChooseAccount/Window/Confirm");
    Tap("UI_ChooseAccountConfirm/Buttons/Cancel");
    Tap("UI_ChooseAccount/Window/Confirm");
    Tap("UI_ChooseAccountConfirm/Buttons/Confirm");
    Wait(15);
    EXPECT_EQ(Account().GetGems(), 3);
    EXPECT_NE(Store().GetPlayerUserID(), m_Id);
    EXPECT_TRUE(std::filesystem::exists(m_Folder / "data/Server/production" / ("users~" + m_Id + "~uad.txt")));
    Quit();
    StartGame();
    Wait(10);
    EXPECT_FALSE(IsShown("UI_ChooseAccount"));
}

TEST_F(RecoveryTest, BesideANewerCopyAnOldSaveIsThePlayersChoice)
{
    const auto save = m_Folder / "data/preferences.db", backup = m_Folder / "backup.db";
    Wait(10);
    Account().SetGems(1);
    const std::string id = Store().GetPlayerUserID();
    Quit();
    std::filesystem::copy(save, backup);
    StartGame();
    Account().SetGems(2);
    MailManager::Instance()->SendLocalMail(RewardTypeEnum::GEMS, 10, "LETTER_SOFA", "", "present");
    Wait(10);
    Quit();
    std::filesystem::rename(backup, save);
    for (bool isAsked : { true, false }) { // once
        StartGame();
        Wait(10);
        EXPECT_EQ(IsShown("UI_ChooseAccount"), isAsked);
        if (isAsked) {
            Tap("UI_ChooseAccount/Window/Confirm");
            Tap("UI_ChooseAccountConfirm/Buttons/Confirm");
            Quit(); // in the same moment
            continue;
        }
        EXPECT_EQ(Account().GetGems(), 1);
        EXPECT_NE(Store().GetPlayerUserID(), id);
        auto copies = m_Folder / "data/Server/production";
        std::ifstream letters(copies / ("mails~mail_" + Store().GetPlayerUserID() + ".txt"));
        EXPECT_THAT(std::string(std::istreambuf_iterator<char>(letters), {}), testing::HasSubstr("present"));
        std::ifstream other(copies / ("users~" + id + "~uad.txt"));
        UserData left;
        EXPECT_TRUE(left.LoadUserDataFromServer({ std::istreambuf_iterator<char>(other), {} }));
        EXPECT_EQ(left.m_Gems, 2);
        Quit();
    }
}

TEST_F(RecoveryTest, TheTutorialWaitsForTheChoice)
{
    m_FirstTutorialStage = 0;
    LoseTheIsland();
    PressBackKey(); // is no answer
    Wait(1);
    EXPECT_FALSE(IsShown("UI_Dialogue"));
    DoubleClick("UI_ChooseAccount/Window/Confirm", 0.45); // the next question stands where this one stood
    EXPECT_THAT(
        TextOf("UI_ChooseAccountConfirm/Card/Content/Holds"), testing::HasSubstr("42")); // his own has not begun
    Step(0.3);
    Tap("UI_ChooseAccountConfirm/Buttons/Cancel");
    Tap("UI_ChooseAccount/Window/Islands/Current");
    Tap("UI_ChooseAccount/Window/Confirm");
    Tap("UI_ChooseAccountConfirm/Buttons/Confirm");
    EXPECT_TRUE(IsShown("UI_Dialogue"));
}

TEST_F(RecoveryTest, AnIslandOfAnOlderVersionGoesOnAndComesBack)
{
    for (bool isSaveLost : { false, true }) {
        SCOPED_TRACE(isSaveLost);
        Quit();
        std::filesystem::remove_all(m_Folder);
        std::filesystem::copy("tests/game/player/older-island", m_Folder, std::filesystem::copy_options::recursive);
        if (isSaveLost)
            LoseAllButTheServer();
        StartGame();
        Wait(10);
        if (isSaveLost) {
            ChooseTheCopy();
            Wait(8);
        }
        m_Id = "AB6660299523216808497";
        ExpectTheOldIsland();
        EXPECT_EQ(Account().m_UserData.GetSpecificTroopPlacedCount("ZIM_TROOP_SMOL_PANDA_01"), 1);
        EXPECT_EQ(Contains(Store().GetPaidPurchases(), "0123456789abcdef01234567"), !isSaveLost);
    }
}

// A server may be broken, or not the player's.
TEST_F(RecoveryTest, OnlyWhatCanBeTheIslandsComesFromACopy)
{
    constexpr std::pair<const char*, const char*> Changes[] = {
        { "\n{", "\n{\"seal\":\"x\",\"FBAccessToken\":\"x\",\"gameUID\":\"AB1\",\"Data/x\":\"\"," },
        { "\"start_tutorial\":6", "\"start_tutorial\":-7" }, { "\"AdsAvailable\":3", "\"AdsAvailable\":99999999999" },
        { "\"AdsAvailable\":3", "\"AdsAvail" }, // leaves the record alone, as of an older version
    };
    for (auto [text, other] : Changes) {
        Quit();
        std::filesystem::remove_all(m_Folder);
        StartGame();
        LoseTheIsland();
        auto place = m_Folder / "data/Server/production" / ("users~" + m_Id + "~uad.txt");
        std::ifstream file(place);
        std::string copy { std::istreambuf_iterator<char>(file), {} };
        ASSERT_TRUE(Contains(copy, text)) << text;
        ReplaceAll(copy, text, other);
        std::ofstream(place) << copy;
        ChooseTheCopy();
        Wait(8);
        Quit();
        StartGame();
        ExpectTheOldIsland();
        EXPECT_FALSE(SocialNetworkManager::IsLoggedIn());
    }
}

TEST_F(RecoveryTest, ACopyThatMakesNoSenseChangesNothing)
{
    LoseTheIsland();
    Account().SetGems(3);
    std::ofstream(m_Folder / "data/Server/production" / ("users~" + m_Id + "~uad.txt")) << "rubbish";
    ChooseTheCopy();
    Wait(5);
    EXPECT_EQ(OpenScreens(), "UI_Popup");
    EXPECT_EQ(Account().GetGems(), 3);
    Quit();
    StartGame();
    EXPECT_EQ(Account().GetGems(), 3);
}

TEST_F(RecoveryTest, LostAnswersAreAskedForAgainForAMinute)
{
    LoseTheIsland();
    Account().SetGems(3);
    Services::The().requests.m_BeforeAnswer = [] { return false; };
    ChooseTheCopy();
    Wait(50);
    EXPECT_EQ(OpenScreens(), "");
    Wait(20);
    EXPECT_EQ(OpenScreens(), "UI_Popup");
    EXPECT_EQ(Account().GetGems(), 3);
    Quit();

    StartGame();
    EXPECT_EQ(Account().GetGems(), 3);
    Wait(10);
    int count = 0;
    Services::The().requests.m_BeforeAnswer = [&] { return ++count % 2 == 0; };
    ChooseTheCopy();
    Wait(40);
    ExpectTheOldIsland();
    EXPECT_EQ(Store().GetStarterPackPurchased(), 0) << "he can still buy it";
}

// The disk is asked for a few dozen steps. After each the next start finds the one island or the other, and it is
// whole.
TEST_F(RecoveryTest, StoppedAnywhereItLeavesOneWholeIsland)
{
    Store().SetStarterPackPurchased();
    LoseTheIsland();
    PlayOnTheNewOne();
    Quit();
    auto saved = m_Folder.string() + "-saved";
    std::filesystem::copy(m_Folder, saved, std::filesystem::copy_options::recursive);
    bool isStopped = true;
    for (int lastStep = 0; isStopped; ++lastStep) {
        std::filesystem::remove_all(m_Folder);
        std::filesystem::copy(saved, m_Folder, std::filesystem::copy_options::recursive);
        StartGame();
        Wait(6);
        int steps = 0;
        isStopped = false;
        ChooseTheCopy();
        Services::The().disk.Wait();
        Services::The().disk.m_BeforeStep = [&](const std::string&) { return !(isStopped |= steps++ >= lastStep); };
        Wait(4);
        Kill();
        StartGame();
        SCOPED_TRACE(fmt::format("after step {}", lastStep));
        bool isNew = Account().GetGems() == 3;
        isNew ? ExpectTheNewIsland() : ExpectTheOldIsland();
        EXPECT_EQ(Store().GetStarterPackPurchased(), !isNew);
        Quit();
    }
    std::filesystem::remove_all(saved);
}

TEST_F(RecoveryTest, OnAFullDiskTheIslandPlayedSoFarStaysUntilThereIsRoom)
{
    for (bool isOfAnOlderVersion : { false, true })
        for (bool isKilled : { true, false }) {
            SCOPED_TRACE(fmt::format("older version {}, killed {}", isOfAnOlderVersion, isKilled));
            Quit();
            std::filesystem::remove_all(m_Folder);
            StartGame();
            LoseTheIsland();
            PlayOnTheNewOne();
            if (isOfAnOlderVersion) { // its record has no second line
                auto place = m_Folder / "data/Server/production" / ("users~" + m_Id + "~uad.txt");
                std::string record;
                std::getline(std::ifstream(place), record);
                std::ofstream(place) << record;
            }
            {
                FullDisk full;
                ChooseTheCopy();
                Wait(8);
                if (isKilled)
                    Kill();
            }
            EXPECT_THAT(m_Log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("Nothing is saved now")));
            if (!isKilled) {
                ExpectTheOldIsland();
                Frame();
                Quit();
            }
            StartGame();
            isKilled ? ExpectTheNewIsland() : ExpectTheOldIsland();
        }
}

}
