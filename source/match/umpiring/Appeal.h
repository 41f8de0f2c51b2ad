#pragma once

#include "match/batting/BattingStatus.h"

struct BallOutcome;

// The fielding side asks for a wicket that an umpire has to judge: leg before, caught behind, stumped or run out. The batsman
// is only out when the final decision is given, which may be after a review or the third umpire's replay.
struct Appeal
{
    BattingStatus kind = BattingStatus::kNone;  // kLBW, kOutEdge, kStumped, kRunOut or kRunOutByKeeper; kNone: no appeal

    bool isGivenOut   = false;  // the call on the field; has no meaning if the appeal is referred
    bool isReallyOut  = false;  // what a replay shows
    bool isReferred   = false;  // to the third umpire
    bool isReviewable = false;  // by the side that lost the call: leg before, and a thin edge
    bool isReviewed   = false;  // a side has asked for its review
    bool isDecided    = false;  // BallOutcome::outEvent is final

    bool GetIsRaised() const { return kind != BattingStatus::kNone; }
    bool GetIsRunOut() const { return kind == BattingStatus::kRunOut || kind == BattingStatus::kRunOutByKeeper; }
    bool operator==(const Appeal&) const = default;
};

// False, and nothing is recorded, if the ball already has a wicket or an appeal, or if the laws don't allow this wicket off it.
bool RaiseAppeal(BallOutcome& ball, const Appeal& appeal, bool isFreeHit);

// Online the umpire on the field decides everything, so that nobody has to wait for a replay.
bool GetHasThirdUmpire();

// The final decision of a review or of the third umpire. It sets BallOutcome::outEvent, and leaves the call on the field as it
// was.
void GiveDecision(BallOutcome& ball, bool isOut);

// Called before the ball is scored. An open appeal ends with the call on the field, a referred one with what really happened.
void SettleAppeal(BallOutcome& ball);
