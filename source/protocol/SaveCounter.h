#pragma once

#include <cstdint>

namespace Protocol
{
// What the counter of a save document can be. No game reaches the upper half: such a number was made to leave no higher one. So there the
// server takes any other in its place, and the game counts from 0 again.
inline constexpr std::int64_t HighestSaveCounter   = std::int64_t(1) << 52;  // exact in every JSON reader
inline constexpr std::int64_t UnreachedSaveCounter = HighestSaveCounter / 2;
}
