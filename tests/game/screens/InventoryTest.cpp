#include "game/core/GlobalEvents/Buildings.h"
#include "game/core/Global_GameSettings.h"
#include "game/localisation/Global_Localisation.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/troops/TroopDataManager.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/RowList.h"
#include "game/ui/UI_Button.h"
#include "game/world/BuildingDataManager.h"
#include "game/world/Building_ShaderController.h"
#include "game/world/MapManager.h"
#include "tests/GameTest.h"

namespace {

const std::string Baker = "TROOP_SMOL_01_1STAR", Barracks = "BUILD_SMOL_BARRACKS_ALL_01_1STAR";

class InventoryTest : public GameTest {
protected:
    UserAccountManager& Account() const { return *UserAccountManager::Instance(); }
    int Placed(const std::string& name) const
    {
        const auto& player = Account().m_UserData;
        return player.GetSpecificTroopPlacedCount(name) + player.GetSpecificBuildingPlacedCount(name);
    }
    const auto& LiveBuildings() const { return BuildingDataManager::Instance()->m_AllRuntimeBuildings; }
    void Own(const std::string& troop, int count)
    {
        for (int i = 0; i < count; ++i) {
            Account().AddOwnedTroop(troop);
            Account().AddPlacedTroop(std::make_shared<TroopCreatedData>(TroopCreatedData { false, troop, i }));
        }
    }
    // Up to the card of one kind, as a player finds it: by scrolling.
    void OpenCard(const std::string& name)
    {
        bool isTroop = Account().m_UserData.GetSpecificTroopOwnedCount(name) > 0;
        if (OpenScreens().empty())
            Tap("Menu/Inventory");
        Tap(isTroop ? "UI_Inventory/Troops" : "UI_Inventory/Buildings");
        m_List = isTroop ? "UI_Inventory/TroopList" : "UI_Inventory/BuildingList";
        std::string wanted = std::string(Global_Localisation::GetText(name + "_NAME"));
        auto list = Find<RowList>(m_List);
        for (int row = 0; row < list->Count(); ++row)
            for (int item = 0; item < 5; ++item) {
                list->ScrollTo(row);
                auto object = list->RowOf(row)->Child(item);
                if (!object->IsShown())
                    continue;
                Tap(Rect::Of(*object)->ScreenArea().Middle());
                if (TextOf(m_List + "/Window/Content/Card/Card/Name") == wanted)
                    return Step(0.3);
            }
        FAIL() << name << " is not in the bag";
    }
    std::string Button(const std::string& name) const { return m_List + "/Window/Content/Card/Card/" + name; }
    bool CanPress(const std::string& name) const { return Find<UI_Button>(Button(name))->IsInteractable(); }
    std::string Message() const
    {
        auto messages = Find("Popups/Messages");
        return messages->Child(messages->ChildCount() - 1)->GetInChildren<Text>()->GetText();
    }

