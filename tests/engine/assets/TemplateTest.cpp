#include "tests/engine/EngineTest.h"

namespace {

enum class Mood { Calm, Alert };

struct Effect {
    Ref<SceneObject> m_Parent;
    int m_EventId = 0;
    Fields Bound() { return { OPTIONAL(m_Parent), FIELD(m_EventId) }; }
};

class Bench : public Component {
public:
    Fields Bound() override
    {
        return { OPTIONAL(m_Target), OPTIONAL(m_Template), FIELD(m_Number), FIELD(m_Text), FIELD(m_Mood),
            FIELD(m_Colour), FIELD(m_Curve), FIELD(m_Effects), FIELD(m_Others), FIELD(m_Pair), FIELD(m_Call),
            ACTION(Press) };
    }
    void Press(int amount) { m_Number += amount; }

    Ref<Bench> m_Target;
    Ref<SceneObject> m_Template;
    int m_Number = 1;
    std::string m_Text;
    Mood m_Mood = Mood::Calm;
    Colour m_Colour;
    Curve m_Curve;
    std::vector<Effect> m_Effects;
    std::vector<Ref<SceneObject>> m_Others;
    std::array<Ref<SceneObject>, 2> m_Pair;
    Callback<> m_Call;
};
COMPONENT(Bench);

class Demanding : public Component {
public:
    Fields Bound() override { return { FIELD(m_Needed) }; }
    Ref<SceneObject> m_Needed;
};
COMPONENT(Demanding);

class Link : public DataAsset {
public:
    Fields Bound() override { return { FIELD(m_Next) }; }
    Ref<Link> m_Next;
};

class TemplateTest : public EngineTest {
protected:
    Ref<SceneObject> Make(const std::string& path)
    {
        auto original = Assets::Load<SceneObject>(path);
        return original ? m_Scene.Root().AddCopy(*original) : nullptr;
    }
    Scene& m_Scene = LoadScene("Test { }");
};

TEST_F(TemplateTest, EveryKindOfFieldIsReadAndCopied)
{
    Write("Row.scene", "Row { + Bench { m_Number: 5 } }");
    Write("All.scene", R"~(All { # a comment
        + Object { position: [1 2 3]  rotation: [0 90 0]  scale: 2 }
        + Bench {
            m_Target: Inner/Deep  m_Template: "Row"  m_Number: 7  m_Text: "two \"words\"\n"  m_Mood: Alert
            m_Colour: "#FF000080"  m_Curve: [ [0 0] [1 2] ]
            m_Effects: [ { m_Parent: Inner  m_EventId: 3 } { } ]
            m_Others: [ Inner /Inner/Deep ]  m_Pair: [ Inner Inner/Deep ]  m_Call: "/Inner/Deep/Bench.Press(4)"
        }
        Inner { Deep { + Bench { } } }
    })~");
    Ref<SceneObject> made = Make("All");
    auto bench = made->Get<Bench>();
    Ref<SceneObject> deep = made->Find("Inner/Deep");
    EXPECT_EQ(bench->m_Target, deep->Get<Bench>());
    EXPECT_EQ(bench->m_Template->Get<Bench>()->m_Number, 5);
    EXPECT_EQ(bench->m_Text, "two \"words\"\n");
    EXPECT_EQ(bench->m_Mood, Mood::Alert);
    EXPECT_EQ(bench->m_Colour, Colour::Bytes(255, 0, 0, 128));
    EXPECT_FLOAT_EQ(bench->m_Curve.Evaluate(0.5f), 1);
    ASSERT_EQ(bench->m_Effects.size(), 2u);
    EXPECT_EQ(bench->m_Effects[0].m_Parent, made->Find("Inner"));
    EXPECT_EQ(bench->m_Others[1], deep);
    EXPECT_EQ(bench->m_Pair[1], deep);
    bench->m_Call();
    EXPECT_EQ(deep->Get<Bench>()->m_Number, 5);
    EXPECT_EQ(made->Name(), "All");
    EXPECT_NEAR(made->Forward().x, 1, 1e-6);
}

TEST_F(TemplateTest, BasesNestAndEachPathStartsInItsOwnFile)
{
    Write("Button.scene", "Button { + Bench { m_Target: /Label  m_Number: 2  m_Text: base } Label { + Bench { } } }");
    Write("Panel.scene", R"~(Panel : "Button" {
        + Bench { m_Number: 3 }
        Label { + Bench { m_Text: changed } }
        Ok : "Button" { + Bench { m_Text: none } }
        Ok : "Button" { }
    })~");
    Ref<SceneObject> panel = Make("Panel");
    auto own = panel->Get<Bench>(), ok = panel->Find("Ok")->Get<Bench>();
    EXPECT_EQ(own->m_Number, 3);
    EXPECT_EQ(own->m_Text, "base");
    EXPECT_EQ(own->m_Target->m_Text, "changed");
    EXPECT_EQ(ok->m_Text, "");
    EXPECT_EQ(&ok->m_Target->Object(), panel->Find("Ok/Label"));
    EXPECT_EQ(panel->ChildCount(), 3); // Label, and two of one name
}

