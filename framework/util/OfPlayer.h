#pragma once
#include "engine/base/Base.h"

// The title forgets at once whatever belongs to the player, since the next one may be another.
void ForgetPlayer();

// Runs with it as long as it lives.
class PlayerHook {
public:
    using Act = void (*)(PlayerHook&);
    explicit PlayerHook(Act forget);
    PlayerHook(const PlayerHook&) = delete;
    PlayerHook& operator=(const PlayerHook&) = delete;
    ~PlayerHook();

private:
    friend void ForgetPlayer();
    Act m_Forget;
};

template <class T>
struct PlayerNumber {
    PlayerNumber(T value) : m_Value(value) {}
    operator T&() { return m_Value; }
    operator const T&() const { return m_Value; }
    T m_Value;
};

// A value that belongs to the player: used like any other, and as at first again after the title.
//     static inline OfPlayer<std::vector<int64_t>> m_Chosen;
//     static inline OfPlayer<int32_t> m_Corps = -1;
template <class T>
class OfPlayer : PlayerHook, public std::conditional_t<std::is_class_v<T>, T, PlayerNumber<T>> {
    using Base = std::conditional_t<std::is_class_v<T>, T, PlayerNumber<T>>;
    static_assert(!requires { typename T::result_type; }, "a callback belongs to the screen that gives it");

public:
    OfPlayer() : OfPlayer(T{}) {}
    OfPlayer(T first) : PlayerHook(&Forget), Base(first), m_First(std::move(first)) {}
    OfPlayer(const OfPlayer& other) : OfPlayer(other.m_First) { *this = other; }
    OfPlayer& operator=(const OfPlayer& other) { return Value() = static_cast<const Base&>(other), *this; }
    template <class V>
    requires std::is_assignable_v<Base&, V> OfPlayer& operator=(V&& value) {
        return Value() = std::forward<V>(value), *this;
    }

private:
    static void Forget(PlayerHook& hook) {
        auto& held = static_cast<OfPlayer&>(hook);
        held.Value() = held.m_First;
    }
    Base& Value() { return *this; }
    T m_First;
};

// A value that belongs to the program, whoever plays: a switch for developers, a table made when it is first asked.
template <class T>
using OfProgram = T;
