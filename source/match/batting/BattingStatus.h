#pragma once

// Where a batsman is, or how he got out. Saved and sent: never renumber.
enum class BattingStatus {
    kNone = -1,  // takes no part
    kOnStrikerEnd,
    kOnNonStrikerEnd,
    kYetToBat,
    kBowled,
    kOutEdge,  // caught behind
    kCatchOut,
    kLBW,
    kRunOut,
    kRunOutByKeeper,
    kStumped,
    kCaughtAndBowled,
    kNotOutLBW,
    kOutAfterLBWDRS,
    kNotOutAfterLBWDRS,
    kOutAfterEdgeDRS,
    kNotOutAfterEdgeDRS
};

constexpr bool GetIsAtCrease(BattingStatus status)
{
    return status == BattingStatus::kOnStrikerEnd || status == BattingStatus::kOnNonStrikerEnd;
}
