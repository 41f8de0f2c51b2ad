#pragma once

#include "engine/Listeners.h"

#include <utility>

// A value that informs listeners of every assignment, even if the value stays the same.
template <class T>
class Observable
{
public:
    Observable() = default;
    explicit Observable(T value)
        : m_Value(std::move(value))
    {}

    const T& Get() const { return m_Value; }
    void     Set(T value)
    {
        m_Value = std::move(value);
        m_Subscribers.Call(m_Value);
    }

    template <class Owner, class Base>
    void Subscribe(Owner* owner, void (Base::*method)(const T&), bool getCurrentValue = false)
    {
        m_Subscribers.Add(owner, method);
        if (getCurrentValue)
            (owner->*method)(m_Value);
    }
    template <class Owner, class Base>
    void Unsubscribe(Owner* owner, void (Base::*method)(const T&))
    {
        m_Subscribers.Remove(owner, method);
    }

    // Removes all listeners; the value stays.
    void Dispose() { m_Subscribers.Clear(); }

private:
    T                   m_Value{};
    Listeners<const T&> m_Subscribers;
};
