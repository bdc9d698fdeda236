#include "engine/render/Window.h"
#include "engine/ui/Input.h"
#include "game/core/GlobalEvents/Tutorial.h"
#include "game/localisation/Global_Localisation.h"
#include "game/presentation/ZimzimCameraManager.h"
#include "game/progression/UI_DialogueScript.h"
#include "game/ui/PlayerUIManager.h"
#include "tests/GameTest.h"

namespace {

class DialogueTest : public GameTest {
protected:
    DialogueTest()
    {
        GlobalEvents::OnDialogueComplete.Add(m_End);
        GlobalEvents::OnDialogPlaying.Add(m_Playing);
    }
    ~DialogueTest() override
    {
        GlobalEvents::OnDialogueComplete.Remove(m_End);
        GlobalEvents::OnDialogPlaying.Remove(m_Playing);
    }
    Text& Line() const { return *Find<Text>("UI_Dialogue/Box/Line"); }
    std::vector<int> m_Ended;
    bool m_IsPlaying = false; // taps on the island count for nothing
    Callback<int> m_End { [this](int type) { m_Ended.push_back(type); } };
    Callback<bool> m_Playing { [this](bool isPlaying) { m_IsPlaying = isPlaying; } };
};

TEST_F(DialogueTest, ATapShowsTheWholeLineAndTheNextOneTheLineAfterIt)
{
    Global_Localisation::ShowTextsIn(LanguageEnum::JA);
    UI_DialogueScript::Open("TutorialLevelUpHQ25", 7);
    Step(0.2);
    auto camera = ZimzimCameraManager::Instance();
    auto view = [&] { return Vector3(camera->m_RotationAngle, camera->m_TiltAngle, camera->m_TargetCameraZoomValue); };
    Vector3 before = view();
    Input::Take({ .kind = WindowEvent::Kind::Wheel, .position = { 540, 1200 }, .wheel = 3 });
    Input::Press({ 540, 1200 });
    Frame();
    Input::Move({ 640, 1300 });
    Step(0.1);
    Input::Release();
    Frame();
    EXPECT_EQ(view(), before);
    Tap({ 20, 20 }); // who still taps on the island misses nothing
    Tap({ 20, 20 });
    Step(0.3);
    EXPECT_TRUE(m_IsPlaying);
    std::string first = Line().GetText();
    EXPECT_GT(Line().VisibleLetters(), 3);
    EXPECT_LT(Line().VisibleLetters(), Line().LetterCount());
    EXPECT_FALSE(IsShown("UI_Dialogue/Box/GoOn"));
    Tap({ 20, 20 });
    EXPECT_EQ(Line().VisibleLetters(), -1);
    EXPECT_TRUE(IsShown("UI_Dialogue/Box/GoOn"));
    EXPECT_EQ(Line().GetText(), first);
    Tap({ 20, 20 });
    EXPECT_NE(Line().GetText(), first);
    EXPECT_TRUE(IsShown("UI_Dialogue/Box/Pip"));
    Step(10); // it ends by itself as well
    EXPECT_EQ(Line().VisibleLetters(), -1);
    EXPECT_THAT(m_Ended, testing::IsEmpty());
    Tap({ 20, 20 });
    EXPECT_FALSE(Find("UI_Dialogue"));
    EXPECT_THAT(m_Ended, testing::ElementsAre(7));
    EXPECT_FALSE(m_IsPlaying);
}

TEST_F(DialogueTest, ATapTooManyIsNotForTheButtonBehindIt)
{
    UI_DialogueScript::Open("PirateRepeatDialogue", TUTORIAL_DIALOGUE);
    Step(0.7);
    while (UI_DialogueScript::Speaking())
        Tap("Menu/Arrow");
    Tap("Menu/Arrow");
    EXPECT_FALSE(PlayerUIManager::Instance()->IsBuildMenuOpen());
    Step(0.6);
    Tap("Menu/Arrow");
    EXPECT_TRUE(PlayerUIManager::Instance()->IsBuildMenuOpen());
}

TEST_F(DialogueTest, ASecondOneWaitsForTheFirstAndTapsForBoth)
{
    UI_DialogueScript::Open("Story0End", STORY_END_DIALOGUE);
    UI_DialogueScript::Open("Story3Winta", STORY_START_DIALOGUE);
    Step(0.6);
    for (int press = 0; press < 2; ++press) { // the other one has just begun
        PressBackKey();
        EXPECT_THAT(m_Ended, testing::ElementsAre(STORY_END_DIALOGUE));
        EXPECT_TRUE(m_IsPlaying);
        EXPECT_TRUE(IsShown("UI_Dialogue"));
    }
    Step(0.6);
    PressBackKey();
    EXPECT_THAT(m_Ended, testing::ElementsAre(STORY_END_DIALOGUE, STORY_START_DIALOGUE));
    EXPECT_FALSE(m_IsPlaying);
}

TEST_F(DialogueTest, AMissingScriptEndsLikeAnyOther)
{
    UI_DialogueScript::Open("NoSuchDialogue", TUTORIAL_DIALOGUE);
    Step(0.1);
    EXPECT_EQ(m_Log.TakeErrors().size(), 1u);
    EXPECT_THAT(m_Ended, testing::ElementsAre(TUTORIAL_DIALOGUE));
    EXPECT_FALSE(Find("UI_Dialogue"));
    EXPECT_FALSE(m_IsPlaying);
}

}
