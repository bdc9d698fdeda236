#include "game/core/Global_TransitionManager.h"
#include "game/online/PatchNotesItemList.h"
#include "game/online/UI_Popup_PatchNotes.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "tests/GameTest.h"

namespace {

class PatchNotesTest : public GameTest {
protected:
    void SetUp() override
    {
        m_HasReadPatchNotes = m_HasTodaysGift = false;
        StartGame();
        Step(1);
    }
};

TEST_F(PatchNotesTest, AnUpdateTellsOnceWhatIsNewBeforeTheCalendarOpens)
{
    EXPECT_EQ(OpenScreens(), "UI_Popup_PatchNotes");
    EXPECT_EQ(TextOf("UI_Popup_PatchNotes/Version"), std::string("V.") + Device::Version);
    auto notes = Find<UI_Popup_PatchNotes>("UI_Popup_PatchNotes");
    auto lines = [&] { return notes->Object().GetAllInChildren<Text>().size(); };
    size_t once = lines();
    notes->Init();
    Frame();
    EXPECT_EQ(lines(), once);
    PressBackKey();
    Step(1.2);
    EXPECT_EQ(OpenScreens(), "UI_CalendarRewards");
    PressBackKey();
    Step(1);
    EXPECT_EQ(OpenScreens(), "");
    Quit();
    StartGame();
    Step(1);
    EXPECT_EQ(OpenScreens(), "");
}

TEST_F(PatchNotesTest, AVersionWithoutNotesGoesOnWithTheCalendar)
{
    Assets::Load<PatchNotesItemList>("Progression/patch-notes")->m_ItemList.clear();
    PlayerPreferenceInterface::Instance()->SetViewedPatchNotes("0.9");
    PlayerPreferenceInterface::Instance()->SetLastCollectedCalendarDate("");
    Global_TransitionManager::Instance()->LoadLoadingScene();
    Step(5);
    EXPECT_EQ(OpenScreens(), "UI_CalendarRewards");
    EXPECT_EQ(m_Log.TakeErrors().size(), 1u);
    EXPECT_EQ(PlayerPreferenceInterface::Instance()->GetViewedPatchNotes(), Device::Version);
}

TEST_F(PatchNotesTest, ARowOfTheTableIsReadByItsHeaders)
{
    const PatchData::Keys keys { { "version", 1 }, { "image", 0 }, { "content_EN", 2 }, { "content_JA", 3 } };
    const std::string_view cells[] { "NULL", " 1.2 ", "One\\nTwo ", "NULL" };
    PatchData notes;
    notes.PopulateData(cells, keys);
    EXPECT_EQ(notes.version, "1.2");
    EXPECT_EQ(notes.image, "");
    PlayerPreferenceInterface::Instance()->SetLanguagePref(LanguageEnum::JA);
    EXPECT_EQ(notes.GetContent(), "One\nTwo");
}

}
