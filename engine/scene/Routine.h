#pragma once
#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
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
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    // The chain of routines that wait for each other; the innermost one is resumed.
    struct Chain {
        Handle innermost;
        Wait wait;
        std::exception_ptr fault;
    };

    struct promise_type {
        Chain* chain = nullptr;
        Handle caller;

        Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        auto final_suspend() noexcept
        {
            struct ToCaller : std::suspend_always {
                std::coroutine_handle<> await_suspend(Handle ended) noexcept
                {
                    auto& promise = ended.promise();
                    promise.chain->innermost = promise.caller;
                    if (promise.caller && !promise.chain->fault)
                        return promise.caller;
                    return std::noop_coroutine();
                }
            };
            return ToCaller {};
        }
        void return_void() {}
        void unhandled_exception() { chain->fault = std::current_exception(); }

        auto await_transform(Wait wait)
        {
            chain->wait = std::move(wait);
            return std::suspend_always {};
        }
        auto await_transform(Routine&& called)
        {
            struct Enter {
                Routine called;
                bool await_ready() noexcept { return false; }
                Handle await_suspend(Handle caller)
                {
                    auto& promise = called.m_Frame.promise();
                    promise.chain = caller.promise().chain;
                    promise.caller = caller;
                    return promise.chain->innermost = called.m_Frame;
                }
                void await_resume() {}
            };
            return Enter { std::move(called) };
        }
        // An answer from outside, a scene that loads: anything that says when it is done.
        template <Waitable T> auto await_transform(T work)
        {
            struct Finish {
                T work;
                promise_type& self;
                bool await_ready() { return false; }
                void await_suspend(Handle)
                {
                    self.chain->wait = Until([this] { return bool(work.IsDone()); });
                }
                auto await_resume()
                {
                    if constexpr (requires { work.Value(); })
                        return work.Value();
                }
            };
            return Finish { std::move(work), *this };
        }
    };

    Routine(Routine&& other) noexcept
        : m_Frame(std::exchange(other.m_Frame, {}))
    {
    }
    Routine& operator=(Routine&&) = delete;
    ~Routine()
    {
        if (m_Frame)
            m_Frame.destroy();
    }

private:
    friend class Schedule;
    explicit Routine(Handle frame)
        : m_Frame(frame)
    {
    }

    Handle m_Frame;
};
