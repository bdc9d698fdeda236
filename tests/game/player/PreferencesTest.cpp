#include "game/core/GlobalEvents/Island.h"
#include "game/core/Global_GameSettings.h"
#include "game/core/Global_TransitionManager.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "tests/GameTest.h"

namespace {

class PreferencesTest : public GameTest {
protected:
    static PlayerPreferenceInterface& Store() { return *PlayerPreferenceInterface::Instance(); }
    LanguageEnum LanguageAfterStartOn(const char* deviceLanguage)
    {
        Quit();
        StartProgram();
        Services::The().device.m_Language = deviceLanguage;
        Frame();
        return Store().GetLanguagePref();
    }
};

TEST_F(PreferencesTest, WhatIsDeletedInAFrameStaysDeletedWhateverIsWrittenInIt)
{
    for (bool isDeletedFirst : { true, false }) {
        Store().SetViewedPatchNotes("1.2");
        Frame();
        if (isDeletedFirst)
            Store().SetLanguagePref(LanguageEnum::JA); // its notes are to be read again
        Store().SetViewedPatchNotes("1.3");
        if (!isDeletedFirst)
            Store().SetLanguagePref(LanguageEnum::JA);
        EXPECT_EQ(Store().GetViewedPatchNotes(), isDeletedFirst ? "1.3" : ""); // until the next launch
        Quit();
        StartProgram();
        Frame();
        EXPECT_EQ(Store().GetViewedPatchNotes(), "");
        EXPECT_EQ(Store().GetLanguagePref(), LanguageEnum::JA);
    }
}

TEST_F(PreferencesTest, AWipeKeepsTheLanguageUntilTheNextLaunchChoosesOne)
{
    Store().SetLanguagePref(LanguageEnum::KO);
    Store().DeleteAllData();
    Global_TransitionManager::Instance()->LoadLoadingScene();
    Step(0.5);
    EXPECT_EQ(Store().GetLanguagePref(), LanguageEnum::KO);
    EXPECT_EQ(LanguageAfterStartOn("zh-TW"), LanguageEnum::ZHTW);
    EXPECT_EQ(LanguageAfterStartOn("ja"), LanguageEnum::ZHTW);
    Services::The().preferences.SetInt("LANGUAGE", 12); // of a newer version
    EXPECT_EQ(LanguageAfterStartOn("ja"), LanguageEnum::JA);
}

TEST_F(PreferencesTest, ASeasonThatThisVersionDoesNotKnowCountsAsNone)
{
    int changes = 0;
    Callback<> count([&] { ++changes; });
    GlobalEvents::OnSeasonChanged.Add(count);
    for (int season : { 7, -1 }) {
        Global_GameSettings::Instance()->SetCurrentSeason(season);
        EXPECT_EQ(Global_GameSettings::Instance()->m_CurrentSeason, CurrentSeason::DEFAULT);
        EXPECT_THAT(m_Log.TakeErrors(), testing::ElementsAre(testing::HasSubstr("not exists in CurrentSeason")));
    }
    GlobalEvents::OnSeasonChanged.Remove(count);
    EXPECT_EQ(changes, 2);
}

}
