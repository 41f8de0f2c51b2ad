#pragma once

#include "engine/Object.h"

#include <type_traits>

// A reference to an object of a scene. It becomes null when the object is destroyed, so check it each time. T may also be an
// interface that a component implements.
template <class T>
class Handle
{
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* object)
        : m_Object(object)
        , m_Id(object ? IdOf(*object) : ObjectId{})
    {}

    template <class Derived, class = std::enable_if_t<std::is_convertible_v<Derived*, T*>>>
    Handle(const Handle<Derived>& other)
        : Handle(static_cast<T*>(other.Get()))
    {}

    T* Get() const { return m_Id.GetIsAlive() ? m_Object : nullptr; }

    explicit operator bool() const { return m_Id.GetIsAlive(); }
    bool     operator==(const Handle& other) const { return Get() == other.Get(); }
    bool     operator==(const T* object) const { return Get() == object; }

    ObjectId GetId() const { return m_Id; }

private:
    static ObjectId IdOf(const T& object)
    {
        if constexpr (std::is_base_of_v<Object, T>)
            return object.GetId();
        else
            return dynamic_cast<const Object&>(object).GetId();
    }

    T*       m_Object = nullptr;
    ObjectId m_Id;
};
