/*
 * Exercises widgets, unit helpers and data classes one by one, apart from the normal course of the
 * game. The UnusedTest cases build small scenes from text, in which components find their partners
 * by path, or fill data objects by hand. The GameTest cases at the end work inside the running
 * game and use its singletons, such as the player's account. Where a lookup or a name is expected
 * to log an error, TakeErrors collects and counts it, so one error too many fails as well.
 */
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"
#include "game/player/SaveRecords.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/progression/AchievementsDataManager.h"
#include "game/screens/UI_FilterPanel.h"
#include "game/tools/BuildingTilePositionGeneratorScript.h"
#include "game/tools/ChatService.h"
#include "game/troops/Troop_Controller.h"
#include "game/ui/UI_Panel.h"
#include "game/unused/BuildingMappingData.h"
#include "game/unused/Campaign.h"
#include "game/unused/District.h"
#include "game/unused/EmojiList.h"
#include "game/unused/OldWidgets.h"
#include "game/unused/UI_Achievements.h"
#include "game/unused/UnitHelpers.h"
#include "game/world/BuildingDataManager.h"
#include "game/world/BuildingPlacement.h"
#include "game/world/Building_DataScript.h"
#include "tests/GameTest.h"
#include "tests/engine/EngineTest.h"

namespace {

class UnusedTest : public EngineTest {};

TEST_F(UnusedTest, OldWidgetsAndPanelsWorkOnceATemplateBindsThem)
{
    // Paths such as List/Left start at the object that holds the component. The button template
    // begins switched off, so it is not seen itself.
    auto& root = LoadScene(R"(Test {
        + Canvas { }
        Countries {
            + UI_CountryMenu {
                m_LocationInputField: Location  m_SelectLocationInputField: Picked  m_CountryButtonTemplate: Button
                m_CountryButtonsParent: List  m_CountryButtonsParentLeft: List/Left  m_CountryButtonsParentRight: List/Right
            }
            Location { + Rect { }  + InputField { m_Label: Text }  Text { + Rect { }  + Text { } } }
            Picked { + Rect { }  + InputField { m_Label: Text }  Text { + Rect { }  + Text { } } }
            Button { + Object { active: false }  + Rect { }  + Button { }  + Text { } }
            List { + Rect { }  Left { + Rect { } }  Right { + Rect { } } }
        }
        Category {
            + Rect { }
            + UI_CategoryBanner { m_CategoryName: Name  m_ItemCount: Count  m_SelectedSprite: Mark }
            Name { + Rect { }  + Text { } }
            Count { + Rect { }  + Text { } }
            Mark { + Rect { } }
        }
        Card_5STAR { + UI_FXCardSparkle { m_SparkleParticle: Sparkle }  Sparkle { + Object { active: false } } }
        Bar { + UI_CenterBarScript { } }
        Tavern { + Rect { }  + UI_TavernMenu { } }
        Events { + Rect { }  + UI_EventsMenu { } }
        Info { + Rect { }  + UI_PlayerInfo { } }
        League { + UI_LeagueInfoPanel { m_CloseButton: Close }  Close { + Rect { }  + UI_Button { } } }
        Dressing { + RandomizeObjectUnhide { m_ObjectList: [ A B ] }  A { + Object { active: false } }  B { + Object { active: false } } }
        Effects { + Global_ParticleManager { } }
    })")
                     .Root();

    auto countries = root.Find("Countries");
    // Going off and on again must leave 13 buttons in the two columns together, not a second set
    // beside the first.
    countries->SetActive(false);
    countries->SetActive(true);
    Step();
    EXPECT_EQ(countries->Find("List/Left")->ChildCount() + countries->Find("List/Right")->ChildCount(), 13);
    countries->Find("List/Right/THAILAND")->Get<Button>()->Click();
    // Confirming carries the clicked country to Location; switching the menu off then empties
    // Picked but is not asked to touch Location.
    countries->Get<UI_CountryMenu>()->ConfirmCountry();
    EXPECT_EQ(countries->Find("Location")->Get<InputField>()->GetText(), "THAILAND");
    countries->SetActive(false);
    EXPECT_EQ(countries->Find("Picked")->Get<InputField>()->GetText(), "");

