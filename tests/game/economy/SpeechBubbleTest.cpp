#include "engine/render/Camera.h"
#include "engine/ui/Input.h"
#include "game/core/Global_GameSettings.h"
#include "game/economy/KoinsGenerationManager.h"
#include "game/economy/SpeechBubbleManager.h"
#include "game/economy/UI_SpeechBubble.h"
#include "game/player/SaveRecords.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/shop/RealSeasonalShopDataManager.h"
#include "game/troops/RareEventManager.h"
#include "game/troops/TroopSpawner.h"
#include "game/troops/Troop_DataScript.h"
#include "tests/GameTest.h"

namespace {

class SpeechBubbleTest : public GameTest {
protected:
    void SetUp() override
    {
        GameTest::SetUp();
        Find("Canvas/Currency")->SetActive(false); // a counter that the troop flies behind would take the press
        m_Troop = PlaceTroop();
    }
    Ref<SceneObject> PlaceTroop()
    {
        TroopCreatedData record { true, "TROOP_SMOL_03_1STAR" }; // it flies, and nothing hides it
        return TroopSpawner::Instance()->PlaceTroop(std::make_shared<TroopCreatedData>(record));
    }
    auto Bubbles() { return World::The().FindAll<UI_SpeechBubble>(); }
    void WaitForBubble()
    {
        for (int i = 0; i < 20 && Bubbles().empty(); ++i)
            Step(1);
        ASSERT_EQ(Bubbles().size(), 1u); // also where two were to come: there is one troop
        Step(0.3);
    }
    void Press()
    {
        Vector2 tip(Camera::Main()->WorldToScreen(Bubbles().front()->Object().Position()));
        Input::Tap(tip + Vector2(0, 70) * Screen::Unit());
        Step(0.1);
    }

    Ref<SceneObject> m_Troop;
};

TEST_F(SpeechBubbleTest, ABubblePaysFiveTapsOnce)
{
    auto player = UserAccountManager::Instance();
    m_Troop->SetLocalScale(Vector3(190));
    WaitForBubble();
    ZimzimNumber aTap = KoinsGenerationManager::Instance()->GetFinalActiveRate(), before = player->GetKoins();
    Press();
    EXPECT_EQ(player->GetKoins(), before + aTap * ZimzimNumber(5 + 1)); // a tap on the island it is, too
    EXPECT_EQ(TextOf("SpeechGain"), "+" + (aTap * ZimzimNumber(5)).GetBigNumberFormat());
    EXPECT_TRUE(Bubbles().empty());

    Global_GameSettings::Instance()->SetCurrentSeason(int(CurrentSeason::SUMMER));
    WaitForBubble(); // the same troop speaks again
    Press();
    EXPECT_EQ(player->m_UserData.m_SeasonalCurrency, 1);

    auto shop = RealSeasonalShopDataManager::Instance();
    ASSERT_FALSE(shop->GetPremiumTroopTechName().empty());
    player->AddOwnedTroop(shop->GetPremiumTroopTechName());
    WaitForBubble();
    Press();
    EXPECT_EQ(player->m_UserData.m_SeasonalCurrency, 1 + 2);
}

TEST_F(SpeechBubbleTest, ABubbleGoesWithItsTroop)
{
    WaitForBubble();
    m_Troop->Destroy();
    Step(15);
    EXPECT_TRUE(Bubbles().empty());
}

TEST_F(SpeechBubbleTest, NoneAppearsDuringARaid)
{
    m_Troop->Destroy();
    Step(305);
    ASSERT_TRUE(RareEventManager::Instance()->IsEventInProgress());
    PlaceTroop();
    Step(20);
    EXPECT_TRUE(Bubbles().empty());
}

TEST_F(SpeechBubbleTest, PressedInItsLastFrameItsTroopSpeaksOnce)
{
    WaitForBubble();
    auto bubble = Bubbles().front();
    bubble->Initialize(m_Troop->Get<Troop_DataScript>(), 0);
    PointerTarget& target = *bubble;
    target.OnPointerDown({});
    Frame();
    EXPECT_FALSE(bubble);
    for (int i = 0; i < 20 && Bubbles().empty(); ++i)
        Step(1);
    EXPECT_EQ(Bubbles().size(), 1u);
    m_Troop->Destroy();
    Step(20);
}

TEST_F(SpeechBubbleTest, WhileTheCameraIsElsewhereBubblesKeepTheirTime)
{
    WaitForBubble();
    auto bubble = Bubbles().front();
    ZimzimCameraManager::Instance()->SetCameraMode(CameraMode::PICTURE);
    Step(20);
    ASSERT_TRUE(bubble);
    EXPECT_FALSE(bubble->Object().IsShown());
    ZimzimCameraManager::Instance()->SetCameraMode(CameraMode::STATIC);
    Step(1);
    ASSERT_TRUE(bubble);
    EXPECT_TRUE(bubble->Object().IsShown());
    Step(10);
    EXPECT_FALSE(bubble);
}

}