    std::string m_List;
};

TEST_F(InventoryTest, TroopsComeAndGoUpToTheMostThatTheIslandHolds)
{
    Global_GameSettings::Instance()->m_MaximumNumberOfTroops = 2;
    Own(Baker, 3);
    OpenCard(Baker);
    EXPECT_FALSE(CanPress("Keep"));
    Tap(Button("Place"));
    Tap(Button("Place"));
    EXPECT_FALSE(CanPress("Place")) << "one is left, but there is no room for it";
    EXPECT_EQ(TextOf("UI_Inventory/Troops/Content/Second"), "2/2 Active (3 Total)");
    EXPECT_EQ(TextOf("UI_Inventory_Row/One"), "2 / 3");

    auto keep = Find<UI_Button>(Button("Keep"));
    keep->Click();
    keep->Click(); // before the first one has left
    Frame();
    EXPECT_EQ(Placed(Baker), 0);
    EXPECT_EQ(TroopDataManager::Instance()->m_AllRuntimeTroops.size(), 0u);
    EXPECT_FALSE(CanPress("Keep"));
    Tap(Button("Place"));
    EXPECT_EQ(Account().GetTotalTroopPlaced(), 1);
    EXPECT_EQ(TextOf("UI_Inventory_Row/One"), "1 / 3");
    EXPECT_TRUE(CanPress("Place") && CanPress("Keep"));
    Quit();
    StartGame();
    EXPECT_EQ(TroopDataManager::Instance()->m_AllRuntimeTroops.size(), 1u);
}

TEST_F(InventoryTest, AnEmptyBagSaysSoAndExplainsItself)
{
    Own(Baker, 1);
    Tap("Menu/Inventory");
    EXPECT_FALSE(IsShown("TroopList/Empty"));
    Tap("UI_Inventory/Buildings");
    EXPECT_TRUE(IsShown("BuildingList/Empty"));
    Tap("UI_Inventory/Help");
    EXPECT_EQ(OpenScreens(), "UI_Inventory UI_Tutorial_Inventory");
}

TEST_F(InventoryTest, EveryKindCanBeReachedWhateverItCameFrom)
{
    Own(Baker, 1);
    auto troops = TroopDataManager::Instance();
    Own(troops->m_GemItems.back(), 1);
    auto buildings = BuildingDataManager::Instance();
    for (size_t i = 0; i < 40; ++i)
        buildings->GetRewardBuilding(buildings->m_UnlockData[i].m_TechnicalName, 1);
    buildings->GetRewardBuilding(buildings->m_GemItems.back(), 1);
    buildings->GetRewardBuilding(buildings->m_SeasonalItems.back(), 1);
    OpenCard(troops->m_GemItems.back());
    OpenCard(buildings->m_SeasonalItems.back());
    OpenCard(buildings->m_GemItems.back());
    float cloud = Find<Rect>("UI_Inventory/Foot")->ScreenArea().max.y;
    EXPECT_GT(Find<Rect>(Button("Place"))->ScreenArea().min.y, cloud) << "the card of the last row opens in view";
}

TEST_F(InventoryTest, ABuildingGoesToTheIslandAndBack)
{
    auto menu = UI_BottomSlidingPanel::Instance();
    auto expectClosedMenu = [&] {
        Step(0.5);
        EXPECT_EQ(OpenScreens(), "");
        EXPECT_FALSE(menu->m_IsPanelOpen);
        Tap("Menu/Arrow");
        EXPECT_TRUE(menu->m_IsPanelOpen);
        Tap("Menu/Arrow");
        Step(0.5);
    };
    BuildingDataManager::Instance()->GetRewardBuilding(Barracks, 1);
    OpenCard(Barracks);
    Tap(Button("Place"));
    Step(0.7);
    EXPECT_EQ(OpenScreens(), "");
    Tap("TopBar/Bar/Back"); // changes his mind
    expectClosedMenu();
    EXPECT_EQ(LiveBuildings().size(), 0u);
    EXPECT_EQ(Account().m_UserData.GetNumberOfBuildingsOwned(), 1);

    OpenCard(Barracks);
    Tap(Button("Place"));
    Step(0.7);
    Tap("Bar/Confirm");
    Step(1); // it lands
    expectClosedMenu();
    EXPECT_EQ(Placed(Barracks), 1);

    OpenCard(Barracks);
    EXPECT_FALSE(CanPress("Place"));
    Tap(Button("Keep"));
    Step(0.7);
    Tap("Bar/Remove");
    Tap("TopBar/Bar/Back");
    expectClosedMenu();
    EXPECT_EQ(Placed(Barracks), 0);
    EXPECT_EQ(LiveBuildings().size(), 0u);
}

TEST_F(InventoryTest, ABuildingThatStandsOnNoTileIsRedUntilItIsKept)
{
    Account().AddOwnedBuilding(Barracks);
    BuildingCreatedData atSea { .m_Placed = true, .m_TechName = Barracks, .m_PosX = 40 };
    Account().AddPlacedBuilding(std::make_shared<BuildingCreatedData>(atSea));
    Quit();
    StartGame();
    auto building = LiveBuildings().front();
    auto isRed = [&] {
        return building->Object().Get<Building_ShaderController>()->m_WhichShader == BuildingShaderPriority::ERROR;
    };
    ASSERT_FALSE(building->IsBuildingProperlyPlaced());
    for (const char* button : { "TopBar/Bar/Back", "Bar/Remove" }) {
        EXPECT_TRUE(isRed());
        OpenCard(Barracks);
        Tap(Button("Keep"));
        Step(0.7);
        EXPECT_TRUE(isRed());
        Tap(button);
        Step(1);
    }
    EXPECT_EQ(Placed(Barracks), 0);
}

TEST_F(InventoryTest, AllAreKeptOnceAndLeaveTheirTilesFree)
{
    Own(Baker, 2);
    OpenCard(Baker);
    Tap(Button("Place"));
    for (const char* answer : { "All the troops have been kept!", "There are no troops to be kept!" }) {
        Tap("UI_Inventory/Foot/KeepAll");
        Step(0.3);
        if (OpenScreens() == "UI_Inventory UI_Popup")
            Tap("UI_Popup/Buttons/Confirm");
        EXPECT_EQ(Message(), answer);
        EXPECT_EQ(OpenScreens(), "UI_Inventory");
        EXPECT_EQ(TextOf("UI_Inventory_Row/One"), "0 / 2");
    }
    PressBackKey();

    auto freeTiles = [] {
        return std::ranges::count_if(MapManager::Instance()->GetMapData()->m_MapTiles,
            [](auto& tile) { return !tile->GetIsNotBuildable() && !tile->GetGroundUnit(); });
    };
    auto free = freeTiles();
    BuildingDataManager::Instance()->GetRewardBuilding(Barracks, 1);
    OpenCard(Barracks);
    Tap(Button("Place"));
    Step(0.7);
    GlobalEvents::SendPreConfirmBuildingEvent();
    GlobalEvents::SendConfirmBuildingEvent();
    EXPECT_LT(freeTiles(), free);
    BuildingDataManager::Instance()->KeepAllBuildings();
    Frame();
    EXPECT_EQ(freeTiles(), free);
    EXPECT_EQ(Placed(Barracks), 0);
}

}
