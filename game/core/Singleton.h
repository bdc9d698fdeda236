#pragma once
#include "engine/scene/Component.h"

// Base of the managers that stand in a scene. The first object of a class becomes its Instance; none is ever created on
// demand, so callers ask HasInstance where the manager may be missing.
template <class T> class Singleton : public Component {
public:
    static Ref<T> Instance()
    {
#ifndef NDEBUG
        if (!s_Instance) {
            auto scene = World::The().ActiveScene();
            Log::Warning("Unable to find {}. Is it in the scene? Current Scene: {}", TypeName<T>(),
                scene ? scene->Name() : std::string());
        }
#endif
        return s_Instance;
    }
    static bool HasInstance() { return bool(s_Instance); }
    static void ResetInstance() { s_Instance = nullptr; }
    // Calls an operation of the manager, where there is one.
    template <class Owner, class... Parameters, class... Args>
    static void Tell(void (Owner::*operation)(Parameters...), Args&&... args)
    {
        if (HasInstance())
            ((*s_Instance).*operation)(std::forward<Args>(args)...);
    }

protected:
    // Runs when the object wakes.
    virtual void Initialise()
    {
        if (HasInstance())
            Log::Error("[{}] Already has an instance", TypeName<T>());
        Register();
    }
    void OnAwake() override { Initialise(); }
    // A subclass with an OnEnable of its own calls this one first.
    void OnEnable() override
    {
        Register();
        if (s_Instance != static_cast<T*>(this))
            Log::Error("More than one instance of {} found!", TypeName<T>());
    }

private:
    void Register()
    {
        if (!HasInstance())
            s_Instance = static_cast<T*>(this);
    }
    static inline Ref<T> s_Instance;
};