    auto category = root.Find("Category")->Get<UI_CategoryBanner>();
    category->SetItemCount(0, 5);
    EXPECT_EQ(root.Find("Category/Count")->Get<Text>()->GetText(), "0 / 5");
    // A count of -1 with a limit of 0 gives an empty text, not "-1 / 0".
    category->SetItemCount("Towers", -1, 0);
    EXPECT_EQ(root.Find("Category/Count")->Get<Text>()->GetText(), "");
    category->SetClickableWithoutComingSoonText(false);

    // Sparkle is switched off in the scene, so it can be seen only if the card's component has
    // switched it on.
    EXPECT_TRUE(root.Find("Card_5STAR/Sparkle")->IsShown());
    // This is 607.5 x 1080: a portrait shape of 1080 x 1920 fitted into a height of 1080.
    EXPECT_EQ(Rect::Of(*root.Find("Tavern"))->Size(), Vector2(1080.0f / 1920 * 1080, 1080));
    auto dressing = root.Find("Dressing");
    // Which of the two is shown is left to chance, so the test asks just that they differ.
    EXPECT_NE(dressing->Find("A")->IsShown(), dressing->Find("B")->IsShown());
    dressing->SetActive(false);
    // The parent is off by now, so the children's own switches are read; they must have been
    // reset, not merely hidden along with it.
    EXPECT_FALSE(dressing->Find("A")->IsActiveSelf() || dressing->Find("B")->IsActiveSelf());
    // The action is offered by name to each component of the menu, the Rect included, so a
    // component without that action has to put up with the call.
    for (auto [menu, close] : { std::pair("Tavern", "ExitTavern"), std::pair("Events", "ExitEventsMenu"),
             std::pair("Info", "ClosePlayerInfoOptions") })
        for (auto& component : root.Find(menu)->Components())
            component->CallAction(close);
    Step();
    EXPECT_FALSE(root.Find("Tavern") || root.Find("Events") || root.Find("Info"));
}

TEST_F(UnusedTest, PartsAndShadowsOfUnitsFollowThem)
{
    // The animators below name this file, so it is written before their scene is loaded.
    Write("Rest.data", R"(AnimationSet { m_States: [ { m_Name: "Rest" } ] })");
    auto& root = LoadScene(R"(Test {
        Bird { + Object { position: [1 4 2] }  + Troop_Controller { }
            Shadow { + Troop_AirUnit_Shadow { m_ShadowHeight: 0.5  m_XYTranslation: .. } }
        }
        Float { + Troop_Smol_09_Offset { grunt2: Second  grunt2Offset: [0 1 0] }  Second { } }
        Dancer { + Animator { m_Animations: "Rest" } }
        Dancer_UI { + Animator { m_Animations: "Rest" } }
        Sleeper { + Object { active: false }  + Animator { m_Animations: "Rest" } }
        Manager { + AnimatorManager { } }
    })")
                     .Root();
    Step();
    auto bird = root.Find("Bird"), shadow = root.Find("Bird/Shadow");
    // The shadow takes x and z from the bird but keeps its own height of 0.5, although the bird
    // flies at 4.
    EXPECT_EQ(shadow->Position(), Vector3(1, 0.5f, 2));
    bird->Get<Troop_Controller>()->KillUnit();
    Step(0.1);
    // After the death the shadow sinks along with the bird: the bird drops by 1, from 4 to 3, and
    // the shadow from 0.5 to -0.5.
    bird->SetPosition({ 1, 3, 2 });
    Step();
    EXPECT_NEAR(shadow->Position().y, -0.5f, 1e-4);

    // The offset is added again at each step instead of being set once, so the height is read
    // first and one more step must raise it by exactly 1.
    float height = root.Find("Float/Second")->Position().y;
    Step();
    EXPECT_NEAR(root.Find("Float/Second")->Position().y, height + 1, 1e-4);
    // The scene holds three animators and one may be listed; the other two differ by a name ending
    // in _UI and by an inactive object.
    EXPECT_EQ(root.Find("Manager")->Get<AnimatorManager>()->m_AnimatorList.size(), 1u);
}

