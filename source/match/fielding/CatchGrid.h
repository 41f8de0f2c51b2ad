#pragma once

#include "match/ball/CellGrid.h"

// Where the ball reaches a fielder who stands and waits for it, relative to him: x is to his left, y is up. Cells count from
// the lowest on his right.
inline constexpr CellGrid FielderCatchGrid{
    .columns = 21, .rows = 10, .cell = { 0.3135f, 0.26125f }, .first = { -3.135f, 0.130625f }
};
inline constexpr CellGrid KeeperCatchGrid{
    .columns = 21, .rows = 10, .cell = { 0.26125f, 0.26125f }, .first = { -2.6125f, 0.130625f }
};
