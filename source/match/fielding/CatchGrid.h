#pragma once

#include "match/ball/CellGrid.h"

// Where the ball reaches somebody who stands and waits for it, from his own place: x is to his left, y up. Cells count from
// low on his right.
inline constexpr CellGrid FielderCatchGrid{
    .columns = 21, .rows = 10, .cell = { 0.3135f, 0.26125f }, .first = { -3.135f, 0.130625f }
};
inline constexpr CellGrid KeeperCatchGrid{
    .columns = 21, .rows = 10, .cell = { 0.26125f, 0.26125f }, .first = { -2.6125f, 0.130625f }
};
