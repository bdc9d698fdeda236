#include "engine/ui/Canvas.h"
#include "game/economy/UI_SpeechBubble.h"
#include "game/player/SaveRecords.h"
#include "game/player/UserAccountManager.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/screens/UI_BottomSlidingPanel.h"
#include "game/troops/TroopDataManager.h"
#include "game/troops/TroopSpawner.h"
#include "tests/GameTest.h"

namespace {

// What happens during the half second in which the camera flies to a facility.
class FlightsTest : public GameTest {
protected:
    ZimzimCameraManager& Eye() { return *ZimzimCameraManager::Instance(); }
    void FlyToFacility()
    {
        UserAccountManager::Instance()->SetFacilityLevel(1, 0);
        Tap("Menu/Arrow");
        Step(0.5);
        UI_BottomSlidingPanel::Instance()->OnClickCategoryBarButton(UI_BottomSlidingPanel::FACILITIES);
        Step(0.1);
        Tap("UI_Facilities_ItemBar/Tile");
        ASSERT_TRUE(Eye().IsFlying());
    }
};

TEST_F(FlightsTest, WhoClosesTheMenuGoesHomeAndHearsThePeopleAgain)
{
    TroopCreatedData record { true, "TROOP_SMOL_03_1STAR" };
    TroopSpawner::Instance()->PlaceTroop(std::make_shared<TroopCreatedData>(record));
    FlyToFacility();
    Tap("Menu/Arrow");
    Step(1);
    EXPECT_EQ(Eye().m_CurrentCameraAnchor, Vector3(0));
    EXPECT_FLOAT_EQ(Eye().m_CurrentCameraZoomValue, 1);
    Step(12);
    EXPECT_FALSE(World::The().FindAll<UI_SpeechBubble>().empty());
}

TEST_F(FlightsTest, ATroopThatIsWonIsFollowedWithoutTheHUD)
{
    FlyToFacility();
    TroopDataManager::Instance()->GetRewardTroop("TROOP_SMOL_03_1STAR", 1, false);
    Step(2);
    EXPECT_EQ(Eye().GetCameraMode(), CameraMode::FOLLOW);
    EXPECT_FALSE(IsShown("Canvas/Main"));
    EXPECT_FALSE(IsShown("Canvas/Currency"));
    EXPECT_EQ(Find<Group>("Gains/Amounts")->Opacity(), 0);
    Tap("TopBar/Bar/Back");
    Step(1);
    EXPECT_TRUE(IsShown("Canvas/Main"));
    EXPECT_EQ(Find<Group>("Gains/Amounts")->Opacity(), 1);
}

}