TEST_F(UnusedTest, AnArrowLooksLikeItsTemplateOrSpins)
{
    // Both kinds of arrow are in the template, so that m_ShowPulse has something to choose from:
    // with false the image is shown and the other stays hidden.
    Write("Sign.scene", "Sign { UI_TutorialArrow_Image { }  UI_TutorialArrow_Psys { } }");
    auto& root = LoadScene(R"(Test {
        + Canvas { }
        Beside { + Rect { }  + Image { }  + UI_ArrowPopUp { m_XOffset: 30  m_TutorialArrowPrefab: "Sign"  m_ShowPulse: false } }
        Alone { + Rect { }  + UI_ArrowOnTiles { m_RotationSpeed: 0.4 } }
    })")
                     .Root();
    Step(1);
    EXPECT_EQ(root.Find("Beside")->LocalPosition(), Vector3(30, 0, 0));
    EXPECT_FALSE(root.Find("Beside")->Get<Image>()->IsEnabled());
    EXPECT_TRUE(root.Find("Beside/Sign/UI_TutorialArrow_Image")->IsShown());
    EXPECT_FALSE(root.Find("Beside/Sign/UI_TutorialArrow_Psys")->IsShown());
    // A speed of 0.4 comes to about 30 degrees in the second stepped above. The tolerance of 1.5
    // is a twentieth of that turn.
    EXPECT_NEAR(Math::ToEuler(root.Find("Alone")->LocalRotation()).y, 30, 1.5f);
}

TEST_F(UnusedTest, ACallWithoutDelayIsMadeAtTheStartAndOneOfZeroInTheSecondFrame)
{
    // The raw string needs a delimiter of its own here, because the calls inside contain a bracket
    // followed by a quote, which would end a plain one.
    auto& root = LoadScene(R"scene(Test {
        Now { + RunEvent { m_RunEvent: [ "/Pot/UI_BaseMenuFunctions.DestroyThis()" ] } }
        Later { + RunEvent { m_UseDelay: true  m_RunEvent: [ "/Lid/UI_BaseMenuFunctions.DestroyThis()" ] } }
        Pot { + UI_BaseMenuFunctions { } }
        Lid { + UI_BaseMenuFunctions { } }
    })scene")
                     .Root();
    Step();
    EXPECT_FALSE(root.Find("Pot"));
    EXPECT_TRUE(root.Find("Lid"));
    // Later asks for a delay but names none, so its call comes one frame after that of Now.
    // Afterwards the component is disabled, which the last check confirms.
    Step();
    EXPECT_FALSE(root.Find("Lid"));
    EXPECT_FALSE(root.Find("Later")->Components()[0]->IsEnabled());
}

TEST_F(UnusedTest, ABuildingsNameTellsWhatItIs)
{
    struct Case {
        const char* name;
        BuildingFunction function;
        BuildingSubtype subtype;
        BuildingGrade grade;
        int stars;
    };
    using Function = BuildingFunction;
    using Subtype = BuildingSubtype;
    using Grade = BuildingGrade;
    // A part that is not recognised leaves its own field unset and does not spoil the rest:
    // BASE_FOREST_TREE_ALL_11 still yields Grade11. A grade of 12 and 6STAR are not accepted, and
    // a lower-case "build" yields nothing at all.
    const Case cases[] = {
        { "BUILD_SMOL_BARRACKS_ALL_01_1STAR", Function::BARRACKS, Subtype::ALL, Grade::Grade1, 1 },
        { "BUILD_TECK_SILOFRUIT_MERCS_HI", Function::STORAGE_FRUIT, Subtype::MERCS, Grade::HI, 0 },
        { "BUILD_ALL_GATE_MAIN_12_6STAR", Function::Unset, Subtype::Unset, Grade::Unset, 0 },
        { "BASE_FOREST_HEART_GUILD_MID", Function::PLAYER_HEART, Subtype::GUILD, Grade::Unset, 0 },
        { "BASE_FOREST_TREE_ALL_11", Function::Unset, Subtype::Unset, Grade::Grade11, 0 },
        { "build_SMOL_TREE_ALL_01", Function::Unset, Subtype::Unset, Grade::Unset, 0 },
    };
    for (auto& each : cases) {
        // A new object for each name, so that no value of the previous case can pass for a result
        // of this one.
        BuildingMappingData data;
        data.SetupFromName(each.name);
        EXPECT_EQ(data.m_Function, each.function) << each.name;
        EXPECT_EQ(data.m_BuildingSubtype, each.subtype) << each.name;
        EXPECT_EQ(data.m_BuildingGrade, each.grade) << each.name;
        EXPECT_EQ(data.m_StarRating, each.stars) << each.name;
    }
    BuildingMappingData data;
    // This name stops before the grade. It logs one error and leaves the object matching a default
    // one.
    data.SetupFromName("BUILD_SMOL_TREE_ALL");
    EXPECT_EQ(TakeErrors().size(), 1u);
    EXPECT_TRUE(data.IsMatchingData({}));
}

