#pragma once

#include "match/batting/BattingStatus.h"

struct BallOutcome;

// The fielding side asks for a wicket that an umpire has to judge: leg before, caught behind, stumped or run out. Nobody is out
// until the decision is given, which may be after a review or the third umpire's replay.
struct Appeal
{
    BattingStatus kind = BattingStatus::kNone;  // kLBW, kOutEdge, kStumped, kRunOut or kRunOutByKeeper; kNone: no appeal

    bool isGivenOut   = false;  // the call on the field; means nothing if the appeal is referred
    bool isReallyOut  = false;  // what a replay shows
    bool isReferred   = false;  // to the third umpire
    bool isReviewable = false;  // by the side that loses the call: leg before, and a thin edge
    bool isDecided    = false;  // BallOutcome::outEvent is final

    bool GetIsRaised() const { return kind != BattingStatus::kNone; }
    bool GetIsRunOut() const { return kind == BattingStatus::kRunOut || kind == BattingStatus::kRunOutByKeeper; }
    bool operator==(const Appeal&) const = default;
};

// False, and nothing is recorded, if the ball has a wicket or an appeal already, or if the laws allow no such wicket off it.
bool RaiseAppeal(BallOutcome& ball, const Appeal& appeal, bool isFreeHit);

// Online nobody waits for a replay: the umpire on the field decides everything.
bool GetHasThirdUmpire();

// The final word of a review or of the third umpire. It writes BallOutcome::outEvent, and leaves the call on the field as it was.
void GiveDecision(BallOutcome& ball, bool isOut);

// Before the ball is scored. An open appeal ends with the call on the field; a referred one with what really happened.
void SettleAppeal(BallOutcome& ball);
