#pragma once

#include "match/ball/CellGrid.h"

#include <cstdlib>

// Where the ball pitches: x across, and y along the pitch from its middle towards the batsman, whose stumps stand at 10.06.
inline constexpr CellGrid PitchGrid{ .columns = 8, .rows = 30, .cell = { 0.35f, 0.35f }, .first = { -1.225f, -1.825f } };

// Whether a cell lies in the block of five by five around a target. Cell 0, off the grid, never does.
inline bool IsInTargetCell(int cell, int target)
{
    constexpr int Reach = 2;
    return cell > 0 && std::abs(PitchGrid.GetRow(cell) - PitchGrid.GetRow(target)) <= Reach &&
           std::abs(PitchGrid.GetColumn(cell) - PitchGrid.GetColumn(target)) <= Reach;
}
