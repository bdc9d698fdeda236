#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/economy/PrestigeSequence_Controller.h"
#include "game/economy/UI_SpeechBubble.h"
#include "game/player/SaveRecords.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/troops/RareSpawnScript.h"
#include "game/troops/TroopDataManager.h"
#include "game/troops/Troop_DataScript.h"
#include "game/ui/UI_Panel.h"
#include "game/world/BuildingDataManager.h"
#include "game/world/Tile_DataScript.h"
#include "tests/GameTest.h"

namespace {

class RandomPlayTest : public GameTest {
protected:
    void PressAnyButton()
    {
        auto buttons = World::The().FindAll<Button>();
        if (buttons.empty())
            return; // the game starts anew just now
        auto rect = buttons[size_t(::Random::Range(0, int(buttons.size())))]->Object().Get<Rect>();
        Input::Tap(rect->ScreenArea().Middle(), ::Random::Range(0, 2));
    }
    void DragAnywhere()
    {
        Vector2 at { ::Random::Range(0.0f, float(Screen::Width())), ::Random::Range(0.0f, float(Screen::Height())) };
        Input::Press(at);
        for (int i = 0; i < 5; ++i) {
            at.y += ::Random::Range(-60.0f, 60.0f);
            Input::Move(at);
            Frame();
        }
        Input::Release();
    }
    void Pinch()
    {
        Vector2 middle = Vector2(Screen::Size()) / 2.0f, apart(::Random::Range(10.0f, 200.0f), 50);
        float factor = ::Random::Range(0.5f, 2.0f);
        Input::Press(middle - apart, 1);
        Input::Press(middle + apart, 2);
        Frame();
        Input::Move(middle + apart * factor, 2);
        Frame();
        Input::Release(1);
        Frame();
        Input::Release(2);
    }
    template <class T> static Ref<SceneObject> Any()
    {
        auto all = World::The().FindAll<T>();
        return all.empty() ? nullptr : &all[size_t(::Random::Range(0, int(all.size())))]->Object();
    }
    void TapIsland()
    {
        if (UI_Panel::HasInstance() && UI_Panel::Instance()->IsPopUpShowing())
            PressBackKey(); // what lies over it goes first
        Ref<SceneObject> (*const Kinds[])() = { Any<Tile_DataScript>, Any<Building_DataScript>, Any<Troop_DataScript>,
            Any<RareSpawnScript>, Any<UI_SpeechBubble> };
        auto thing = Kinds[::Random::Range(0, int(std::size(Kinds)))]();
        if (thing && Camera::Main())
            Input::Tap(Vector2(Camera::Main()->WorldToScreen(thing->Position() + Vector3(0, 0.1f, 0))));
    }
    bool IsHome() const
    {
        return ZimzimCameraManager::HasInstance() && UI_Panel::HasInstance() && OpenScreens().empty()
            && ZimzimCameraManager::Instance()->RestsIn(CameraMode::STATIC)
            && !PrestigeSequence_Controller::HasInstance();
    }
    // Wherever he is, the back key leads home, and there all says the same.
    void GoHome()
    {
        Step(1); // what he pressed last may still open
        for (int press = 0; press < 100 && !IsHome(); ++press) {
            PressBackKey();
            if (press > 50 && UI_Panel::HasInstance())
                UI_Panel::Instance()->DestroyAllPanel(); // one that waits for his name
            Step(1);
        }
        Step(3); // troops on their way
        EXPECT_TRUE(IsHome()) << OpenScreens();
        for (auto [group, isShown] : { std::pair("Canvas/Main", true), { "Canvas/Currency", true },
                 { "Menu/Settings", true }, { "TopBar/Bar/Back", false }, { "Canvas/EditButtons", false },
                 { "Canvas/Pictures", false }, { "Follow/LetGo", false } })
            EXPECT_EQ(IsShown(group), isShown) << group;

        const auto& player = UserAccountManager::Instance()->m_UserData;
        ExpectOnIsland(player.m_AllBuildingData.m_AllCreatedBuildingData,
            BuildingDataManager::Instance()->m_AllRuntimeBuildings, &Building_DataScript::m_BuildingData);
        ExpectOnIsland(player.m_AllTroopData.m_AllCreatedTroopData, TroopDataManager::Instance()->m_AllRuntimeTroops,
            &Troop_DataScript::m_CreatedData);
    }
    static void ExpectOnIsland(const auto& records, const auto& live, auto recordOf)
    {
        EXPECT_EQ(int(live.size()), std::ranges::count_if(records, [](auto& record) { return record->m_Placed; }));
        for (const auto& one : live) {
            const auto& record = (*one).*recordOf;
            EXPECT_TRUE(record->m_Placed && std::ranges::count(records, record) == 1) << record->m_TechName;
        }
    }
    void BecomeAnybody()
    {
        auto account = UserAccountManager::Instance();
        if (!account->IsUserDataReady())
            return;
        account->SetKoins({ "900", 3 * ::Random::Range(0, 20) });
        account->SetGems(::Random::Range(0, 500));
        account->SetHQLevel(::Random::Range(1, 500));
        GlobalEvents::SendHQLevelChangedEvent();
        GlobalEvents::SendKoinsChanged();
        if (!IsHome())
            return;
        BuildingDataManager::Instance()->GetRewardBuilding("BUILD_ALL_DEFTOWER_ALL_01_1STAR", 1);
        TroopDataManager::Instance()->GetRewardTroop("TROOP_SMOL_01_1STAR", 1, false);
    }
};

// Whatever he presses, in whatever order, nothing is logged as an error and nothing stands still for good.
TEST_F(RandomPlayTest, ACarelessPlayerBreaksNothing)
{
    constexpr std::pair<int, int> Windows[] = { { 1080, 1920 }, { 700, 400 }, { 300, 900 }, { 1200, 1600 } };
    for (int turn = 0; turn < 1000 && !HasFailure(); ++turn) {
        switch (::Random::Range(0, 40)) {
        case 0:
            PressBackKey();
            break;
        case 1: {
            auto [width, height] = Windows[::Random::Range(0, int(std::size(Windows)))];
            Screen::SetWindow(width, height);
            break;
        }
        case 2:
            Leave();
            Return(::Random::Range(0, 4) == 0 ? 4000 : 30);
            break;
        case 3:
            DragAnywhere();
            break;
        case 4:
            if (UserAccountManager::HasInstance())
                BecomeAnybody();
            break;
        case 5:
            Pinch();
            break;
        default:
            ::Random::Range(0, 3) == 0 ? TapIsland() : PressAnyButton();
        }
        Step(::Random::Range(0, 10) == 0 ? 1.0 : 0.07);
        EXPECT_THAT(m_Log.TakeErrors(), testing::IsEmpty()) << "in turn " << turn;
        if (m_Engine->HasEnded())
            StartGame();
    }
    GoHome();
    Quit();
    StartGame();
    GoHome();
    EXPECT_TRUE(IsShown("Menu/Arrow"));
}

}
