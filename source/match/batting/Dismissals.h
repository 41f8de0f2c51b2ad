#pragma once

#include "match/batting/BattingStatus.h"

#include <array>

// What the laws say of a way to get out.
struct DismissalRule
{
    BattingStatus how;
    BattingStatus inTheBook;    // what a review or the keeper's part in it comes to
    bool          isBowlers;    // the wicket is his
    bool          isOffWide;    // it counts off a wide, too
    bool          isOffNoBall;  // the same of a no-ball or free hit
    bool          hasRuns;      // what was run before it counts
};

inline constexpr std::array DismissalRules{
    //             how                              in the book                      bowler's wide  no-ball runs
    DismissalRule{ BattingStatus::kBowled, BattingStatus::kBowled, true, false, false, false },
    DismissalRule{ BattingStatus::kOutEdge, BattingStatus::kOutEdge, true, false, false, false },
    DismissalRule{ BattingStatus::kCatchOut, BattingStatus::kCatchOut, true, false, false, false },
    DismissalRule{ BattingStatus::kLBW, BattingStatus::kLBW, true, false, false, false },
    DismissalRule{ BattingStatus::kRunOut, BattingStatus::kRunOut, false, true, true, true },
    DismissalRule{ BattingStatus::kRunOutByKeeper, BattingStatus::kRunOut, false, true, true, true },
    DismissalRule{ BattingStatus::kStumped, BattingStatus::kStumped, true, true, false, false },
    DismissalRule{ BattingStatus::kCaughtAndBowled, BattingStatus::kCaughtAndBowled, true, false, false, false },
    DismissalRule{ BattingStatus::kOutAfterLBWDRS, BattingStatus::kLBW, true, false, false, false },
    DismissalRule{ BattingStatus::kOutAfterEdgeDRS, BattingStatus::kOutEdge, true, false, false, false },
};

// None for whatever leaves a batsman in.
constexpr const DismissalRule* FindDismissal(BattingStatus how)
{
    for (const DismissalRule& rule : DismissalRules)
        if (rule.how == how)
            return &rule;
    return nullptr;
}

// Whether a batsman can get out so off this ball. A free hit is as safe as a no-ball.
constexpr bool GetIsOutPossible(BattingStatus how, bool isWide, bool isNoBallOrFreeHit)
{
    const DismissalRule* rule = FindDismissal(how);
    return rule && (!isWide || rule->isOffWide) && (!isNoBallOrFreeHit || rule->isOffNoBall);
}
