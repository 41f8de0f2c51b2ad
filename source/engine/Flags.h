#pragma once

#include <type_traits>

// For enumerations whose values can be combined: `template <> inline constexpr bool IsFlags<MatchType> = true;`
template <class E>
inline constexpr bool IsFlags = false;

template <class E, class = std::enable_if_t<IsFlags<E>>>
constexpr E operator|(E a, E b)
{
    return static_cast<E>(static_cast<int>(a) | static_cast<int>(b));
}

template <class E, class = std::enable_if_t<IsFlags<E>>>
constexpr E operator&(E a, E b)
{
    return static_cast<E>(static_cast<int>(a) & static_cast<int>(b));
}

template <class E, class = std::enable_if_t<IsFlags<E>>>
constexpr E operator~(E a)
{
    return static_cast<E>(~static_cast<int>(a));
}

template <class E, class = std::enable_if_t<IsFlags<E>>>
constexpr E& operator|=(E& a, E b)
{
    return a = a | b;
}

template <class E, class = std::enable_if_t<IsFlags<E>>>
constexpr E& operator&=(E& a, E b)
{
    return a = a & b;
}

// Whether any of these flags is set.
template <class E, class = std::enable_if_t<IsFlags<E>>>
constexpr bool Has(E value, E flags)
{
    return static_cast<int>(value & flags) != 0;
}
