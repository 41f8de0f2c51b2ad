#pragma once

#include <map>
#include <optional>

namespace Utils
{
// Draws keys at random, by integer weights. For records with a weight of their own, see RandomPicker.h.
class Probability
{
public:
    void Set(std::map<int, int> weightsByKey) { m_Weights = std::move(weightsByKey); }

    // -1 if there is no key. `leftOut` is only drawn if there is no other key.
    int GetNextIndex(std::optional<int> leftOut = std::nullopt) const;

private:
    std::map<int, int> m_Weights;
};
}