TEST_F(UnusedTest, UnknownPlacesOfCampaignsAndDistrictsGiveNothing)
{
    CampaignStageDataScriptable stages;
    // Two stages but one value per loot array, so the row of "cave" at index 1 is missing and its
    // lookup has to give the empty loot.
    stages.m_StageIDArray = { "beach", "cave" };
    for (auto* loot : { &stages.m_WataArray, &stages.m_FlamArray, &stages.m_ShadoArray, &stages.m_WintaArray,
             &stages.m_RokArray, &stages.m_CoinsArray })
        *loot = { 7 };
    const CampaignStageDataScriptable::Loot none {};
    EXPECT_EQ(stages.LootFromStageID("beach")[5], 7);
    EXPECT_EQ(stages.LootFromStageID("cave"), none); // its row is not whole
    EXPECT_EQ(stages.LootFromStageID("moon"), none);
    EXPECT_EQ(stages.LootFromStageIndex(-1), none);
    // The result is dereferenced, so a known stage without a map must still give an object, with
    // an empty text, and not null.
    EXPECT_EQ(stages.GetMapFromStageID("beach")->m_Text, "");

    CampaignMapDataScriptable campaigns;
    campaigns.m_CampaignIDArray = { "first" };
    // The campaign points at the stages above rather than owning a copy, so they have to outlive
    // it.
    campaigns.m_StageDataArray = { &stages };
    EXPECT_EQ(campaigns.GetStageDataCountFromID("first"), 2);
    EXPECT_EQ(campaigns.GetStageDataCountFromID("second"), -1);
    EXPECT_EQ(campaigns.GetNameFromID("first"), "");
    EXPECT_EQ(campaigns.GetCampaignIDFromIndex(1), "CampaignIDNotFound");
    // Among the failed lookups since the start of this test just one logs an error; the others
    // answer quietly with their fallback value.
    EXPECT_EQ(TakeErrors().size(), 1u);

    CampaignMapData map;
    map.m_CampaignStageDataArray = { { .m_StageID = "beach", .m_StageIndex = 4 } };
    // The index is matched against m_StageIndex and is no position in the array, which has a
    // single entry here.
    EXPECT_EQ(map.GetStageIDFromIndex(4), "beach");
    EXPECT_EQ(map.GetCampaignStageDataFromID("moon").m_StageIndex, -1);

    BuildingDataSerializable building;
    // Tile numbers below and above the valid ones fall back to the origin instead of reading
    // outside a table.
    for (int tile : { -1, 271, 100000 }) {
        building.tileIndex = tile;
        EXPECT_EQ(building.GetPosition(), Vector3(0));
    }
}

TEST_F(UnusedTest, TheChatsServerJoinsItsTextsInAnotherWay)
{
    KeyStorage keys { .m_Key = "0123456789abcdef" };
    const std::string line = std::string("Ahoy! ") + EmojiList::MoneyBag;
    std::string text = keys.EncryptMessage(line);
    // Encrypting joins the parts with one separator and decrypting looks for another, so a message
    // cannot be read back directly: the result is empty and an error is logged.
    EXPECT_EQ(keys.DecryptMessage(text), "");
    EXPECT_EQ(TakeErrors().size(), 1u);
    const std::string joint = "----IV----";
    // With the separator swapped for the one that decrypting expects, the same text comes back
    // whole, emoji included. If the first separator were not found, replace would throw
    // std::out_of_range.
    EXPECT_EQ(keys.DecryptMessage(text.replace(text.find(joint), joint.size(), "-----intravenous-----")), line);
}

TEST_F(GameTest, APlayersRowFillsARecord)
{
    auto player = UserAccountManager::Instance();
    player->SetKoins(ZimzimNumber("12.345.678", 6));
    player->SetTotalTroopBought(7);
    UserData other;
    other.LoadFromDatabase(player->m_UserData.GetRow());
    // A text that is no row has to leave the values of the first load untouched; the checks below
    // would notice if it reset them.
    other.LoadFromDatabase("[ no row ]");
    EXPECT_EQ(other.m_Koins, player->GetKoins());
    EXPECT_EQ(other.m_TotalTroopBought, 7);
    EXPECT_EQ(other.m_SocialType, player->m_UserData.m_SocialType);
}

