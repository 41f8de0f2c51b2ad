#pragma once

#include "match/batting/BattingStatus.h"

#include <array>

// What the laws say of a way to get out.
struct DismissalRule
{
    BattingStatus how;
    BattingStatus inTheBook;    // what a review, or a part of the keeper in it, is saved as
    bool          isBowlers;    // the bowler is credited with the wicket
    bool          isOffWide;    // possible off a wide
    bool          isOffNoBall;  // possible off a no-ball or free hit
    bool          hasRuns;      // runs completed before it count
    const char*   words;
};

inline constexpr std::array DismissalRules{
    //             how                              in the book                      bowler's wide  no-ball runs   words
    DismissalRule{ BattingStatus::kBowled, BattingStatus::kBowled, true, false, false, false, "Bowled" },
    DismissalRule{ BattingStatus::kOutEdge, BattingStatus::kOutEdge, true, false, false, false, "Caught behind" },
    DismissalRule{ BattingStatus::kCatchOut, BattingStatus::kCatchOut, true, false, false, false, "Caught" },
    DismissalRule{ BattingStatus::kLBW, BattingStatus::kLBW, true, false, false, false, "Leg before" },
    DismissalRule{ BattingStatus::kRunOut, BattingStatus::kRunOut, false, true, true, true, "Run out" },
    DismissalRule{ BattingStatus::kRunOutByKeeper, BattingStatus::kRunOut, false, true, true, true, "Run out" },
    DismissalRule{ BattingStatus::kStumped, BattingStatus::kStumped, true, true, false, false, "Stumped" },
    DismissalRule{ BattingStatus::kCaughtAndBowled, BattingStatus::kCaughtAndBowled, true, false, false, false,
                   "Caught and bowled" },
    DismissalRule{ BattingStatus::kOutAfterLBWDRS, BattingStatus::kLBW, true, false, false, false, "Leg before" },
    DismissalRule{ BattingStatus::kOutAfterEdgeDRS, BattingStatus::kOutEdge, true, false, false, false, "Caught behind" },
};

// Null if the batsman is not out.
constexpr const DismissalRule* FindDismissal(BattingStatus how)
{
    for (const DismissalRule& rule : DismissalRules)
        if (rule.how == how)
            return &rule;
    return nullptr;
}

// Whether a batsman can get out in this way off this ball. A free hit is as safe as a no-ball.
constexpr bool GetIsOutPossible(BattingStatus how, bool isWide, bool isNoBallOrFreeHit)
{
    const DismissalRule* rule = FindDismissal(how);
    return rule && (!isWide || rule->isOffWide) && (!isNoBallOrFreeHit || rule->isOffNoBall);
}
