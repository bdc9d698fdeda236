/*
 * Holds the scene tree, where each object owns its children and components and changes travel
 * downward. AddChild, AddCopy, SetParent and SurviveScenes all join a parent through AddTo, which
 * passes on the scene, marks places as old and then updates what is shown, and that wakes
 * components. Copies are built whole, outside any scene, before they join. World matrices are
 * worked out only when asked for.
 */
#include "engine/scene/SceneObject.h"
#include "engine/scene/Guard.h"

SceneObject::~SceneObject() = default;

std::string SceneObject::Path() const
{
    // The scene's root is left out: HUD directly below it gives "HUD", and TopBar in that gives
    // "HUD/TopBar".
    bool top = !m_Parent || (m_Scene && m_Parent == &m_Scene->Root());
    return top ? m_Name : m_Parent->Path() + "/" + m_Name;
}

// ---- Life

void SceneObject::SetActive(bool active)
{
    m_Active = active;
    UpdateShown();
}

void SceneObject::UpdateShown()
{
    SetShown(m_Active && m_Scene && (!m_Parent || m_Parent->m_Shown));
}

void SceneObject::SetShown(bool shown)
{
    if (m_Shown == shown)
        return;
    // Set before the callbacks, as UpdateRunning reads it. If one of them turns it again, that
    // nested call walks everything with the newer state and the loops here stop.
    m_Shown = shown;
    if (m_Scene)
        World::The().TreeChanged();
    // Callbacks may change everything here: what is asked for now is asked again after each of them.
    for (size_t i = 0; i < m_Components.size() && m_Shown == shown; ++i) {
        // Stays valid even if the component destroys itself in a callback, because World keeps
        // removed ones until the end of the frame.
        Component* component = m_Components[i].get();
        component->UpdateRunning();
        if (!shown && component->m_Scheduled > 0)
            World::The().Routines().StopRoutines(*component);
        // With [A, B, C], B removing itself leaves C at index 1, so the walk starts over:
        // size_t(-1) becomes 0 at the ++i.
        if (i >= m_Components.size() || m_Components[i].get() != component)
            i = size_t(-1); // one was removed: asking the others again changes nothing
    }
    for (size_t i = 0; i < m_Children.size() && m_Shown == shown; ++i) {
        // Shows whether callbacks added, took or reordered children. On a second walk, those
        // already in the right state return at once.
        unsigned version = m_ChildrenVersion;
        m_Children[i]->UpdateShown();
        if (version != m_ChildrenVersion)
            i = size_t(-1);
    }
}

void SceneObject::Destroy()
{
    // Templates and repeated calls are ignored. The object is only marked and queued here; no
    // callback runs yet.
    if (m_Destroyed || !m_Scene)
        return;
    m_Destroyed = true;
    World::The().m_ToDestroy.push_back(this);
}

bool SceneObject::IsDestroyed() const
{
    for (const SceneObject* object = this; object; object = object->m_Parent)
        if (object->m_Destroyed)
            return true;
    return false;
}

void SceneObject::SurviveScenes()
{
    AddTo(World::The().SurvivorScene().Root(), TakeFromParent());
}

// ---- Tree

Ref<SceneObject> SceneObject::Parent() const
{
    return m_Parent && m_Scene && m_Parent == &m_Scene->Root() ? nullptr : m_Parent;
}

void SceneObject::SetParent(Ref<SceneObject> parent, bool keepWorldPlace)
{
    SceneObject& into = parent ? *parent : m_Scene->Root();
    // Starts at the new parent itself, so an object can't become its own child either. A loop
    // would cut the branch off from the tree and leave it owning itself.
    for (const SceneObject* above = &into; above; above = above->m_Parent)
        if (above == this)
            return Log::Error("{} can't move below itself", Path());
    // Read before the move, while they still follow from the old parent.
    Vector3 position = Position();
    Quaternion rotation = Rotation();
    Vector3 scale = Scale();
    AddTo(into, TakeFromParent());
    if (!keepWorldPlace)
        return;
    // A world scale of 6 below a parent scaled by 3 becomes a local 2. Where the parent's scale is
    // 0, no local value could restore it, so the world value is kept.
    Vector3 above = into.Scale();
    for (int i = 0; i < 3; ++i)
        scale[i] = above[i] != 0 ? scale[i] / above[i] : scale[i];
    SetLocalScale(scale);
    SetRotation(rotation);
    SetPosition(position);
}

std::unique_ptr<SceneObject> SceneObject::TakeFromParent()
{
    auto& siblings = m_Parent->m_Children;
    auto place = std::find_if(siblings.begin(), siblings.end(), [&](auto& o) { return o.get() == this; });
    auto self = std::move(*place);
    siblings.erase(place);
    ++m_Parent->m_ChildrenVersion;
    return self;
}

void SceneObject::AddTo(SceneObject& parent, std::unique_ptr<SceneObject> self)
{
    self->m_Parent = &parent;
    parent.m_Children.push_back(std::move(self));
    ++parent.m_ChildrenVersion;
    SetScene(parent.m_Scene);
    PlaceChanged();
    if (m_Scene)
        World::The().TreeChanged();
    // Comes last because it runs callbacks, which then find parent, scene and place already set. A
    // move between two shown parents calls none, as SetShown sees no change.
    UpdateShown();
}

void SceneObject::SetScene(Scene* scene)
{
    if (m_Scene == scene)
        return;
    m_Scene = scene;
    for (auto& child : m_Children)
        child->SetScene(scene);
}

