#pragma once

struct Appeal;
struct UmpireCall;

// What comes after the umpire's signals, whether they were watched or skipped.
struct AfterSignals
{
    enum class Next {
        NextBall,
        BattingReview,  // is offered to the side that lost the call
        BowlingReview,
        ThirdUmpire,
        Boundary,  // the batsman's or the bowler's cut scene, if there is one
        FallOfWicket,
        TimeOut
    };

    Next next            = Next::NextBall;
    bool isScored        = true;  // a review, a referral and a forced dead ball leave the book as it is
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
