/*
 * Draws a key by adding up weights in key order until the sum reaches a random part of the total.
 */
#include "core/util/Probability.h"

#include "engine/Random.h"

int Utils::Probability::GetNextIndex(std::optional<int> leftOut) const
{
    if (m_Weights.empty())
        return -1;

    int total = 0;
    for (const auto& [key, weight] : m_Weights)
        total += key == leftOut ? 0 : weight;

    const float threshold = Random::Other().Float(0, 1) * static_cast<float>(total);
    int         sum       = 0;
    // With weights 2 and 3 the total is 5; a threshold of 2.6 passes the sum 2 and stops at 5, the
    // second key.
    for (const auto& [key, weight] : m_Weights)
        if (key != leftOut && static_cast<float>(sum += weight) >= threshold)
            return key;
    // Reached, for example, if `leftOut` is the only key.
    return m_Weights.rbegin()->first;
}