TEST_F(TemplateTest, ReferencesInACopyFollowItAndOthersStay)
{
    Write("Pair.scene", "Pair { + Bench { m_Target: In } In { + Bench { } } }");
    Ref<SceneObject> first = Make("Pair");
    auto outside = m_Scene.Root().AddChild("Outside");
    first->Find("In")->Get<Bench>()->m_Others = { outside, first };
    first->Get<Bench>()->m_Number = 9;
    first->SetActive(false);

    Ref<SceneObject> copy = m_Scene.Root().AddCopy(*first);
    EXPECT_EQ(copy->Get<Bench>()->m_Target, copy->Find("In")->Get<Bench>());
    EXPECT_EQ(copy->Find("In")->Get<Bench>()->m_Others, (std::vector<Ref<SceneObject>> { outside, copy }));
    EXPECT_EQ(copy->Get<Bench>()->m_Number, 9);
    EXPECT_FALSE(copy->IsActiveSelf());

    Assets::Load<Bench>("Pair")->m_Number = 11; // written to the template: holds for every later copy
    EXPECT_EQ(Make("Pair")->Get<Bench>()->m_Number, 11);
}

TEST_F(TemplateTest, TwoFilesMayReferToEachOther)
{
    Write("Hen.scene", "Hen { + Bench { m_Template: \"Egg\" } }");
    Write("Egg.scene", "Egg { + Bench { m_Template: \"Hen\" } }");
    Write("Hen.data", "Link { m_Next: \"Egg\" }");
    Write("Egg.data", "Link { m_Next: \"Hen\" }");
    EXPECT_EQ(Make("Hen")->Get<Bench>()->m_Template->Get<Bench>()->m_Template, Assets::Load<SceneObject>("Hen"));
    EXPECT_EQ(Assets::Load<Link>("Hen")->m_Next->m_Next, Assets::Load<Link>("Hen"));
}

TEST_F(TemplateTest, AnErrorNamesFileAndLineAndNothingIsMade)
{
    const struct {
        const char* text;
        const char* error;
    } cases[] = {
        { "X {\n + Nothing { } }", "X.scene:2: no component Nothing" },
        { "X { + Bench {\n\n m_None: 1 } }", "X.scene:3: no field m_None" },
        { "X { + Bench { m_Number: many } }", "X.scene:1: expected a number" },
        { "X { + Bench { m_Number: 1.5 } }", "X.scene:1: expected a whole number in its range" },
        { "X { + Bench { m_Mood: Angry } }", "X.scene:1: Mood has no member Angry" },
        { "X { + Bench { m_Colour: red } }", "X.scene:1: expected a colour" },
        { "X { + Bench { m_Target: Gone } }", "X.scene:1: no Bench at Gone" },
        { "X { + Bench { m_Template: \"Gone\" } }", "X.scene:1: no SceneObject at Gone" },
        { "X { + Bench { m_Call: \"Bench.Hide()\" } }", "X.scene:1: Bench.Hide(): it lists no such action" },
        { "X { + Bench { m_Call: \"Bench.Press()\" } }", "X.scene:1: Bench.Press(): it needs a constant" },
        { "X { + Demanding { } }", "X.scene:1: m_Needed of Demanding at X is missing" },
        { "X : \"Gone\" { }", "X.scene:1: no template \"Gone\"" },
        { "X { Y : \"X\" { } }", "X.scene:1: \"X\" contains itself" },
        { "X {\n + Bench { m_Text: \"open }\n }", "X.scene:2: a text must end on its line" },
        { "X {\n Y {\n", "X.scene:3: unexpected end, a } is missing" },
    };
    for (const auto& [text, error] : cases) {
        Write("X.scene", text);
        Assets::Clear();
        EXPECT_FALSE(Make("X")) << text;
        EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr(error))) << text;
    }
}

TEST_F(TemplateTest, WhatIsMissingOrOutsideGivesNothingAndNoError)
{
    Write("Words.txt", "hello");
    EXPECT_EQ(Assets::Load<TextAsset>("Words")->m_Text, "hello");
    EXPECT_EQ(Assets::Load<TextAsset>("Words"), Assets::Load<TextAsset>("Words"));
    EXPECT_FALSE(Assets::Load<SceneObject>("Words"));
    EXPECT_FALSE(Assets::Load<TextAsset>("../Words"));
    EXPECT_FALSE(Assets::Load<TextAsset>("/etc/hostname"));
}

}
