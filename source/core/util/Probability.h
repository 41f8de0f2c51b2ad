#pragma once

#include <map>
#include <optional>

namespace Utils
{
// Draws keys by their whole-numbered weights. For records that carry their own weight, see RandomPicker.h.
class Probability
{
public:
    void Set(std::map<int, int> weightsByKey) { m_Weights = std::move(weightsByKey); }

    // -1 if there is no key. `leftOut` only comes if it is the only one.
    int GetNextIndex(std::optional<int> leftOut = std::nullopt) const;

private:
    std::map<int, int> m_Weights;
};
}
