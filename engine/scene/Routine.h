#pragma once
#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <optional>
#include <utility>

// Something over which a routine can wait: it says when it is done, and may then give a value.
template <class T>
concept Waitable = requires(const T& work) {
    { work.IsDone() } -> std::convertible_to<bool>;
};

// What a routine waits for. No wait but EndOfFrame ends in the frame in which it began.
struct Wait {
    enum class For { NextFrame, Seconds, Condition, EndOfFrame };

    For what = For::NextFrame;
    double seconds = 0; // of game time
    std::function<bool()> condition;
};

inline Wait NextFrame()
{
    return {};
}
inline Wait EndOfFrame()
{
    return { .what = Wait::For::EndOfFrame };
}
inline Wait Seconds(double seconds)
{
    return { .what = Wait::For::Seconds, .seconds = seconds };
}
inline Wait Until(std::function<bool()> condition)
{
    return { .what = Wait::For::Condition, .condition = std::move(condition) };
}

template <class T> class RoutineOf;
using Routine = RoutineOf<void>;

// What the routines of every kind have in common while they run.
struct RunningFrame {
    // The chain of routines that wait for each other; the innermost one is resumed.
    struct Chain {
        std::coroutine_handle<> innermost;
        Wait wait;
        std::exception_ptr fault;
    };

    Chain* chain = nullptr;
    std::coroutine_handle<> caller;

    std::suspend_always initial_suspend() noexcept { return {}; }
    auto final_suspend() noexcept
    {
        struct ToCaller : std::suspend_always {
            RunningFrame& ended;
            std::coroutine_handle<> await_suspend(std::coroutine_handle<>) noexcept
            {
                ended.chain->innermost = ended.caller;
                if (ended.caller && !ended.chain->fault)
                    return ended.caller;
                return std::noop_coroutine();
            }
        };
        return ToCaller { {}, *this };
    }
    void unhandled_exception() { chain->fault = std::current_exception(); }

    auto await_transform(Wait wait)
    {
        chain->wait = std::move(wait);
        return std::suspend_always {};
    }
    template <class T> auto await_transform(RoutineOf<T>&& called)
    {
        struct Enter {
            RoutineOf<T> called;
            Chain& chain;
            bool await_ready() noexcept { return false; }
            std::coroutine_handle<> await_suspend(std::coroutine_handle<> caller)
            {
                called.m_Frame.promise().chain = &chain;
                called.m_Frame.promise().caller = caller;
                return chain.innermost = called.m_Frame;
            }
            T await_resume() { return called.m_Frame.promise().Take(); }
        };
        return Enter { std::move(called), *chain };
    }
    // An answer from outside, a scene that loads: anything that says when it is done.
    template <Waitable T> auto await_transform(T work)
    {
        struct Finish {
            T work;
            Chain& chain;
            bool await_ready() { return false; }
            void await_suspend(std::coroutine_handle<>)
            {
                chain.wait = Until([this] { return bool(work.IsDone()); });
            }
            auto await_resume()
            {
                if constexpr (requires { work.Value(); })
                    return work.Value();
            }
        };
        return Finish { std::move(work), *chain };
    }
};

template <class T> struct EndingFrame : RunningFrame {
    std::optional<T> value;
    void return_value(T result) { value = std::move(result); }
    T Take() { return std::move(*value); }
};
template <> struct EndingFrame<void> : RunningFrame {
    void return_void() {}
    void Take() {}
};

// A behaviour over time, written as one operation that waits in its middle:
//
//     Routine UI_Badge::Blink()
//     {
//         while (true) {
//             m_Icon->SetVisible(!m_Icon->IsVisible());
//             co_await Seconds(0.5);
//         }
//     }
//
// Started with Component::Start(Blink()), which runs it to its first wait. It ends at its wait when its object is
// hidden or destroyed, so what has to be released belongs into destructors of locals. Parameters come by value, objects
// as Ref, tested again after each wait. A routine is a member function, never a lambda with captures.
//
// One that finds something out for another is a RoutineOf<T>, which co_returns it: `T found = co_await Find();`
template <class T> class [[nodiscard]] RoutineOf {
public:
    struct promise_type : EndingFrame<T> {
        RoutineOf get_return_object() { return RoutineOf(Handle::from_promise(*this)); }
    };
    using Handle = std::coroutine_handle<promise_type>;

    RoutineOf(RoutineOf&& other) noexcept
        : m_Frame(std::exchange(other.m_Frame, {}))
    {
    }
    RoutineOf& operator=(RoutineOf&&) = delete;
    ~RoutineOf()
    {
        if (m_Frame)
            m_Frame.destroy();
    }

private:
    friend class Schedule;
    friend struct RunningFrame;
    explicit RoutineOf(Handle frame)
        : m_Frame(frame)
    {
    }

    Handle m_Frame;
};
