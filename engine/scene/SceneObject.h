#pragma once
#include "engine/scene/Component.h"

// A named thing in a scene, with a place, children and components. "Shown" means that it and all above it are active.
class SceneObject : public Referable {
public:
    explicit SceneObject(std::string_view name)
        : m_Name(name)
    {
    }
    ~SceneObject();
    SceneObject(const SceneObject&) = delete;
    SceneObject& operator=(const SceneObject&) = delete;

    const std::string& Name() const { return m_Name; }
    void SetName(std::string_view name) { m_Name = name; }
    std::string Path() const; // for logs: "HUD/TopBar/Gems"
    Scene* GetScene() const { return m_Scene; } // null for a template

    // ---- Life
    bool IsActiveSelf() const { return m_Active; }
    bool IsShown() const { return m_Shown; }
    void SetActive(bool active);
    // Asks for its end. It stays whole until the end of this frame's work.
    void Destroy();
    bool IsDestroyed() const; // it or something above it has been asked to go
    // Keeps it, and all below it, when scenes change.
    void SurviveScenes();

    // ---- Tree
    Ref<SceneObject> Parent() const; // none for a scene's top objects
    void SetParent(Ref<SceneObject> parent, bool keepWorldPlace = false); // none: to the top of its scene
    int ChildCount() const { return int(m_Children.size()); }
    Ref<SceneObject> Child(int index) const { return Ref<SceneObject>(m_Children.at(index).get()); }
    const std::vector<std::unique_ptr<SceneObject>>& Children() const { return m_Children; }
    int SiblingIndex() const;
    void SetSiblingIndex(int index); // later siblings are drawn over earlier ones; clamped to what there is
    // "Frame/Top", "../Other"; the first child of each name, hidden ones too. Null where there is none.
    SceneObject* Find(std::string_view path) const;

    // A copy of `original` as its last child, awake and enabled when this returns.
    Ref<SceneObject> AddCopy(const SceneObject& original);
    Ref<SceneObject> AddChild(std::string_view name); // an empty one

    // ---- Components
    template <class T> Ref<T> Get() const;
    template <class T> bool Has() const { return bool(Get<T>()); }
    template <class T> std::vector<Ref<T>> GetAll() const;
    template <class T> Ref<T> GetInChildren(bool alsoHidden = false) const; // itself first
    template <class T> std::vector<Ref<T>> GetAllInChildren(bool alsoHidden = false) const; // depth first
    template <class T> Ref<T> GetInParents() const; // itself first
    template <class T> Ref<T> Add();
    // `prepare(T&)` runs before the new component wakes.
    template <class T, class Prepare> Ref<T> Add(Prepare prepare);
    const std::vector<std::unique_ptr<Component>>& Components() const { return m_Components; }

    // ---- Place
    const Vector3& LocalPosition() const { return m_Position; }
    const Quaternion& LocalRotation() const { return m_Rotation; }
    const Vector3& LocalScale() const { return m_Scale; }
    void SetLocalPosition(const Vector3& position) { SetPlace(m_Position, position); }
    void SetLocalRotation(const Quaternion& rotation) { SetPlace(m_Rotation, rotation); }
    void SetLocalScale(const Vector3& scale) { SetPlace(m_Scale, scale); }

    Vector3 Position() const { return Vector3(WorldMatrix()[3]); }
    Quaternion Rotation() const;
    Vector3 Scale() const; // exact where no parent is both turned and scaled unevenly
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    Vector3 Forward() const { return Rotation() * Vector3(0, 0, 1); }
    Vector3 Right() const { return Rotation() * Vector3(1, 0, 0); }
    Vector3 Up() const { return Rotation() * Vector3(0, 1, 0); }
    const Matrix& WorldMatrix() const;
    Vector3 ToLocal(const Vector3& worldPoint) const;
    // Another number whenever its place in the world may have changed.
    unsigned PlaceVersion() const { return WorldMatrix(), m_PlaceVersion; }

private:
    friend class World;
    friend class Component;
    friend class Copying;
    friend class TemplateBuilder;
    friend class Scene;

    template <class V> void SetPlace(V& part, const V& value)
    {
        if (part == value)
            return;
        part = value;
        PlaceChanged();
    }
    void PlaceChanged();
    void AddTo(SceneObject& parent, std::unique_ptr<SceneObject> self);
    std::unique_ptr<SceneObject> TakeFromParent();
    void SetScene(Scene* scene);
    void SetShown(bool shown);
    void UpdateShown();
    Component& AddPart(const ComponentType& type);
    static std::unique_ptr<SceneObject> CopyTree(const SceneObject& original);
    std::unique_ptr<SceneObject> CopyObjects() const;
    void CopyFields() const;
    void ForgetCopies() const;

    std::string m_Name;
    SceneObject* m_Parent = nullptr;
    Scene* m_Scene = nullptr;
    std::vector<std::unique_ptr<SceneObject>> m_Children;
    std::vector<std::unique_ptr<Component>> m_Components;

    Vector3 m_Position { 0 }, m_Scale { 1 };
    Quaternion m_Rotation = glm::identity<Quaternion>();
    mutable Matrix m_World { 1 };
    mutable unsigned m_PlaceVersion = 0;
    mutable bool m_WorldIsOld = true;

    mutable SceneObject* m_Copy = nullptr; // while its tree is copied
    unsigned m_ChildrenVersion = 0;
    bool m_Active = true, m_Shown = false, m_Destroyed = false, m_Leaving = false;
};

// ---- Looking for components

template <class T> Ref<T> SceneObject::Get() const
{
    for (const auto& component : m_Components)
        if (auto* found = dynamic_cast<T*>(component.get()))
            return found;
    return nullptr;
}

template <class T> std::vector<Ref<T>> SceneObject::GetAll() const
{
    std::vector<Ref<T>> all;
    for (const auto& component : m_Components)
        if (auto* found = dynamic_cast<T*>(component.get()))
            all.push_back(found);
    return all;
}

template <class T> Ref<T> SceneObject::GetInChildren(bool alsoHidden) const
{
    if (auto own = Get<T>())
        return own;
    for (const auto& child : m_Children)
        if (alsoHidden || child->m_Active)
            if (auto found = child->GetInChildren<T>(alsoHidden))
                return found;
    return nullptr;
}

template <class T> std::vector<Ref<T>> SceneObject::GetAllInChildren(bool alsoHidden) const
{
    auto all = GetAll<T>();
    for (const auto& child : m_Children)
        if (alsoHidden || child->m_Active)
            for (auto& found : child->GetAllInChildren<T>(alsoHidden))
                all.push_back(std::move(found));
    return all;
}

template <class T> Ref<T> SceneObject::GetInParents() const
{
    for (const SceneObject* object = this; object; object = object->m_Parent)
        if (auto found = object->Get<T>())
            return found;
    return nullptr;
}

template <class T> Ref<T> SceneObject::Add()
{
    return Add<T>([](T&) {});
}

template <class T, class Prepare> Ref<T> SceneObject::Add(Prepare prepare)
{
    T& component = static_cast<T&>(AddPart(ComponentType::Of<T>()));
    prepare(component);
    component.UpdateRunning();
    return &component;
}

template <class T> Ref<T> FindReference(SceneObject& object)
{
    if constexpr (std::is_same_v<T, SceneObject>)
        return &object;
    else if constexpr (std::is_convertible_v<T*, Component*>)
        return object.Get<T>();
    else
        return nullptr; // an asset is named in quotes
}

#include "engine/assets/Assets.h"
#include "engine/scene/World.h"
