#include "engine/ui/Text.h"
#include "engine/ui/TextLayout.h"
#include "tests/engine/ui/UiTest.h"

namespace {

// The lines as letters, an icon being "*".
std::vector<std::string> Lines(std::string_view text, float width, float size = 32)
{
    std::string plain; // without marks: only for texts that have none but icons
    for (size_t at = 0; at < text.size(); ++at) {
        if (text.substr(at).starts_with("<sprite=")) {
            plain += '*';
            at = text.find('>', at);
        } else {
            plain += text[at];
        }
    }
    std::vector<size_t> starts; // of each letter
    for (size_t i = 0; i < plain.size(); ++i)
        if ((plain[i] & 0xC0) != 0x80)
            starts.push_back(i);
    TextLayout layout(text, { .size = size, .wrap = true }, { width, 1000 });
    std::vector<std::string> lines;
    for (size_t i = 0; i < layout.Lines().size(); ++i) {
        size_t from = starts[size_t(layout.Lines()[i].glyphs.front().letter)];
        bool isLast = i + 1 == layout.Lines().size();
        size_t to = isLast ? plain.size() : starts[size_t(layout.Lines()[i + 1].glyphs.front().letter)];
        lines.push_back(plain.substr(from, to - from));
    }
    return lines;
}

}

using testing::ElementsAre;

TEST(TextTest, LinesEndWhereEachLanguageEndsThem)
{
    EXPECT_THAT(Lines("Increase active Koin generation", 260), ElementsAre("Increase active ", "Koin generation"));
    EXPECT_THAT(Lines("本部のレベルを、上げてください。", 230), ElementsAre("本部のレベル", "を、上げてく", "ださい。"))
        << "no line begins with a comma or a full stop";
    EXPECT_THAT(Lines("ジェムが足りません。ジェムショップに行きますか？", 720),
        ElementsAre("ジェムが足りません。", "ジェムショップに行きますか？"))
        << "between phrases, where there is room";
    EXPECT_THAT(Lines("シュガーたまごポッドが必要", 400), ElementsAre("シュガーたまご", "ポッドが必要"));
    EXPECT_THAT(Lines("본부 레벨을 올려 주세요", 200), ElementsAre("본부 레벨을 ", "올려 주세요"));
    EXPECT_THAT(Lines("อัปเกรดอาคารของคุณ", 190), ElementsAre("อัปเกรด", "อาคาร", "ของคุณ")) << "between words";
    EXPECT_THAT(Lines("Auto tap 5 times per second for 5 minutes", 560),
        ElementsAre("Auto tap 5 times per ", "second for 5 minutes"))
        << "no word is left alone";
    EXPECT_THAT(Lines("Incomprehensibilities", 200), ElementsAre("Incomprehe", "nsibilities")) << "too long for a line";
    EXPECT_THAT(Lines("a <sprite=1><sprite=2> b", 1000), ElementsAre("a ** b"));
    EXPECT_THAT(Lines("Half<sprite=1>way there", 170), ElementsAre("Half*way ", "there"))
        << "an icon is part of its word";
}

TEST(TextTest, ThaiMarksStandAboveTheirLetters)
{
    TextLayout layout("ที่", { .size = 100 }, { 1000, 1000 });
    ASSERT_EQ(layout.Lines().size(), 1u);
    const auto& glyphs = layout.Lines()[0].glyphs;
    ASSERT_EQ(glyphs.size(), 3u);
    TextLayout bare("ท", { .size = 100 }, { 1000, 1000 });
    EXPECT_NEAR(layout.Size().x, bare.Size().x, 0.1f); // the marks take no room
    auto upper = Fonts::Draw(glyphs[2].face, glyphs[2].id, { .size = 100 });
    auto lower = Fonts::Draw(glyphs[1].face, glyphs[1].id, { .size = 100 });
    EXPECT_GT(float(upper.top - upper.height) + glyphs[2].place.y, float(lower.top) + glyphs[1].place.y - 1)
        << "and don't lie on each other";
}

TEST(TextTest, OnlyRealMarksAreMarks)
{
    TextLayout layout("5 < 6 <color=#FF0000>red</color> <3 <unknown>", {}, { 1000, 1000 });
    std::string coloured;
    for (const auto& glyph : layout.Lines()[0].glyphs)
        coloured += glyph.colour ? 'c' : '.';
    EXPECT_EQ(coloured, "......ccc.............");
}

class TextWidgetTest : public UiTest {};

TEST_F(TextWidgetTest, TextsGiveTheirSizeAtOnceAndShrinkToFit)
{
    Show(R"(
        Fits { + Rect { m_Size: [0 0] m_Fit: Both } + Text { m_Text: "1.234K" } }
        Shrinks { + Rect { m_Size: [300 60] } + Text { m_Text: "Requires HQ Lvl 300" m_FontSize: 44 m_LeastSize: 20 } }
        Row { + Rect { m_Size: [300 60] } + Row { m_Spacing: 10 } Icon { + Rect { m_Size: [50 50] } }
            Text { + Rect { m_Size: [0 60] m_Fit: Width } + Text { m_Text: "Купить улучшение" m_FontSize: 44 m_LeastSize: 20 } } }
    )");
    float width = Get<Rect>("Fits").Width();
    Get<Text>("Fits").SetText("1.234K1.234K");
    EXPECT_NEAR(Get<Rect>("Fits").Width(), width * 2, 0.5f);
    Get<Text>("Fits").SetText("");
    EXPECT_EQ(Get<Rect>("Fits").Width(), 0);

    EXPECT_LE(Get<Text>("Shrinks").TextSize().x, 300.5f);
    EXPECT_GT(Get<Text>("Shrinks").TextSize().x, 280);
    EXPECT_NEAR(Get<Rect>("Row/Text").Width(), 240, 0.5f);
    EXPECT_LE(Get<Text>("Row/Text").TextSize().x, 240.5f);
}
