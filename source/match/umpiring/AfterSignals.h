#pragma once

struct Appeal;
struct UmpireCall;

// What comes after the umpire's signals, whether the player has watched or skipped them.
struct AfterSignals
{
    enum class Next {
        NextBall,
        BattingReview,  // is offered to the side that lost the call
        BowlingReview,
        ThirdUmpire,
        Boundary,  // a cut scene of the batsman or the bowler, if there is one
        FallOfWicket,
        TimeOut
    };

    Next next            = Next::NextBall;
    bool isScored        = true;  // not after a review, a referral or a forced dead ball
    bool isReplayDue     = false;
    bool showsTransition = false;

    bool operator==(const AfterSignals&) const = default;
};

struct AfterSignalsSituation
{
    bool canBattingSideReview = false;  // the mode has reviews, and the side has one left
    bool canBowlingSideReview = false;
    bool hasCutScenes         = true;
    bool isSkipped            = false;
};

AfterSignals GetAfterSignals(const UmpireCall& call, const Appeal& appeal, const AfterSignalsSituation& situation);
