/*
 * Takes a component through its life and keeps the register of component classes by name.
 * SetEnabled, Destroy and the owning object's SetShown all lead to UpdateRunning, which compares
 * what should run with m_Running and calls the callbacks that the difference needs. Flags change
 * before the callbacks they concern, since a callback may come back in here.
 */
#include "engine/scene/Component.h"
#include "engine/scene/Guard.h"
#include <map>

namespace {
std::map<std::string_view, const ComponentType*>& Types()
{
    // Made on first use, because COMPONENT registers from static initialisers in other .cpp files,
    // whose order is not fixed.
    static std::map<std::string_view, const ComponentType*> types;
    return types;
}
}

const ComponentType* ComponentType::Find(std::string_view name)
{
    auto found = Types().find(name);
    return found == Types().end() ? nullptr : found->second;
}

bool ComponentType::Register(const ComponentType& type)
{
    return Types().emplace(type.name, &type).second;
}

Component::~Component() = default;

// A class that does not override one of these is asked only once.
void Component::OnFixedUpdate()
{
    // The flag belongs to the class, so an override that called this base version would clear it
    // for every instance.
    m_Type->ticks[ComponentType::Fixed] = false;
}
void Component::OnUpdate()
{
    m_Type->ticks[ComponentType::Update] = false;
}
void Component::OnAnimate()
{
    m_Type->ticks[ComponentType::Animate] = false;
}
void Component::OnLateUpdate()
{
    m_Type->ticks[ComponentType::Late] = false;
}

const FieldTable& Component::Table()
{
    // Built once per class by whichever instance asks first, so Bound() has to list the same
    // fields in each.
    if (!m_Type->fields)
        m_Type->fields = std::make_unique<FieldTable>(Bound(), this);
    return *m_Type->fields;
}

bool Component::CallAction(std::string_view name, const Value* constant)
{
    const auto* entry = Table().Find(name);
    if (!entry || !entry->action)
        return false;
    Reading reading { .m_File = "an action" };
    entry->action->bind(*this, constant, reading)();
    return true;
}

void Component::SetEnabled(bool enabled)
{
    if (m_Enabled == enabled)
        return;
    m_Enabled = enabled;
    UpdateRunning();
}

void Component::UpdateRunning()
{
    // Waking does not ask for m_Enabled: a disabled component on a shown object still gets
    // OnAwake.
    bool shown = m_Object->m_Shown && !m_Ended;
    if (shown && !m_Awake) {
        m_Awake = true;
        Guarded(*this, "OnAwake", [&] { OnAwake(); });
        if (IsDestroyed())
            return; // what asks for its own end while it wakes is neither enabled nor started
        shown = m_Object->m_Shown;
    }
    bool running = shown && m_Enabled && !m_Ended;
    // A component on its way out can still stop running, but it can't begin to.
    if (m_Running == running || (running && IsDestroyed()))
        return;
    m_Running = running;
    World& world = World::The();
    world.TreeChanged();
    if (!running) {
        Guarded(*this, "OnDisable", [&] { OnDisable(); });
        EndSubscriptions(false);
        return;
    }
    m_RunningSince = Time::Frame();
    // Disabled and enabled again before its start, it is still queued and must not be added twice.
    if (!m_Started && !m_WaitsForStart) {
        m_WaitsForStart = true;
        world.m_ToStart.push_back(this);
    }
    Guarded(*this, "OnEnable", [&] { OnEnable(); });
    if (!m_Running)
        EndSubscriptions(false); // it hid itself, and listened after that
}

void Component::Destroy()
{
    if (m_Destroyed || m_Ended)
        return;
    m_Destroyed = true;
    World& world = World::The();
    m_Enabled = false;
    UpdateRunning();
    // Set only after OnDisable has had its turn; from here on Subscribe refuses new listeners.
    m_Ended = true;
    world.Routines().StopAll(*this);
    if (m_Awake)
        Guarded(*this, "OnDestroy", [&] { OnDestroy(); });
    EndSubscriptions(true);
    auto& components = m_Object->m_Components;
    auto self = std::find_if(components.begin(), components.end(), [&](auto& c) { return c.get() == this; });
    // The caller may be one of this component's own methods, so ownership passes to World instead
    // of the memory going here.
    world.m_RemovedComponents.push_back(std::move(*self));
    components.erase(self);
    world.TreeChanged();
}

bool Component::IsDestroyed() const
{
    return m_Destroyed || m_Object->IsDestroyed();
}

void Component::EndSubscriptions(bool all)
{
    // Events are told first, while the records still hold the callbacks to remove.
    for (size_t i = 0; i < m_Subscriptions.size(); ++i)
        if (auto& subscription = m_Subscriptions[i]; (all || subscription.whileEnabled) && subscription.event)
            subscription.event->Remove(subscription.callback);
    std::erase_if(m_Subscriptions, [&](auto& subscription) { return all || subscription.whileEnabled; });
}

RunningRoutine Component::Start(Routine routine)
{
    return World::The().Routines().Start(*this, std::move(routine));
}
void Component::StopRoutines()
{
    World::The().Routines().StopRoutines(*this);
}
void Component::CallLaterAny(Callback<> call, double seconds)
{
    World::The().Routines().CallLater(*this, std::move(call), seconds);
}
void Component::CancelLaterAny(const Callback<>& call)
{
    World::The().Routines().CancelCalls(*this, call);
}
