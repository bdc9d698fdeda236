#pragma once
#include "engine/assets/Fields.h"
#include "engine/scene/Schedule.h"
#include "engine/scene/Time.h"

class ComponentType;
class Scene;
class World;

// A behaviour or property of a scene object. Subclasses override what they need of the callbacks below and are made
// known to scene files with COMPONENT(UI_HQ); in their .cpp file.
class Component : public Referable {
public:
    Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;
    virtual ~Component();

    SceneObject& Object() const { return *m_Object; }
    const ComponentType& Type() const { return *m_Type; }

    bool IsEnabled() const { return m_Enabled; } // its own flag
    bool IsRunning() const { return m_Running; } // enabled, on an object that is shown
    void SetEnabled(bool enabled);

    // Removes it from its object at once; its memory goes at the end of the frame.
    void Destroy();
    bool IsDestroyed() const; // it or its object has been asked to go

    virtual Fields Bound() { return {}; }
    const FieldTable& Table();
    // Calls one of the operations listed with ACTION. False where there is none of this name.
    bool CallAction(std::string_view name, const Value* constant = nullptr);

protected:
    // In the order of a life. Awake comes once, before all else; Start once, before the first update and picture.
    virtual void OnAwake() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {} // managers may be gone by now

    // Every frame, in the order of the scene.
    virtual void OnFixedUpdate(); // each 0.02 s of game time
    virtual void OnUpdate();
    virtual void OnAnimate(); // for the engine's animators and particles; also after OnStart, when no time has passed
    virtual void OnLateUpdate();

    virtual void OnPause() {} // the game is left
    virtual void OnResume() {} // back again; also once right after OnStart
    virtual void OnQuit() {}

    // Its listed fields were written from outside: by an animation.
    virtual void OnFieldsWritten() {}

    // Until this component is disabled. A handler may take the event's arguments or none, and constants after them.
    template <auto Handler, class... Args, class... Constants>
    void Listen(Event<Args...>& event, Constants... constants)
    {
        Subscribe(event, Callback<Args...>(To<Handler>(This<Handler>(), std::move(constants)...)), true);
    }
    // Until this component is destroyed.
    template <auto Handler, class... Args, class... Constants>
    void ListenForLife(Event<Args...>& event, Constants... constants)
    {
        Subscribe(event, Callback<Args...>(To<Handler>(This<Handler>(), std::move(constants)...)), false);
    }

    RunningRoutine Start(Routine routine);
    void StopRoutines(); // all that this component started
    // Several may wait. Hiding does not stop them, destroying does.
    template <auto Operation> void CallLater(double seconds)
    {
        CallLaterAny(To<Operation>(This<Operation>()), seconds);
    }
    template <auto Operation> void CancelLater() { CancelLaterAny(Callback<>(To<Operation>(This<Operation>()))); }

    // A copy of a template or live object (or the one that a component sits on), awake and enabled when this returns.
    // It is its parent's last child; without a parent it belongs to this component's scene.
    template <class T> Ref<T> Create(const Ref<T>& original, Ref<SceneObject> parent = nullptr);

private:
    friend class SceneObject;
    friend class World;
    friend class Schedule;
    friend class Copying;
    friend class TemplateBuilder;
    friend class AnimatedField;

    struct Subscription {
        Ref<AnyEvent> event;
        AnyCallback callback;
        bool whileEnabled;
    };

    template <auto Handler> auto* This() { return static_cast<ClassOf<decltype(Handler)>*>(this); }
    template <class M> struct ClassOfMember;
    template <class R, class T> struct ClassOfMember<R T::*> {
        using Type = T;
    };
    template <class M> using ClassOf = typename ClassOfMember<M>::Type;

    template <class... Args> void Subscribe(Event<Args...>& event, Callback<Args...> callback, bool whileEnabled)
    {
        if (m_Ended)
            return;
        m_Subscriptions.push_back({ &event, callback, whileEnabled });
        event.Add(std::move(callback));
    }
    void EndSubscriptions(bool all);
    void CallLaterAny(Callback<> call, double seconds);
    void CancelLaterAny(const Callback<>& call);
    void UpdateRunning();

    SceneObject* m_Object = nullptr;
    const ComponentType* m_Type = nullptr;
    std::vector<Subscription> m_Subscriptions;
    mutable Component* m_Copy = nullptr; // while its tree is copied
    int m_RunningSince = 0; // frame
    int m_Scheduled = 0; // routines and delayed calls that wait
    bool m_Enabled = true, m_Running = false, m_Awake = false, m_Started = false, m_WaitsForStart = false;
    bool m_Destroyed = false; // asked to go by itself
    bool m_Ended = false; // its OnDestroy has begun: it listens to nothing and starts nothing any more
};

// One class of components: its name in files, how it is made, its fields.
class ComponentType {
public:
    enum Phase { Fixed, Update, Animate, Late, PhaseCount };

    std::string_view name;
    std::unique_ptr<Component> (*make)();
    mutable std::unique_ptr<FieldTable> fields;
    mutable bool ticks[PhaseCount] = { true, true, true, true }; // false once the class turns out not to override it

    template <class T> static const ComponentType& Of()
    {
        static const ComponentType type { TypeName<T>(), [] { return std::unique_ptr<Component>(new T); }, nullptr };
        return type;
    }
    static const ComponentType* Find(std::string_view name);
    static bool Register(const ComponentType& type);
};

// Makes a component known to scene files. Stands in its .cpp file.
#define COMPONENT(T) \
    [[maybe_unused]] static const bool s_Registered##T = ComponentType::Register(ComponentType::Of<T>())

#include "engine/scene/SceneObject.h"
