#pragma once

#include "match/ball/CellGrid.h"

// Where the ball pitches: x across, and y along the pitch from its middle towards the batsman, whose stumps stand at 10.06.
inline constexpr CellGrid PitchGrid{ .columns = 7, .rows = 30, .cell = { 0.35f, 0.35f }, .first = { -1.05f, -1.825f } };
