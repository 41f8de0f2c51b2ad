#pragma once

#include "core/logging/LoggerUtil.h"
#include "engine/Random.h"

#include <limits>
#include <set>
#include <string>
#include <type_traits>
#include <vector>

// An item that can be drawn: items with the same `uid` count as equal, `probability` is the weight, on any scale.
template <class T>
concept IProbability = std::is_convertible_v<decltype(T::uid), int> && std::is_convertible_v<decltype(T::probability), float>;

// Draws items by weight: cards of a pack, slots of a wheel.
template <IProbability T>
class RandomPicker
{
public:
    enum class Repeats { Allowed, Never };

    explicit RandomPicker(Repeats repeats = Repeats::Allowed)
        : RandomPicker(static_cast<std::uint64_t>(Random::Other().Int(0, std::numeric_limits<int>::max())), repeats)
    {}

    // Equal seeds draw the same items.
    explicit RandomPicker(std::uint64_t seed, Repeats repeats = Repeats::Allowed)
        : m_Random(seed)
        , m_Repeats(repeats)
    {}

    // Null if there are no items, or if each was already drawn. Items without weight are drawn last.
    const T* Pick(const std::vector<T>& items)
    {
        float    total = 0;
        const T* last  = nullptr;
        for (const T& item : items)
            if (GetIsLeft(item))
            {
                total += item.probability;
                last = last && last->probability > 0 && item.probability <= 0 ? last : &item;
            }

        float draw = m_Random.Float(0, total);
        LoggerUtil::Log("probability: " + std::to_string(total > 0 ? draw / total : 0));
        for (const T& item : items)
            if (GetIsLeft(item) && item.probability > 0 && (draw -= item.probability) <= 0)
                return Take(item);
        return last ? Take(*last) : nullptr;
    }

private:
    bool GetIsLeft(const T& item) const { return m_Repeats == Repeats::Allowed || !m_Picked.contains(item.uid); }

    const T* Take(const T& item)
    {
        if (m_Repeats == Repeats::Never)
            m_Picked.insert(item.uid);
        return &item;
    }

    Random        m_Random;
    Repeats       m_Repeats;
    std::set<int> m_Picked;
};
