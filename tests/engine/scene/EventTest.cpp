#include "tests/engine/EngineTest.h"

namespace {

class Listener : public Component {
public:
    Fields Bound() override { return { OPTIONAL(m_Victim), ACTION(Hear), ACTION(HearNumber) }; }

    void Hear() { ++m_Heard; }
    void HearNumber(int number) { m_Heard += number; }
    void HearBoth(int fromEvent, int constant) { m_Heard += fromEvent * 100 + constant; }
    void Fail() { throw std::runtime_error("no"); }
    void DestroyVictim()
    {
        ++m_Heard;
        m_Victim->Destroy();
    }

    template <auto Handler, class E, class... C> void ListenTo(E& event, C... constants)
    {
        Listen<Handler>(event, constants...);
    }
    void OnEnable() override
    {
        if (!m_HidesFor)
            return;
        Object().SetActive(false);
        Listen<&Listener::Hear>(*m_HidesFor);
    }

    Ref<SceneObject> m_Victim;
    Event<>* m_HidesFor = nullptr;
    int m_Heard = 0;
};
COMPONENT(Listener);

class EventTest : public EngineTest {
protected:
    Listener& Add(const char* name) { return *m_Scene.Root().AddChild(name)->Add<Listener>(); }
    Scene& m_Scene = LoadScene("Test { }");
};

TEST_F(EventTest, AHandlerMayDestroyItsOwnerItsNeighbourAndTheEventItself)
{
    struct Owner : Component {
        Event<> m_Event;
    };
    Ref<Owner> owner = m_Scene.Root().AddChild("Owner")->Add<Owner>();
    Listener &first = Add("First"), &second = Add("Second"), &third = Add("Third");
    first.m_Victim = &owner->Object();
    second.m_Victim = &second.Object();
    third.m_Victim = &first.Object();
    for (Listener* listener : { &first, &second, &third })
        listener->ListenTo<&Listener::DestroyVictim>(owner->m_Event);

    owner->m_Event.Raise();
    EXPECT_EQ(first.m_Heard + second.m_Heard + third.m_Heard, 3);
    Step();
    EXPECT_FALSE(owner);
    EXPECT_EQ(m_Scene.Root().ChildCount(), 1);
}

TEST_F(EventTest, ARaiseWalksTheListAsItWasWhenItBegan)
{
    Event<> event;
    Listener &a = Add("A"), &b = Add("B"), &late = Add("Late");
    bool nested = false;
    event.Add(Callback<>([&] {
        if (std::exchange(nested, true))
            return;
        event.Remove(Callback<>(To<&Listener::Hear>(&b)));
        event.Add(To<&Listener::Hear>(&late));
        event.Raise(); // the nested raise walks the new list
    }));
    event.Add(To<&Listener::Hear>(&a));
    event.Add(To<&Listener::Hear>(&b));
    event.Raise();
    EXPECT_EQ(a.m_Heard, 2);
    EXPECT_EQ(b.m_Heard, 1);
    EXPECT_EQ(late.m_Heard, 1);
}

TEST_F(EventTest, OfTwoEqualSubscriptionsTheLaterGoes)
{
    Event<int> event;
    Listener &first = Add("First"), &second = Add("Second");
    std::string order;
    auto note = [&](char c) { return Callback<int>([&order, c](int) { order += c; }); };
    event.Add(To<&Listener::HearNumber>(&first));
    event.Add(note('1'));
    event.Add(To<&Listener::HearNumber>(&first));
    event.Add(note('2'));
    event.Remove(Callback<int>(To<&Listener::HearNumber>(&first)));
    event.Remove(Callback<int>(To<&Listener::HearNumber>(&second))); // never added: nothing happens
    event.Raise(5);
    EXPECT_EQ(first.m_Heard, 5);
    EXPECT_EQ(order, "12");
}

TEST_F(EventTest, ConstantsComeAfterTheArgumentsAndTellCallbacksApart)
{
    Event<int> event;
    Listener& listener = Add("L");
    listener.ListenTo<&Listener::HearBoth>(event, 7);
    listener.ListenTo<&Listener::HearBoth>(event, 8);
    event.Remove(Callback<int>(To<&Listener::HearBoth>(&listener, 7)));
    event.Raise(2);
    EXPECT_EQ(listener.m_Heard, 208);
}

TEST_F(EventTest, ListeningEndsWithDisablingAndAFaultStopsNobodyElse)
{
    Event<> event;
    Listener &faulty = Add("Faulty"), &listener = Add("L");
    faulty.ListenTo<&Listener::Fail>(event);
    listener.ListenTo<&Listener::Hear>(event);
    event.Raise();
    EXPECT_EQ(listener.m_Heard, 1);
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("no")));

    faulty.Object().SetActive(false);
    listener.Object().SetActive(false);
    EXPECT_FALSE(event.HasListeners());
    listener.Object().SetActive(true); // a real one would listen again in OnEnable
    event.Raise();
    EXPECT_EQ(listener.m_Heard, 1);

    listener.Object().SetActive(false);
    listener.m_HidesFor = &event;
    listener.Object().SetActive(true); // it hides again before it listens
    EXPECT_FALSE(event.HasListeners());
}

TEST_F(EventTest, EventAndListenerMayGoInEitherOrder)
{
    auto event = std::make_unique<Event<>>();
    Listener& listener = Add("L");
    listener.ListenTo<&Listener::Hear>(*event);
    event = nullptr;
    listener.Object().Destroy();
    Step();

    Callback<> kept;
    {
        Ref<Listener> other = &Add("Other");
        kept = To<&Listener::Hear>(other.Get());
        other->Object().Destroy();
        Step();
    }
    EXPECT_FALSE(kept);
    kept();
}

}
