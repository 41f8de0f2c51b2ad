#pragma once

// What a batsman is doing, or how he got out. Saved and sent: never renumber.
enum class BattingStatus {
    kNone               = -1,  // takes no part
    kOnStrikerEnd       = 0,
    kOnNonStrikerEnd    = 1,
    kYetToBat           = 2,
    kBowled             = 3,
    kOutEdge            = 4,  // caught behind
    kCatchOut           = 5,
    kLBW                = 6,
    kRunOut             = 7,
    kRunOutByKeeper     = 8,
    kStumped            = 9,
    kCaughtAndBowled    = 10,
    kNotOutLBW          = 11,
    kOutAfterLBWDRS     = 12,
    kNotOutAfterLBWDRS  = 13,
    kOutAfterEdgeDRS    = 14,
    kNotOutAfterEdgeDRS = 15
};

constexpr bool GetIsAtCrease(BattingStatus status)
{
    return status == BattingStatus::kOnStrikerEnd || status == BattingStatus::kOnNonStrikerEnd;
}
