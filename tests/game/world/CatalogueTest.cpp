#include "game/core/GlobalEvents/HQ.h"
#include "game/player/UserAccountManager.h"
#include "game/troops/TroopDataManager.h"
#include "game/troops/TroopMappingData.h"
#include "game/world/BuildingDataManager.h"
#include "tests/GameTest.h"

namespace {

class CatalogueTest : public GameTest {
protected:
    UserAccountManager& Player() { return *UserAccountManager::Instance(); }
    bool IsUnlocked(const std::string& name)
    {
        if (auto building = BuildingDataManager::Instance()->FindRow(name))
            return building->IsBuildingUnlocked();
        return TroopDataManager::Instance()->GetUnlockData(name).IsTroopUnlocked();
    }
};

TEST_F(CatalogueTest, RowsTellWhatABuildingIsAndWhatItNeeds)
{
    auto rows = ReadCatalogue<BuildingUnlockData>(
        "1,-,-,BUILD_PLEM_BARRACKS_ALL_01_1STAR_VIOLET,-,SEASONAL,0,-,1,Upgrade HQ,50,-,-,-\r\n"
        "\n"
        "2,-,-,ZIM_BUILD_2019EASTER_TECK_PORT_SUGARED,-,SEASONAL ,1,-,0,Build "
        "first,-,2,BUILD_SMOL_BARRACKS_ALL_01_1STAR,-\n"
        "3,-,,BUILD_ALL_TREE_WATA_LO_1STAR,-,NORMAL,1,-,0,None,-,-,-,-\n"
        "4,-,-,BUILD_ALL_TREE_WATA_LO_1STAR,-,NORMAL,yes,-,0,None,-,-,-,-\n"
        "5,-,-,BUILD_ALL_TREE_WATA_LO_1STAR,-,NORMAL,1,-,0,None,-,-,-,-\n");
    EXPECT_EQ(m_Log.TakeErrors().size(), 2u);
    ASSERT_EQ(rows.size(), 5u);
    EXPECT_TRUE(rows[0].m_Seasonal && rows[0].m_Unlocked && !rows[0].m_AddToCount);
    EXPECT_TRUE(rows[0].m_Race == TroopRace::PLEM && rows[0].m_Colour == ColourType::VIOLET);
    EXPECT_EQ(rows[0].m_UnlockConditionText, "Requires HQ Lvl 50");
    EXPECT_FALSE(rows[1].m_Seasonal);
    EXPECT_TRUE(rows[1].m_Race == TroopRace::TECK && rows[1].m_Colour == ColourType::RED); // as it is written
    EXPECT_THAT(rows[1].m_UnlockConditionText, testing::StartsWith("Build 2x "));
    EXPECT_EQ(rows[2].m_TechnicalName + rows[3].m_TechnicalName, ""); // in their places, but empty
    EXPECT_TRUE(rows[4].IsBuildingUnlocked());

    Player().AddOwnedBuilding("BUILD_SMOL_BARRACKS_ALL_01_1STAR");
    EXPECT_FALSE(rows[1].IsBuildingUnlocked());
    Player().AddOwnedBuilding("BUILD_SMOL_BARRACKS_ALL_01_1STAR");
    EXPECT_TRUE(rows[1].IsBuildingUnlocked());
    Player().SetHQLevel(49);
    EXPECT_FALSE(rows[0].IsBuildingUnlocked());
    Player().SetHQLevel(50);
    EXPECT_TRUE(rows[0].IsBuildingUnlocked());
}

TEST_F(CatalogueTest, EachPurchaseRaisesThePriceAndARestartAgrees)
{
    auto buildings = BuildingDataManager::Instance();
    int bought = 0;
    for (int price : { 3500, 12250, 42875, 150062, 525217 }) {
        EXPECT_EQ(buildings->GetNextBuildingCost(), ZimzimNumber(price));
        buildings->IncrementUpgradeCost();
        Player().SetTotalBuildingBought(++bought);
    }
    ZimzimNumber grown = buildings->GetNextBuildingCost();
    buildings->StartLoadingCostData();
    EXPECT_EQ(buildings->GetNextBuildingCost(), grown);
    Player().SetTotalBuildingBought(std::numeric_limits<int>::max()); // a damaged count: some price, and soon
    buildings->StartLoadingCostData();
    EXPECT_GT(buildings->GetNextBuildingCost(), grown);
}

TEST_F(CatalogueTest, WhatTheTutorialAnnouncesCanBeBought)
{
    const std::string barracks = "BUILD_SMOL_BARRACKS_ALL_01_1STAR";
    for (const std::string colour : { "", "_RED" }) {
        EXPECT_TRUE(IsUnlocked(barracks + colour));
        Player().AddOwnedBuilding(barracks + colour);
    }
    Player().SetHQLevel(25);
    for (const char* name : { "BUILD_PLEM_BARRACKS_ALL_01_1STAR", "BUILD_PLEM_BARRACKS_ALL_01_1STAR_RED",
             "BUILD_PLEM_BARRACKS_ALL_01_1STAR_VIOLET", "BUILD_SMOL_BARRACKS_ALL_01_2STAR",
             "BUILD_SMOL_BARRACKS_ALL_01_2STAR_RED", "TROOP_SMOL_02_1STAR", "TROOP_SMOL_03_1STAR",
             "TROOP_SMOL_04_1STAR", "TROOP_SMOL_02_1STAR_RED", "TROOP_SMOL_03_1STAR_RED", "TROOP_SMOL_04_1STAR_RED" })
        EXPECT_TRUE(IsUnlocked(name)) << name;
}

TEST_F(CatalogueTest, ALevelOfTheHQAnnouncesItsBuildingsOnce)
{
    auto messagesAt = [&](int level) {
        Player().SetHQLevel(level);
        GlobalEvents::SendHQLevelChangedEvent();
        Frame();
        std::string texts;
        for (const auto& message : Find("Messages")->Children())
            if (auto text = message->GetInChildren<Text>(); text->GetText().starts_with("Unlocked"))
                texts += text->GetText();
        return texts;
    };
    EXPECT_EQ(messagesAt(49), "");
    std::string first = messagesAt(54); // 50, 52 and 54 open something
    EXPECT_EQ(first, "Unlocked 3 new items!");
    EXPECT_EQ(messagesAt(1), first); // a prestige
    EXPECT_EQ(messagesAt(54), first);
}

TEST_F(CatalogueTest, EveryTroopThatGemsBuyHasARow)
{
    for (const auto& name : TroopDataManager::Instance()->m_GemItems)
        EXPECT_EQ(TroopDataManager::Instance()->GetUnlockData(name).m_TechnicalName, name);
}

TEST_F(CatalogueTest, ATroopsNameTellsItsPeopleNumberAndStars)
{
    auto troop = Find("Canvas")->Add<TroopMappingData>();
    troop->SetupFromName("TROOP_SPECTECK_12_5STAR");
    EXPECT_EQ(std::tuple(troop->m_Race, troop->m_Number, troop->m_StarRating), std::tuple(TroopRace::SPECTECK, 12, 5));
    troop->SetupFromName("TROOP_ELF_01_HERO"); // nobody knows them
    EXPECT_EQ(std::tuple(troop->m_Race, troop->m_Number, troop->m_StarRating), std::tuple(TroopRace::SMOL, 1, 5));
    for (const char* name : { "TROOP_PLEM_02_1STAR_VIOLET", "TROOP_PLEM_two_1STAR", "" })
        troop->SetupFromName(name);
    EXPECT_EQ(std::tuple(troop->m_Race, troop->m_Number), std::tuple(TroopRace::SMOL, 1));
    EXPECT_EQ(m_Log.TakeErrors().size(), 4u);
}

}