TEST_F(GameTest, ABuildingTakesTheFreeTilesBesideItsOwnThatItCovers)
{
    BuildingCreatedData record { .m_TechName = "BUILD_SMOL_BARRACKS_ALL_01_1STAR" };
    ASSERT_TRUE(BuildingPlacement::Instance()->StartPlacing(
        std::make_shared<BuildingCreatedData>(record), BuildingDataManager::Instance()->FindRow(record.m_TechName)));
    auto building = BuildingPlacement::Instance()->GetSelectedInstanceBuilding()->Get<Building_DataScript>();
    // A copy, because the building's own list changes when it leaves its tiles and the test needs
    // the old one to compare with.
    const auto tiles = building->m_ParentTileRuntimes;
    building->LeaveTiles();
    for (int beside : { 1, 2 })
        tiles[0]->AddAdjacentRuntime(tiles[beside]); // the map links only its roads
    // Given the first tile alone, the building has to find its others through the links made
    // above, and in the same order as before.
    building->AddBuildingTo(*tiles[0]);
    EXPECT_EQ(building->m_ParentTileRuntimes, tiles);

    tiles[1]->SetGroundUnit(Find("UI")); // somebody else
    // Placed again without leaving first: the list is made anew, so the occupied tile drops out
    // and two of the three remain.
    building->AddBuildingTo(*tiles[0]);
    EXPECT_EQ(building->GetNumberOfParentTiles(), 2);
    // Tile 1 belongs to somebody else and tile 2 to the building itself, so no neighbour is empty
    // until tile 1 is released.
    EXPECT_TRUE(building->GetAdjacentEmptyTiles(MovementType::GROUND).empty());
    tiles[1]->SetGroundUnit(nullptr);
    EXPECT_THAT(building->GetAdjacentEmptyTiles(MovementType::GROUND), testing::ElementsAre(tiles[1]));

    auto model = building->Object().AddChild("SMOL barracks");
    model->Add<Renderer>([](Renderer& renderer) { renderer.SetModel(Assets::Load<Model>("Models/SMOL barracks")); });
    auto covered = model->Add<BuildingTilePositionGeneratorScript>();
    covered->GeneratePositions();
    // As many positions as the barracks had tiles when none of them was blocked.
    EXPECT_EQ(covered->m_PossibleTilePositions.size(), 3u);
}

TEST_F(GameTest, AClearedFilterKeepsItsColourAndWhatIsUnlocked)
{
    Tap("Menu/Arrow");
    auto panel = UI_FilterPanel::Instance();
    // Written straight through the reference that Current() returns, without pressing any filter
    // button. Race and building type must be gone after clearing, while the colour stays.
    panel->Current() = { .race = TroopRace::PLEM, .buildingType = BuildingType::TREE, .colour = ColourType::RED };
    panel->ClearFilters();
    EXPECT_EQ(panel->Current(), (ItemFilter { .colour = ColourType::RED }));
}

TEST_F(GameTest, TheOlderAchievementsHaveATabForTheSeason)
{
    // An empty slot, a known quest and an unknown one side by side: the screen has to cope with
    // the outer two while the middle one is collected.
    UserAccountManager::Instance()->m_UserData.m_CurrentActiveQuests = { "", "QUEST_02", "QUEST_unknown" };
    const QuestData* quest = AchievementsDataManager::Instance()->FindQuest("QUEST_02");
    // The goal is read from the quest's own data, so the quest counts as fulfilled whatever number
    // the data gives.
    UserAccountManager::Instance()->SetTotalBuildingBought(std::stoi(quest->m_SecondaryCompleteString));
    auto screen = UI_Panel::Instance()->Open<UI_Achievements>(2);
    Step(0.4);
    // Dialogues are tapped away until none is left, so that they do not take the press meant for
    // Collect.
    while (IsShown("UI_Dialogue"))
        Tap("UI_Dialogue");
    Tap("UI_Achievements/QuestContent/List/Window/Content/UI_Achievements_Item/Collect");
    EXPECT_NE(UserAccountManager::Instance()->m_UserData.m_CurrentActiveQuests[1], "QUEST_02");
    // Setting the sub-tab is followed by the tab's click handler, after which the list must show
    // its empty notice.
    screen->SetQuestSubTab(1);
    screen->OnClickQuestTabs();
    EXPECT_TRUE(IsShown("UI_Achievements/QuestContent/Empty"));
    Tap("UI_Achievements/Seasonal");
    EXPECT_FALSE(IsShown("UI_Achievements/List/Window/Content/UI_Achievements_Item"));
    Tap("UI_Achievements/Close");
    EXPECT_EQ(OpenScreens(), "");
}

}
