#pragma once
#include "engine/base/Names.h"
#include "engine/base/Ref.h"
#include <functional>
#include <memory>
#include <tuple>
#include <vector>

// What the callbacks of one member function have in common.
struct Operation {
    std::string_view name; // "UI_Popup::Close"
    void (*call)(); // an AnyCallback::Function<Args...>
    bool (*sameConstants)(const void*, const void*);
};

void ReportFault(std::string_view operation); // logs the exception being handled

// A callback whose arguments are not known here.
class AnyCallback {
public:
    explicit operator bool() const { return m_Operation && m_Target; }
    bool operator==(const AnyCallback& other) const;
    Referable* Target() const { return m_Target.Get(); }
    void SetTarget(Referable& target) { m_Target = &target; } // of the same class: a copy of it
    template <class... Args> void Call(Args... args) const // which it is known to take
    {
        if (!*this)
            return;
        try {
            reinterpret_cast<Function<Args...>>(m_Operation->call)(*m_Target, m_Constants.get(), args...);
        } catch (...) {
            ReportFault(m_Operation->name);
        }
    }

    bool m_FromTemplate = false; // Event::RemoveAll keeps these

protected:
    template <class... Args> using Function = void (*)(Referable&, const void* constants, Args...);

    Ref<Referable> m_Target;
    const Operation* m_Operation = nullptr;
    std::shared_ptr<const void> m_Constants;
};

// An operation of an object with constants for its last parameters, to be called later. Does nothing once the object
// is gone, and a fault in it is logged and goes no further. Made with To<&UI_Popup::OnConfirm>(this, 5).
template <class... Args> class Callback : public AnyCallback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    // `callback` is known to take these arguments.
    static Callback From(const AnyCallback& callback)
    {
        Callback typed;
        static_cast<AnyCallback&>(typed) = callback;
        return typed;
    }
    // For tests and the program's own main loop. The game's components use To.
    explicit Callback(std::function<void(Args...)> function)
    {
        static Referable always;
        static const Operation operation { "a function", reinterpret_cast<void (*)()>(Function<Args...>(&CallFunction)),
            [](const void* a, const void* b) { return a == b; } };
        m_Target = &always;
        m_Operation = &operation;
        m_Constants = std::make_shared<std::function<void(Args...)>>(std::move(function));
    }

    void operator()(Args... args) const { this->template Call<Args...>(args...); }

private:
    template <auto, class, class...> friend class BoundOperation;
    static void CallFunction(Referable&, const void* function, Args... args)
    {
        (*static_cast<const std::function<void(Args...)>*>(function))(args...);
    }
};

// What To returns: becomes a callback of any arguments that the operation can take before its constants. An operation
// that takes none of them is called without.
template <auto Handler, class T, class... Constants> class BoundOperation {
public:
    BoundOperation(T* target, Constants... constants)
        : m_Target(target)
        , m_Constants(std::move(constants)...)
    {
    }
    template <class... Args> operator Callback<Args...>() const
    {
        static const Operation operation { ValueName<Handler>(),
            reinterpret_cast<void (*)()>(typename Callback<Args...>::template Function<Args...>(&Run<Args...>)),
            &Same };
        Callback<Args...> callback;
        callback.m_Target = m_Target;
        callback.m_Operation = &operation;
        if constexpr (sizeof...(Constants) > 0)
            callback.m_Constants = std::make_shared<const std::tuple<Constants...>>(m_Constants);
        return callback;
    }

private:
    template <class... Args> static void Run(Referable& target, const void* constants, Args... args)
    {
        T& object = static_cast<T&>(target);
        if constexpr (sizeof...(Constants) == 0)
            Invoke(object, std::forward_as_tuple(args...));
        else
            std::apply([&](const Constants&... last) { Invoke(object, std::forward_as_tuple(args...), last...); },
                *static_cast<const std::tuple<Constants...>*>(constants));
    }
    template <class... Args> static void Invoke(T& object, std::tuple<Args&...> args, const Constants&... last)
    {
        if constexpr (std::is_invocable_v<decltype(Handler), T&, Args&..., const Constants&...>)
            std::apply([&](Args&... first) { (object.*Handler)(first..., last...); }, args);
        else
            (object.*Handler)(last...);
    }
    static bool Same(const void* a, const void* b)
    {
        if constexpr (sizeof...(Constants) == 0)
            return true;
        else
            return *static_cast<const std::tuple<Constants...>*>(a) == *static_cast<const std::tuple<Constants...>*>(b);
    }

    T* m_Target;
    std::tuple<Constants...> m_Constants;
};

template <auto Handler, class T, class... Constants> auto To(T* target, Constants... constants)
{
    return BoundOperation<Handler, T, Constants...>(target, std::move(constants)...);
}

class AnyEvent : public Referable {
public:
    AnyEvent() = default;
    AnyEvent(const AnyEvent&) = delete;
    AnyEvent& operator=(const AnyEvent&) = delete;
    ~AnyEvent();

    // Takes the last of several equal ones; nothing happens where there is none.
    void Remove(const AnyCallback& callback);
    // Drops all that were not bound in a template.
    void RemoveAll();
    bool HasListeners() const { return m_List && !m_List->callbacks.empty(); }

protected:
    struct List {
        std::vector<AnyCallback> callbacks;
        int raises = 0; // that walk this list now; an edit then goes to a copy
        bool outdated = false;
    };
    // Keeps a list as it is for as long as a raise walks it.
    class Walk {
    public:
        explicit Walk(List* list)
            : m_List(list)
        {
            ++m_List->raises;
        }
        ~Walk()
        {
            if (--m_List->raises == 0 && m_List->outdated)
                delete m_List;
        }

    private:
        List* m_List;
    };

    void AddAny(AnyCallback callback);
    std::vector<AnyCallback>& Editable();

    List* m_List = nullptr;
};

// An ordered list of callbacks. A raise calls the list as it was when the raise began: one removed meanwhile is still
// called, one added meanwhile waits for the next raise. Raises may nest.
template <class... Args> class Event : public AnyEvent {
public:
    void Add(Callback<Args...> callback) { AddAny(std::move(callback)); }

    void Raise(Args... args) const
    {
        if (!HasListeners())
            return;
        Walk walk(m_List);
        const auto& callbacks = m_List->callbacks;
        for (size_t i = 0, count = callbacks.size(); i < count; ++i)
            callbacks[i].template Call<Args...>(args...);
    }
    void operator()(Args... args) const { Raise(args...); }
};
