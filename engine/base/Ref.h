#pragma once
#include <cstddef>
#include <stdexcept>
#include <utility>

// What a thing shares with the references to it. It outlives the thing for as long as one of them does.
struct Life {
    int references = 0;
    bool alive = true;
};

// Thrown when a reference to something that is gone is followed. The engine catches it around every call into the game.
class DeadReference : public std::runtime_error {
public:
    DeadReference()
        : std::runtime_error("followed a reference to something that is gone")
    {
    }
};

// Base of everything that a Ref can point to: scene objects, components, events, assets.
class Referable {
public:
    Referable() = default;
    Referable(const Referable&) {}
    Referable& operator=(const Referable&) { return *this; }

    // Made with the first reference; most objects never need one.
    Life* SharedLife() const
    {
        if (!m_Life)
            m_Life = new Life { .references = 1 };
        return m_Life;
    }

    virtual ~Referable()
    {
        if (!m_Life)
            return;
        m_Life->alive = false;
        if (--m_Life->references == 0)
            delete m_Life;
    }

private:
    mutable Life* m_Life = nullptr;
};

// The only way to keep something of the engine across frames. Tests as nothing once its target is gone; following it
// then throws. For the main thread only.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target)
        : m_Life(target ? target->SharedLife() : nullptr)
        , m_Target(target)
    {
        Hold();
    }
    Ref(const Ref& other)
        : m_Life(other.m_Life)
        , m_Target(other.m_Target)
    {
        Hold();
    }
    Ref(Ref&& other) noexcept
        : m_Life(std::exchange(other.m_Life, nullptr))
        , m_Target(std::exchange(other.m_Target, nullptr))
    {
    }
    template <class Derived>
        requires(!std::is_same_v<Derived, T> && std::is_convertible_v<Derived*, T*>)
    Ref(const Ref<Derived>& other)
        : Ref(static_cast<T*>(other.Get()))
    {
    }
    Ref& operator=(Ref other) noexcept
    {
        std::swap(m_Life, other.m_Life);
        std::swap(m_Target, other.m_Target);
        return *this;
    }
    ~Ref()
    {
        if (m_Life && --m_Life->references == 0)
            delete m_Life;
    }

    T* Get() const { return m_Life && m_Life->alive ? m_Target : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (T* target = Get())
            return *target;
        throw DeadReference();
    }
    explicit operator bool() const { return Get() != nullptr; }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

private:
    void Hold()
    {
        if (m_Life)
            ++m_Life->references;
    }

    Life* m_Life = nullptr;
    T* m_Target = nullptr;
};
