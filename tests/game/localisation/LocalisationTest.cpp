#include "engine/ui/Fonts.h"
#include "game/localisation/Global_Localisation.h"
#include "game/localisation/LocalizationTextData.h"
#include "game/online/UI_Settings.h"
#include "game/player/PlayerPreferenceInterface.h"
#include "game/ui/UI_Panel.h"
#include "tests/GameTest.h"

namespace {

using testing::ElementsAre;
using Texts = Global_Localisation;

class LocalisationTest : public GameTest {
protected:
    void Speak(LanguageEnum language) { PlayerPreferenceInterface::Instance()->SetLanguagePref(language); }
};

std::u32string Letters(std::string_view text)
{
    std::u32string letters;
    for (size_t i = 0; i < text.size();) {
        unsigned char first = text[i];
        int more = first < 0x80 ? 0 : first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3;
        char32_t letter = more == 0 ? first : first & (0x3F >> more);
        for (int k = 1; k <= more; ++k)
            letter = letter << 6 | (text[i + k] & 0x3F);
        letters += letter;
        i += 1 + more;
    }
    return letters;
}

TEST_F(LocalisationTest, EveryTextOfEveryLanguageCanBeReadAndWritten)
{
    for (int language = 0; language < int(LanguageEnum::COUNT); ++language) {
        Speak(LanguageEnum(language));
        std::set<char32_t> letters;
        for (const auto& row : LocalizationTextData::Table()) {
            std::string id(row.Default.substr(0, row.Default.find(' ')));
            std::string_view text = Texts::GetText(id);
            EXPECT_NE(text, id) << EnumName(LanguageEnum(language));
            for (char32_t letter : Letters(text))
                if (letter != '\n')
                    letters.insert(letter);
            EXPECT_EQ(text.find('\\'), text.npos) << id;
        }
        for (char32_t letter : letters)
            for (const auto& glyph : Fonts::Shape({ &letter, 1 }, Fonts::FaceFor(letter)))
                EXPECT_NE(glyph.id, 0u) << EnumName(LanguageEnum(language)) << " has no letter " << unsigned(letter);
    }
}

TEST_F(LocalisationTest, TheRunTimeTextsComeFirstAndAnEmptyOneIsAnAnswer)
{
    Speak(LanguageEnum::ID);
    EXPECT_EQ(Texts::GetText("FORCE_UPDATE_TITLE"), "PERLU UPDATE"); // the table has none
    Speak(LanguageEnum::EN);
    Texts::StartLoadText();
    Texts::LoadTextFormClass(R"({ "MENU_NOCONNECTION": { "EN": "", "JA": "x" }, "NEW_ID": { "EN": "new {0}{iconGems}" },
        "UNLOCK_CONDITION_NONE": { "JA": "always" }, "MENU_SHOP_LABEL": { "EN": 5, "XX": "y" }, "NO_TEXTS": 7 })");
    EXPECT_EQ(Texts::GetText("MENU_NOCONNECTION"), "");
    EXPECT_EQ(Texts::GetText("NEW_ID", 3), "new 3<sprite=2>");
    EXPECT_EQ(Texts::GetText("UNLOCK_CONDITION_NONE"), "");
    EXPECT_NE(Texts::GetText("MENU_SHOP_LABEL"), "5");
    Texts::LoadTextFormClass("{ broken");
    EXPECT_EQ(Texts::GetText("MENU_NOCONNECTION"), "");

    EXPECT_EQ(Texts::GetText("menu_shop_label"), "menu_shop_label"); // ids keep their letters' case
    EXPECT_THAT(m_Log.TakeErrors(), ElementsAre("Missing Localization String ID: menu_shop_label"));
    Speak(LanguageEnum::KO);
    Texts::StartLoadText();
    EXPECT_EQ(Texts::GetText("GEMS_NAME"), "GEMS_NAME"); // the table leaves it empty there
}

TEST_F(LocalisationTest, ATextThatDoesNotFitItsArgumentsComesUnfilled)
{
    const struct {
        const char *text, *filled;
    } cases[] = {
        { "{0} of {1}", "7 of ten" },
        { "{1}{1}", "tenten" },
        { "{{{0}}}", "{7}" },
        { "none", "none" },
        { "{0} of {2}", "{0} of {2}" },
        { "{0} } {1}", "{0} } {1}" },
        { "{0", "{0" },
        { "{name}", "{name}" },
    };
    for (const auto& [text, filled] : cases) {
        Texts::StartLoadText();
        Texts::LoadTextFormClass(fmt::format(R"({{ "T": {{ "EN": "{}" }} }})", text));
        EXPECT_EQ(Texts::GetText("T", 7, "ten"), filled);
    }
}

TEST_F(LocalisationTest, ThePlayerChoosesALanguageAndTheGameStartsAnewInIt)
{
    UI_Panel::Instance()->Open<UI_Settings>();
    Step(0.5);
    Tap("UI_Settings/Language/Button");
    Step(0.5);
    auto entries = Find("UI_Languages/List");
    auto tapEntry = [&](int index) { Tap(entries->Child(index + 1)->Get<Rect>()->ScreenArea().Middle()); };
    tapEntry(1);
    tapEntry(4);
    Tap("UI_Languages/Close");
    EXPECT_EQ(OpenScreens(), "UI_Settings"); // nothing was chosen

    Tap("UI_Settings/Language/Button");
    Step(0.5);
    entries = Find("UI_Languages/List");
    tapEntry(1);
    Tap("UI_Languages/Confirm");
    Step(2);
    EXPECT_EQ(OpenScreens(), "UI_Popup_PatchNotes"); // again, in words that he reads
    EXPECT_EQ(TextOf("TopBar/Bar/Name/Label"), "新しいプレイヤー");
    EXPECT_EQ(Texts::GetText("MENU_SETTINGS_BUTTON_LANGUAGE"), "日本語");
    Quit();
    StartGame();
    EXPECT_EQ(Texts::GetText("MENU_SETTINGS_BUTTON_LANGUAGE"), "日本語");
}

TEST_F(LocalisationTest, TheSwitchesOfTheSettingsAreStored)
{
    UI_Panel::Instance()->Open<UI_Settings>();
    Step(0.5);
    Tap("UI_Settings/Sounds/Sound/Switch");
    Quit();
    StartGame();
    EXPECT_FALSE(PlayerPreferenceInterface::Instance()->IsSfxOn());
    EXPECT_TRUE(PlayerPreferenceInterface::Instance()->IsMusicOn());
}

}
