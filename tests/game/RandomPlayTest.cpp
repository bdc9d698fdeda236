#include "engine/base/Random.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/Daylight.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "game/core/GlobalEvents/HQ.h"
#include "game/core/GlobalEvents/Koins.h"
#include "game/core/GlobalEvents/Prestige.h"
#include "game/economy/UI_SpeechBubble.h"
#include "game/player/PlayerPreference.h"
#include "game/player/SaveRecords.h"
#include "game/player/UserAccountManager.h"
#include "game/player/UserData.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/progression/TutorialManager.h"
#include "game/progression/UI_DialogueScript.h"
#include "game/troops/RareSpawnScript.h"
#include "game/troops/TroopDataManager.h"
#include "game/troops/Troop_DataScript.h"
#include "game/ui/Occupation.h"
#include "game/ui/PlayerUIManager.h"
#include "game/ui/UI_Panel.h"
#include "game/world/BuildingDataManager.h"
#include "game/world/Tile_DataScript.h"
#include "tests/GameTest.h"
#include <map>

namespace {

// How each thing of the HUD, the island and the view looks, by its path.
using Sight = std::map<std::string, std::string>;

bool IsSeen(const SceneObject& object)
{
    auto group = object.Get<Group>();
    if (!object.IsShown() || (group && group->Opacity() == 0) || object.Has<ParticleSystem>())
        return false;
    auto rect = Rect::Of(object);
    Area area = rect ? rect->ScreenArea() : Area { .max = Vector2(1) };
    return area.max.x > 0 && area.max.y > 0 && area.min.x < float(Screen::Width())
        && area.min.y < float(Screen::Height());
}

std::string Describe(const SceneObject& object)
{
    std::string look = "shown";
    if (Rect::Of(object) || object.Has<Camera>())
        for (int axis = 0; axis < 3; ++axis)
            look += fmt::format(" {}", std::lround(object.Position()[axis] * 10));
    if (auto button = object.Get<Selectable>())
        look += button->IsInteractable() ? " usable" : " grey";
    if (auto text = object.Get<Text>())
        look += " " + text->GetText();
    return look;
}

void Add(Sight& sight, const SceneObject& object, const std::string& path)
{
    if (!IsSeen(object))
        return;
    sight[path] = Describe(object);
    if (object.Has<Selectable>())
        return; // a badge on it goes once he has looked, which a new game doesn't know
    std::map<std::string, int> names;
    for (const auto& child : object.Children())
        Add(sight, *child, fmt::format("{}/{}{}", path, child->Name(), names[child->Name()]++));
}

// Its parameter is the beginner's quest in which he starts; 6: he has them behind him.
class RandomPlayTest : public GameTest, public testing::WithParamInterface<int> {
protected:
    void SetUp() override
    {
        m_FirstTutorialStage = GetParam();
        GameTest::SetUp();
    }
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
    void GoOn() // as the game asks him to
    {
        if (!PlayerUIManager::HasInstance())
            return; // the game starts anew just now
        if (auto dialogue = UI_DialogueScript::Speaking())
            return dialogue->SkipDialogue();
        if (IsShown("UI_ClickHere"))
            return Tap(Vector2(Find("UI_ClickHere")->Position()));
        for (const char* answer : { "UI_QuestPopup/Confirm", "UI_Register/Confirm" })
            if (IsShown(answer))
                return Tap(answer);
    }
    bool IsHome() const
    {
        auto hud = PlayerUIManager::HasInstance() ? PlayerUIManager::Instance() : nullptr;
        if (!hud || hud->IsBuildMenuOpen() || hud->m_TooltipOpen || Occupation::Is(Occupation::Everything))
            return false;
        auto tutorial = TutorialManager::Instance();
        return PlayerPreference::IsTutorialOver() || (tutorial->IsQuestRunning() && tutorial->GetQuest() > 0);
    }
    // Wherever he is, the back key leads home. In the beginner's quests it is dead, and the hand does.
    void GoHome()
    {
        do
            Step(1); // what he pressed last may still open, or the game start anew
        while (!UI_Panel::HasInstance());
        for (int press = 0; press < 300 && !IsHome(); ++press) {
            PressBackKey();
            bool isBeginner = !PlayerPreference::IsTutorialOver(), isAnyOpen = !OpenScreens().empty();
            if (isBeginner && !isAnyOpen && PlayerUIManager::Instance()->IsBuildMenuOpen())
                Tap("Menu/Arrow");
            else if (isBeginner || isAnyOpen)
                GoOn();
            Step(1);
        }
        EXPECT_TRUE(IsHome()) << OpenScreens();
        ZimzimCameraManager::Instance()->ResetCameraAnchor();
        ZimzimCameraManager::Instance()->ResetCameraAngle();
        Step(3); // troops on their way

        const auto& player = UserAccountManager::Instance()->m_UserData;
        ExpectOnIsland(player.m_AllBuildingData.m_AllCreatedBuildingData,
            BuildingDataManager::Instance()->m_AllRuntimeBuildings, &Building_DataScript::m_BuildingData);
        ExpectOnIsland(player.m_AllTroopData.m_AllCreatedTroopData, TroopDataManager::Instance()->m_AllRuntimeTroops,
            &Troop_DataScript::m_CreatedData);
    }
    // What changes within some seconds has no look: it moves, counts or passes.
    Sight LookAround()
    {
        Sight first, second;
        do {
            GoHome();
            for (Sight* sight : { &first, &second }) {
                Step(5);
                sight->clear();
                for (const char* part : { "UI/Canvas", "World", "Presentation/Camera" })
                    Add(*sight, *Find(part), part);
                const Vector3& light = WorldLight::Now().m_Light;
                (*sight)["Light"] = fmt::format("{:.2f} {:.2f} {:.2f}", light.x, light.y, light.z);
            }
        } while (!IsHome() && !HasFailure()); // a raid came in between
        for (const auto& [path, look] : second)
            first.try_emplace(path);
        for (const auto& [path, look] : first)
            if (second[path] != look)
                second[path].clear();
        return second;
    }
    static std::vector<std::string> WhatLacks(const Sight& sight, const Sight& other)
    {
        std::vector<std::string> lacking;
        for (const auto& [path, look] : other) {
            auto own = sight.find(path);
            if (!look.empty() && (own == sight.end() || (own->second != look && !own->second.empty())))
                lacking.push_back(fmt::format("{}: {}", path, look));
        }
        return lacking;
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
        account->IncrementGems(::Random::Range(0, 500) - account->GetGems());
        account->IncrementPrestigeCurrency(::Random::Range(0, 300));
        account->IncrementSeasonalCurrency(::Random::Range(0, 300));
        account->SetHQLevel(::Random::Range(1, 500));
        GlobalEvents::SendPrestigeDataSet();
        GlobalEvents::SendHQLevelChangedEvent();
        GlobalEvents::SendKoinsChanged();
        if (!PlayerPreference::IsTutorialOver() || !IsHome())
            return;
        BuildingDataManager::Instance()->GetRewardBuilding("BUILD_ALL_DEFTOWER_ALL_01_1STAR", 1);
        TroopDataManager::Instance()->GetRewardTroop("TROOP_SMOL_01_1STAR", 1, false);
    }
    void Play() // to the end of a quest, where one thing leads to the next
    {
        constexpr std::pair<int, int> Windows[] = { { 1080, 1920 }, { 700, 400 }, { 300, 900 }, { 1200, 1600 } };
        int quest = PlayerPreference::GetTutorialStarted();
        for (int turn = 0; turn < 100 && quest == PlayerPreference::GetTutorialStarted() && !HasFailure(); ++turn) {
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
                ::Random::Range(0, 3) == 0 ? TapIsland() : ::Random::Range(0, 2) == 0 ? GoOn() : PressAnyButton();
            }
            Step(::Random::Range(0, 10) == 0 ? 1.0 : 0.07);
            EXPECT_THAT(m_Log.TakeErrors(), testing::IsEmpty()) << "in turn " << turn;
            if (m_Engine->HasEnded())
                StartGame();
        }
    }
};

// Whatever he presses, in whatever order, nothing is logged as an error and nothing stands still for good. Once he is
// home, all looks as in a game that is started anew from the same save.
TEST_P(RandomPlayTest, ACarelessPlayerBreaksNothing)
{
    for (int round = 0; round < 5 && !HasFailure(); ++round) {
        Play();
        Sight running = LookAround();
        int width = Screen::Width(), height = Screen::Height();
        Quit();
        StartGame();
        Screen::SetWindow(width, height);
        Sight anew = LookAround();
        EXPECT_THAT(WhatLacks(running, anew), testing::IsEmpty()) << "before the restart";
        EXPECT_THAT(WhatLacks(anew, running), testing::IsEmpty()) << "after it";
    }
}

INSTANTIATE_TEST_SUITE_P(FromQuest, RandomPlayTest, testing::Range(0, 7));

}
