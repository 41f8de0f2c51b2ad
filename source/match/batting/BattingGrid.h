#pragma once

#include "core/defines/PlayDefines.h"
#include "match/ball/CellGrid.h"

// Where the ball reaches a right-handed batsman, seen from the bowler's end: x grows from the off to the leg side, with the
// middle stump at 0. The grid stands upright in the batsman's plane. For a left-hander all of it is mirrored.
inline constexpr CellGrid BattingGrid{ .columns = 32, .rows = 18, .cell = { 0.11f, 0.11f }, .first = { -1.45f, 0.055f } };

inline constexpr float BatsmanLine = 0.18f;  // where the batsman stands
inline constexpr float DuckedFrom  = 1.31f;  // the height of his head

// The height of the ball decides on which foot it can be played.
constexpr Defines::ProShotType GetFootOf(int battingCell)
{
    constexpr int BackFootRow = 5, BackOnlyRow = 9;
    const int     row = BattingGrid.GetRow(battingCell);
    return row < BackFootRow   ? Defines::ProShotType::Frontfoot
           : row < BackOnlyRow ? Defines::ProShotType::BackFrontFoot
                               : Defines::ProShotType::Backfoot;
}