int SceneObject::SiblingIndex() const
{
    if (!m_Parent)
        return 0;
    auto& siblings = m_Parent->m_Children;
    return int(
        std::find_if(siblings.begin(), siblings.end(), [&](auto& o) { return o.get() == this; }) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index)
{
    if (!m_Parent)
        return;
    auto& siblings = m_Parent->m_Children;
    auto from = siblings.begin() + SiblingIndex();
    auto to = siblings.begin() + std::clamp(index, 0, int(siblings.size()) - 1);
    if (from == to)
        return;
    // In [A, B, C, D], moving A to index 2 gives [B, C, A, D], and moving D to index 1 gives [A,
    // D, B, C].
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    ++m_Parent->m_ChildrenVersion;
    if (m_Scene)
        World::The().TreeChanged();
}

SceneObject* SceneObject::Find(std::string_view path) const
{
    // An empty path gives the object itself, and empty names are skipped, so "Frame//Top" equals
    // "Frame/Top". Going ".." above the root ends with null.
    const SceneObject* at = this;
    while (at && !path.empty()) {
        auto cut = path.find('/');
        auto name = path.substr(0, cut);
        path = cut == path.npos ? std::string_view() : path.substr(cut + 1);
        if (name == "..") {
            at = at->m_Parent;
        } else if (name != "." && !name.empty()) {
            auto& children = at->m_Children;
            auto child = std::find_if(children.begin(), children.end(), [&](auto& o) { return o->m_Name == name; });
            at = child == children.end() ? nullptr : child->get();
        }
    }
    return const_cast<SceneObject*>(at);
}

// ---- Making

Ref<SceneObject> SceneObject::AddChild(std::string_view name)
{
    auto child = std::make_unique<SceneObject>(name);
    Ref<SceneObject> made = child.get();
    made->AddTo(*this, std::move(child));
    return made;
}

Ref<SceneObject> SceneObject::AddCopy(const SceneObject& original)
{
    auto copy = CopyTree(original);
    Ref<SceneObject> made = copy.get();
    made->AddTo(*this, std::move(copy)); // wakes and enables
    return made;
}

std::unique_ptr<SceneObject> SceneObject::CopyTree(const SceneObject& original)
{
    auto copy = original.CopyObjects();
    original.CopyFields(); // now that every original knows its copy
    original.ForgetCopies();
    return copy;
}

std::unique_ptr<SceneObject> SceneObject::CopyObjects() const
{
    auto copy = std::make_unique<SceneObject>(m_Name);
    m_Copy = copy.get();
    copy->m_Position = m_Position;
    copy->m_Rotation = m_Rotation;
    copy->m_Scale = m_Scale;
    copy->m_Active = m_Active;
    copy->m_Components.reserve(m_Components.size());
    for (const auto& component : m_Components) {
        component->m_Copy = &copy->AddPart(*component->m_Type);
        // Only the flag is written, without UpdateRunning: nothing should run before the copy has
        // its fields and a scene.
        component->m_Copy->m_Enabled = component->m_Enabled;
    }
    copy->m_Children.reserve(m_Children.size());
    for (const auto& child : m_Children) {
        copy->m_Children.push_back(child->CopyObjects());
        copy->m_Children.back()->m_Parent = copy.get();
    }
    return copy;
}

void SceneObject::CopyFields() const
{
    for (const auto& component : m_Components)
        component->Table().Copy(component->m_Copy, component.get());
    for (const auto& child : m_Children)
        child->CopyFields();
}

void SceneObject::ForgetCopies() const
{
    m_Copy = nullptr;
    for (const auto& component : m_Components)
        component->m_Copy = nullptr;
    for (const auto& child : m_Children)
        child->ForgetCopies();
}

Referable* Copying::CopyOf(const SceneObject& original)
{
    return original.m_Copy;
}
Referable* Copying::CopyOf(const Component& original)
{
    return original.m_Copy;
}

Component& SceneObject::AddPart(const ComponentType& type)
{
    auto component = type.make();
    // Set after the constructor has run, so a component can't use Object() or Type() in there.
    // Waking it is left to the caller.
    component->m_Object = this;
    component->m_Type = &type;
    m_Components.push_back(std::move(component));
    return *m_Components.back();
}

// ---- Place

void SceneObject::PlaceChanged()
{
    if (m_WorldIsOld)
        return; // and so is all below
    m_WorldIsOld = true;
    for (auto& child : m_Children)
        child->PlaceChanged();
}

const Matrix& SceneObject::WorldMatrix() const
{
    // The parent is brought up to date first, so a fresh matrix never sits below an old one.
    // PlaceChanged relies on this when it stops early.
    if (m_WorldIsOld) {
        Matrix local = Math::Place(m_Position, m_Rotation, m_Scale);
        m_World = m_Parent ? m_Parent->WorldMatrix() * local : local;
        m_WorldIsOld = false;
        ++m_PlaceVersion;
    }
    return m_World;
}

Quaternion SceneObject::Rotation() const
{
    return m_Parent ? m_Parent->Rotation() * m_Rotation : m_Rotation;
}
Vector3 SceneObject::Scale() const
{
    return m_Parent ? m_Parent->Scale() * m_Scale : m_Scale;
}

void SceneObject::SetRotation(const Quaternion& rotation)
{
    SetLocalRotation(m_Parent ? glm::inverse(m_Parent->Rotation()) * rotation : rotation);
}

void SceneObject::SetPosition(const Vector3& position)
{
    SetLocalPosition(m_Parent ? m_Parent->ToLocal(position) : position);
}

Vector3 SceneObject::ToLocal(const Vector3& worldPoint) const
{
    const Matrix& world = WorldMatrix();
    Vector3 offset = worldPoint - Vector3(world[3]);
    glm::mat3 turn(world);
    // An unturned object at x 10 with scale 2 takes world x 14 to offset 4 and local 2. With a
    // scale of 0 on an axis there is no inverse, so the answer is the local origin.
    return glm::determinant(turn) == 0 ? Vector3(0) : glm::inverse(turn) * offset;
}
