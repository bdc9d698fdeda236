#pragma once
#include "engine/scene/SceneObject.h"

// A loaded scene. Its objects are the children of a root that nobody sees.
class Scene : public Referable {
public:
    explicit Scene(std::string name);
    ~Scene();

    const std::string& Name() const { return m_Name; }
    SceneObject& Root() { return *m_Root; }

private:
    friend class World;
    friend class TemplateBuilder;
    std::string m_Name;
    std::unique_ptr<SceneObject> m_Root;
};

// A scene on its way. While it is held back its progress stops at 0.9 and none of its objects wakes.
class SceneLoad {
public:
    float Progress() const { return m_State->progress; }
    bool IsDone() const { return m_State->done; } // awake, or not to be loaded at all
    void Activate() { m_State->held = false; }

private:
    friend class World;
    struct State {
        std::string name;
        bool beside = false, held = false, done = false;
        float progress = 0;
        std::unique_ptr<Scene> scene;
    };
    std::shared_ptr<State> m_State = std::make_shared<State>();
};

struct SceneOptions {
    bool beside = false; // the loaded scenes stay
    bool held = false; // until SceneLoad::Activate
};

// All that lives: the scenes, their objects and routines, and the order of a frame. There is one at a time.
class World {
public:
    World();
    ~World();
    static World& The();

    // ---- Scenes
    // "MainScene" is data/Scenes/MainScene.scene. A scene loaded alone takes over at the end of this frame.
    SceneLoad Load(std::string_view scene, SceneOptions options = {});
    void Unload(std::string_view scene); // at the end of this frame
    Ref<Scene> FindScene(std::string_view name) const;
    Ref<Scene> ActiveScene() const { return m_ActiveScene; }
    void SetActiveScene(std::string_view name);
    const std::vector<std::unique_ptr<Scene>>& Scenes() const { return m_Scenes; }
    Scene& SurvivorScene(); // holds what survives scene changes

    // All components of a type in the loaded scenes, in their order.
    template <class T> std::vector<Ref<T>> FindAll(bool alsoHidden = false) const;

    // ---- The frame
    // One frame. `seconds` is the real time since the last one. One that isn't drawn has another right behind it.
    void Frame(float seconds, bool isDrawn = true);
    void Pause(); // tells every component; the caller stops the frames
    void Resume();
    void Quit();
    bool IsPaused() const { return m_Paused; }

    // What the rest of the engine does at its place in a frame. Each may be empty.
    struct Hooks {
        std::function<void()> answers, pointer, animate;
        std::function<bool()> layout; // true when it changed or told anything, so that another round is due
        std::function<void()> picture, sound, show;
    };
    Hooks m_Hooks;

    Schedule& Routines() { return m_Schedule; }
    // Another number whenever objects or components may have come, gone, been shown, hidden or moved in the tree.
    static unsigned TreeVersion() { return s_TreeVersion; }

private:
    friend class SceneObject;
    friend class Component;

    void TreeChanged() { m_TickingIsOld = true, ++s_TreeVersion; }
    void RunStarts();
    void Tick(ComponentType::Phase phase, void (Component::*callback)(), std::string_view name);
    void Settle(); // starts, ends and layouts, until nothing is left
    void Flush();
    void ChangeScenes();
    void Activate(SceneLoad::State& load);
    void TellAll(void (Component::*callback)(), std::string_view name);
    void CollectTicking(SceneObject& object);

    std::vector<std::unique_ptr<Scene>> m_Scenes;
    std::unique_ptr<Scene> m_Survivors;
    Ref<Scene> m_ActiveScene;
    std::vector<std::shared_ptr<SceneLoad::State>> m_Loads;
    std::vector<std::string> m_Unloads;

    Schedule m_Schedule;
    std::vector<Ref<Component>> m_ToStart;
    std::vector<SceneObject*> m_ToDestroy;
    std::vector<std::unique_ptr<Component>> m_RemovedComponents;
    std::vector<Component*> m_Ticking[ComponentType::PhaseCount];
    bool m_TickingIsOld = true;
    static inline unsigned s_TreeVersion = 0;
    bool m_Paused = false;
    float m_FixedRest = 0;
};

template <class T> std::vector<Ref<T>> World::FindAll(bool alsoHidden) const
{
    std::vector<Ref<T>> all;
    auto addFrom = [&](const Scene& scene) {
        for (auto& found : scene.m_Root->GetAllInChildren<T>(alsoHidden))
            all.push_back(std::move(found));
    };
    for (const auto& scene : m_Scenes)
        addFrom(*scene);
    if (m_Survivors)
        addFrom(*m_Survivors);
    return all;
}

// ---- What components do with the world

template <class T> Ref<T> Component::Create(const Ref<T>& original, Ref<SceneObject> parent)
{
    SceneObject& into = parent ? *parent : m_Object->GetScene()->Root();
    if constexpr (std::is_same_v<T, SceneObject>)
        return into.AddCopy(*original);
    else
        return into.AddCopy(original->Object())->template Get<T>();
}
