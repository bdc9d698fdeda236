/*
 * Drives a frame in a fixed order: clocks, starts, fixed steps, updates, routines, animation, late
 * updates, then rounds of starts, ends and layouts, the picture, and at last the change of scenes.
 * What comes waits in m_ToStart for RunStarts, and what goes waits in m_ToDestroy for Flush. Tick
 * works from lists of raw pointers, so a change to the tree must be followed by TreeChanged before
 * the next phase.
 */
#include "engine/scene/World.h"
#include "engine/assets/TemplateBuilder.h"
#include "engine/scene/Guard.h"
#include <chrono>
#include <malloc.h>

namespace {
World* s_World = nullptr;
constexpr int MostRounds = 10; // of starts, ends and layouts in one frame
}

// A negative s_Unix stands for the system clock; from 0 up it is a clock of its own, which Frame
// moves on by real seconds.
double Time::Unix()
{
    if (s_Unix >= 0)
        return s_Unix;
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

void Time::SetUnix(double seconds)
{
    s_Unix = seconds;
}

Scene::Scene(std::string name)
    : m_Name(std::move(name))
    , m_Root(std::make_unique<SceneObject>("Scene"))
{
    m_Root->m_Scene = this;
    m_Root->m_Shown = true;
}

Scene::~Scene() = default;

// The clocks are static and outlive a world, so a new one sets them back. s_Unix is left alone, so
// a time given to SetUnix before stays.
World::World()
{
    s_World = this;
    Time::s_Game = Time::s_Real = 0;
    Time::s_Speed = 1;
    Time::s_Frame = 0;
}

World::~World()
{
    for (auto& scene : m_Scenes)
        scene->m_Root->Destroy();
    SurvivorScene().m_Root->Destroy(); // there is one, so that nothing can flee to a new one
    // OnDestroy runs in here, while the scenes and The() can still be used.
    Flush();
    m_Scenes.clear();
    m_Survivors = nullptr;
    s_World = nullptr;
}

World& World::The()
{
    return *s_World;
}

// ---- The frame

void World::Frame(float seconds, bool isDrawn)
{
    // Comes first, as m_RunningSince and the waits of routines are compared with this number to
    // tell what is new in this frame.
    ++Time::s_Frame;
    Time::s_RealDelta = seconds;
    Time::s_Real += seconds;
    if (Time::s_Unix >= 0)
        Time::s_Unix += seconds;
    float delta = seconds * Time::s_Speed;
    Time::s_Delta = delta;
    Time::s_Game += delta;

    auto run = [](const std::function<void()>& hook) {
        if (hook)
            hook();
    };
    run(m_Hooks.answers);
    run(m_Hooks.pointer);
    RunStarts();

    Time::s_Delta = Time::FixedStep;
    constexpr float Rounding = 1e-5f; // so that a second of frames holds fifty steps, not forty-nine
    // Time left over carries on: a delta of 0.05 gives two steps and leaves 0.01, and the next
    // 0.05 makes 0.06 and gives three.
    for (m_FixedRest += delta; m_FixedRest >= Time::FixedStep - Rounding; m_FixedRest -= Time::FixedStep)
        Tick(ComponentType::Fixed, &Component::OnFixedUpdate, "OnFixedUpdate");
    Time::s_Delta = delta;

    Tick(ComponentType::Update, &Component::OnUpdate, "OnUpdate");
    m_Schedule.Tick();
    Tick(ComponentType::Animate, &Component::OnAnimate, "OnAnimate");
    run(m_Hooks.animate);
    Tick(ComponentType::Late, &Component::OnLateUpdate, "OnLateUpdate");
    Settle();
    if (isDrawn) {
        run(m_Hooks.picture);
        run(m_Hooks.sound);
        m_Schedule.TickEndOfFrame();
        run(m_Hooks.show); // a scene may take long to load
    }
    ChangeScenes();
}

void World::RunStarts()
{
    for (size_t i = 0; i < m_ToStart.size(); ++i) { // a start may bring more
        Component* component = m_ToStart[i].Get();
        if (!component)
            continue;
        component->m_WaitsForStart = false;
        if (!component->m_Running || component->m_Started)
            continue; // asked again when it is enabled
        component->m_Started = true;
        Guarded(*component, "OnStart", [&] { component->OnStart(); });
        Guarded(*component, "OnResume", [&] { component->OnResume(); });
    }
    // What came in this frame is only moved from the next one on. It takes its first pose before its first picture.
    auto started = std::exchange(m_ToStart, {});
    // With both deltas at 0 the first OnAnimate sets a pose without moving time on. It goes just
    // to those that began running in this frame, which Tick skips by the same m_RunningSince.
    const float delta = std::exchange(Time::s_Delta, 0), realDelta = std::exchange(Time::s_RealDelta, 0);
    for (const auto& component : started)
        if (component && component->m_Running && component->m_RunningSince == Time::s_Frame
            && component->m_Type->ticks[ComponentType::Animate])
            Guarded(*component, "OnAnimate", [&] { component->OnAnimate(); });
    Time::s_Delta = delta;
    Time::s_RealDelta = realDelta;
}

void World::CollectTicking(SceneObject& object)
{
    // A hidden object keeps its whole branch out. An object's components come before those of its
    // children, and this order is the order of the callbacks.
    if (!object.m_Shown)
        return;
    for (const auto& component : object.m_Components)
        if (component->m_Running)
            for (int phase = 0; phase < ComponentType::PhaseCount; ++phase)
                if (component->m_Type->ticks[phase])
                    m_Ticking[phase].push_back(component.get());
    for (const auto& child : object.m_Children)
        CollectTicking(*child);
}

void World::Tick(ComponentType::Phase phase, void (Component::*callback)(), std::string_view name)
{
    if (m_TickingIsOld) {
        m_TickingIsOld = false;
        for (auto& list : m_Ticking)
            list.clear();
        for (auto& scene : m_Scenes)
            CollectTicking(*scene->m_Root);
        if (m_Survivors)
            CollectTicking(*m_Survivors->m_Root);
    }
    // The list is only made anew between phases, and what leaves keeps its memory until the flush.
    auto& ticking = m_Ticking[phase];
    for (size_t i = 0, count = ticking.size(); i < count; ++i) {
        Component& component = *ticking[i];
        // An earlier callback may have stopped this one, so m_Running is asked again; those that
        // began in this frame wait for the next.
        if (component.m_Running && component.m_RunningSince < Time::s_Frame && component.m_Type->ticks[phase])
            Guarded(component, name, [&] { (component.*callback)(); });
    }
}

void World::Settle()
{
    // One round's layout or OnDestroy may bring new starts and ends. What is left after the last
    // round stays queued for the next frame.
    for (int round = 0; round < MostRounds; ++round) {
        RunStarts();
        Flush();
        bool more = m_Hooks.layout && m_Hooks.layout();
        if (!more && m_ToStart.empty() && m_ToDestroy.empty())
            return;
    }
}

void World::Flush()
{
    std::vector<Component*> leaving;
    auto collect = [&](SceneObject& object, auto& self) -> void {
        for (const auto& component : object.m_Components)
            if (!component->m_Ended)
                leaving.push_back(component.get());
        for (const auto& child : object.m_Children)
            self(*child, self);
    };
    // What callbacks create or destroy is handled here too, so this goes on until it finds nothing new.
    do {
        for (size_t i = 0; i < m_ToDestroy.size(); ++i) {
            m_ToDestroy[i]->m_Leaving = true;
            m_ToDestroy[i]->SetShown(false);
        }
        leaving.clear();
        for (SceneObject* object : m_ToDestroy)
            collect(*object, collect);
        // Subscriptions and routines of all that leave end before the first OnDestroy, so that it
        // doesn't meet the others' still at work.
        for (Component* component : leaving) {
            component->EndSubscriptions(true);
            m_Schedule.StopAll(*component);
        }
        for (Component* component : leaving) {
            // A callback may have moved its object out of the leaving tree; such a component lives
            // on.
            bool isMovedAway = component->m_Running || !component->IsDestroyed();
            if (component->m_Ended || isMovedAway)
                continue;
            // Set before OnDestroy, so that CallLater refuses new calls and Start ends a routine
            // at its first wait. Subscriptions made in OnDestroy are ended right after it.
            component->m_Ended = true;
            if (component->m_Awake)
                Guarded(*component, "OnDestroy", [&] { component->OnDestroy(); });
            component->EndSubscriptions(true);
            m_Schedule.StopAll(*component);
        }
    } while (!leaving.empty());
    // One below another that leaves goes with it.
    std::vector<SceneObject*> tops;
    // If A and its child B are both queued, only A is taken out; B is freed as part of it.
    for (SceneObject* object : m_ToDestroy) {
        bool below = false;
        for (SceneObject* above = object->m_Parent; above && !below; above = above->m_Parent)
            below = above->m_Leaving;
        if (!below)
            tops.push_back(object);
    }
    // The ticking lists hold raw pointers to what is freed below, so they must count as old from
    // here on.
    if (!m_ToDestroy.empty() || !m_RemovedComponents.empty())
        TreeChanged();
    m_ToDestroy.clear();
    std::vector<std::unique_ptr<SceneObject>> going;
    for (SceneObject* object : tops)
        if (object->m_Parent) // a scene's root goes with its scene
            going.push_back(object->TakeFromParent());
    going.clear();
    m_RemovedComponents.clear();
}

void World::TellAll(void (Component::*callback)(), std::string_view name)
{
    for (auto& component : FindAll<Component>())
        if (component && component->m_Running && component->m_Started)
            Guarded(*component, name, [&] { ((*component).*callback)(); });
}

void World::Pause()
{
    if (!std::exchange(m_Paused, true))
        TellAll(&Component::OnPause, "OnPause");
}

void World::Resume()
{
    if (std::exchange(m_Paused, false))
        TellAll(&Component::OnResume, "OnResume");
}

void World::Quit()
{
    TellAll(&Component::OnQuit, "OnQuit");
}

// ---- Scenes

Scene& World::SurvivorScene()
{
    if (!m_Survivors)
        m_Survivors = std::make_unique<Scene>("Survivors");
    return *m_Survivors;
}

SceneLoad World::Load(std::string_view scene, SceneOptions options)
{
    // Nothing is read yet: the handle and m_Loads share one state, which ChangeScenes works on at
    // the end of the frame.
    SceneLoad load;
    load.m_State->name = scene;
    load.m_State->beside = options.beside;
    load.m_State->held = options.held;
    m_Loads.push_back(load.m_State);
    return load;
}

void World::Unload(std::string_view scene)
{
    m_Unloads.emplace_back(scene);
}

Ref<Scene> World::FindScene(std::string_view name) const
{
    for (const auto& scene : m_Scenes)
        if (scene->m_Name == name)
            return scene.get();
    return nullptr;
}

void World::SetActiveScene(std::string_view name)
{
    if (auto scene = FindScene(name))
        m_ActiveScene = scene;
}

void World::ChangeScenes()
{
    // The scenes stay in m_Scenes during Flush, so OnDestroy can still find them. `goes` is asked
    // before and after it and must give the same answer.
    auto remove = [&](auto goes) {
        for (auto& scene : m_Scenes)
            if (goes(*scene))
                scene->m_Root->Destroy();
        Flush();
        std::erase_if(m_Scenes, [&](auto& scene) { return goes(*scene); });
        if (!m_ActiveScene && !m_Scenes.empty())
            m_ActiveScene = m_Scenes.front().get();
        TreeChanged();
    };
    // Unloads come before loads, so asking for both with the same name in one frame removes the
    // old scene and keeps the new one.
    if (!m_Unloads.empty()) {
        auto names = std::exchange(m_Unloads, {});
        remove([&](Scene& scene) { return std::find(names.begin(), names.end(), scene.m_Name) != names.end(); });
        malloc_trim(0); // loading took much that is not needed again
    }

    auto loads = m_Loads; // what a waking scene asks for waits for the next frame
    for (auto& load : loads) {
        if (!load->scene) {
            load->scene = std::make_unique<Scene>(load->name);
            if (!TemplateBuilder::BuildScene("Scenes/" + load->name, *load->scene)) {
                Log::Error("There is no good scene {}", load->name);
                // The loaded scenes stay in this case, as they are removed only after the new one
                // has been built.
                load->done = true;
                continue;
            }
            load->progress = 0.9f;
        }
        if (load->held)
            continue;
        if (!load->beside)
            remove([](Scene&) { return true; });
        Activate(*load);
    }
    std::erase_if(m_Loads, [](auto& load) { return load->done; });
}

void World::Activate(SceneLoad::State& load)
{
    Scene& scene = *load.scene;
    // It is in the list, and active if no other is, before it wakes, so its components can find it
    // from their first callback.
    m_Scenes.push_back(std::move(load.scene));
    if (!m_ActiveScene)
        m_ActiveScene = &scene;
    load.progress = 1;
    load.done = true;
    scene.m_Root->m_Shown = false; // it was built asleep
    scene.m_Root->SetShown(true);
}
