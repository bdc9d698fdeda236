#include "game/core/GlobalEvents/Loading.h"
#include "game/core/GlobalEvents/Player.h"
#include "game/core/Global_TransitionManager.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "tests/GameTest.h"
#include <fstream>
#include <sanitizer/allocator_interface.h>

namespace {

class AccountTest : public GameTest {
protected:
    void SetUp() override { GlobalEvents::OnPlayerDataLoaded.Add(m_Count); }
    ~AccountTest() override { GlobalEvents::OnPlayerDataLoaded.Remove(m_Count); }
    static UserAccountManager& Account() { return *UserAccountManager::Instance(); }
    static PlayerPreferenceInterface& Store() { return *PlayerPreferenceInterface::Instance(); }
    static size_t BuildingCount() { return Account().m_UserData.m_AllBuildingData.m_AllCreatedBuildingData.size(); }
    static void AddBuilding()
    {
        auto building = std::make_shared<BuildingCreatedData>();
        building->m_TechName = "BUILDING_SMOL_TREE_01";
        Account().AddPlacedBuilding(building);
    }

    int m_Loaded = 0;
    Callback<UserData&> m_Count { [this](UserData&) { ++m_Loaded; } };
};

TEST_F(AccountTest, ANewPlayerIsSetUpOnceAndFoundAgainHoweverTheGameEnds)
{
    StartGame();
    EXPECT_EQ(m_Loaded, 1);
    EXPECT_EQ(Account().GetUID(), "-1");
    GlobalEvents::SendConnectionInitEvent(); // a signal that comes again
    EXPECT_EQ(m_Loaded, 1);

    Account().SetGems(11);
    Frame();
    Services::The().SaveAll();
    Kill();
    StartGame();
    EXPECT_EQ(Account().GetGems(), 11);

    Leave();
    Kill(); // left games may be ended at any time
    StartGame();
    Account().SetGems(12); // in the frame of quitting
    Quit();
    StartGame();
    EXPECT_EQ(Account().GetGems(), 12);
    EXPECT_EQ(m_Loaded, 4);
}

TEST_F(AccountTest, ASlowDiskGetsManyFramesAtOnce)
{
    StartGame();
    Disk& disk = Services::The().disk;
    disk.Wait();
    std::mutex turning;
    int writes = 0;
    disk.m_BeforeStep = [&](const std::string& step) {
        std::lock_guard wait(turning);
        writes += step == "write preferences";
        return true;
    };
    {
        std::lock_guard slow(turning);
        for (int gems = 1; gems <= 50; ++gems) {
            Account().SetGems(gems);
            Frame();
        }
    }
    Services::The().SaveAll();
    EXPECT_LE(writes, 3);
    Kill();
    StartGame();
    EXPECT_EQ(Account().GetGems(), 50);
}

TEST_F(AccountTest, WhatChangesLastInTheFrameOfARestartIsKept)
{
    StartGame();
    m_Engine->m_World.m_Hooks.sound = [&] { // nearly at the end of a frame
        m_Engine->m_World.m_Hooks.sound = nullptr;
        Account().SetGems(7);
        Global_TransitionManager::Instance()->LoadLoadingScene();
    };
    Step(1.5);
    EXPECT_EQ(m_Loaded, 2);
    EXPECT_EQ(Account().GetGems(), 7);
}

TEST_F(AccountTest, AnotherEnvironmentAndAnInterruptedWipeBeginAnew)
{
    auto play = [&] {
        StartGame();
        EXPECT_NE(Account().GetGems(), 5);
        EXPECT_EQ(BuildingCount(), 0u);
        Account().SetGems(5);
        AddBuilding();
        Frame();
    };
    play();
    Store().SetLastEnv(eHost::SANDBOX);
    Quit();
    play();
    Store().SetRecoveryModeStatus(RecoveryModeEnum::START);
    Quit();
    play();
    EXPECT_EQ(Store().GetRecoveryModeStatus(), RecoveryModeEnum::NONE);

    Services::The().preferences.SetText("lastEnvConnect", "nonsense"); // no reason to delete anything
    Quit();
    StartGame();
    EXPECT_EQ(Account().GetGems(), 5);
    EXPECT_EQ(BuildingCount(), 1u);
}

TEST_F(AccountTest, AWipeThatIsStoppedAnywhereLeavesTheOldPlayerOrAWholeNewOne)
{
    for (int lastStep = 0, stopped = true; stopped; ++lastStep) {
        std::filesystem::remove_all(m_Folder);
        StartGame();
        Account().SetGems(5);
        AddBuilding();
        Frame();
        Store().SetLastEnv(eHost::SANDBOX);
        Quit();

        stopped = false;
        StartProgram();
        Services::The().disk.Wait();
        int steps = 0;
        Services::The().disk.m_BeforeStep = [&](const std::string&) { return !(stopped |= steps++ >= lastStep); };
        Step(1);
        Quit();

        StartGame(); // wipes again where that was not done
        EXPECT_NE(Account().GetGems(), 5) << "stopped after step " << lastStep;
        EXPECT_EQ(BuildingCount(), 0u) << "stopped after step " << lastStep;
        Quit();
    }
}

TEST_F(AccountTest, DamagedValuesDoNotKeepTheGameFromStarting)
{
    StartGame();
    Quit();
    StartProgram();
    Preferences& stored = Services::The().preferences;
    stored.SetInt("HQLVL", -7);
    stored.SetInt("ZIM_FAC_CAVE", 2'000'000'000);
    stored.SetInt("local_totalTroopBoughtCount", 2'000'000'000);
    stored.SetText("local_LastUpdated", "nan");
    stored.SetText("local_Koins_Value", "-5.000");
    stored.SetInt("local_Koins_Exponent", 2'000'000'000);
    stored.SetInt("local_Gems", -7);
    stored.SetInt("available_prestige_currency", -7);
    stored.SetInt("start_tutorial", -7);
    stored.SetInt("seasonal_currency_DEFAULT", -7);
    stored.SetInt("seasonal_currency_SPRING", -7);
    stored.SetInt("privacy_policy_read", 1);
    Step(1.5);
    ASSERT_TRUE(Account().IsUserDataReady());
    EXPECT_EQ(Account().GetHQLevel(), 1);
    EXPECT_GE(Account().GetKoins(), 0);
    EXPECT_GE(Account().GetGems(), 0);
    EXPECT_GE(Account().GetAvailablePrestigeCurrency(), 0);
    EXPECT_GE(Account().GetSeasonalCurrency(), 0);
}

TEST_F(AccountTest, ADamagedBuildingFileNeverBecomesAnEmptyIsland)
{
    StartGame();
    AddBuilding();
    Frame();
    Services::The().SaveAll();
    AddBuilding();
    Quit();
    std::ofstream(m_Folder / "data/Data/building.dat") << "rubbish";
    StartGame();
    EXPECT_EQ(BuildingCount(), 1u); // as in the copy before the last
}

TEST_F(AccountTest, ThePlayerIsToldOnceThatNothingIsSaved)
{
    StartGame();
    std::filesystem::create_directories(m_Folder / "data/Data/building.dat.new/full");
    for (bool isTold : { true, false }) {
        AddBuilding();
        Step(0.1);
        Services::The().SaveAll();
        Step(1.2);
        EXPECT_EQ(OpenScreens(), isTold ? "UI_Popup" : "");
        if (isTold)
            Tap("UI_Popup/Centre/Button");
        Step(0.5);
    }
    EXPECT_THAT(m_Log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("building.dat: Is a directory")));
}

TEST_F(AccountTest, TenRestartsLeaveNothingBehind)
{
    StartGame();
    auto restart = [&] {
        Global_TransitionManager::Instance()->LoadLoadingScene();
        Step(1.5);
        ASSERT_TRUE(UserAccountManager::HasInstance() && Account().IsUserDataReady());
    };
    restart();
    restart(); // by now all that is made once is there
    auto count = [&] { return m_Engine->m_World.FindAll<Component>(true).size(); };
    size_t components = count(), bytes = __sanitizer_get_current_allocated_bytes();
    for (int i = 0; i < 10; ++i)
        restart();
    EXPECT_EQ(count(), components);
    constexpr size_t Noise = 64 << 10;
    EXPECT_LT(__sanitizer_get_current_allocated_bytes(), bytes + Noise);
    EXPECT_EQ(m_Loaded, 13);
}

}
