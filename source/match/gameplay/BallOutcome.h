#pragma once

#include "match/batting/BattingStatus.h"
#include "match/umpiring/Appeal.h"

// What has happened on a ball so far. There is one for all: the ball, the batsmen, the fielders and the umpires write into
// it what they decide, and the scorers read it when the ball is dead.
struct BallOutcome
{
    bool isNoBall   = false;
    bool isWideBall = false;
    bool isBouncer  = false;  // one that the umpire warns of
    bool isDeadBall = false;  // doesn't count at all
    bool isHit      = false;  // by the bat
    bool isBye      = false;  // of runs that are not off the bat: not off the pads either
    bool isLegBye   = false;

    bool isCloseToStumps = false;  // it only just missed them
    bool isForcedEdge    = false;  // the bowler had set the batsman up

    int  runs        = 0;  // completed ones, or those of the boundary. The one that a run-out ends doesn't count.
    bool isBoundary  = false;
    bool wereRunning = false;  // when the catch was taken
    bool hasCrossed  = false;  // the batsmen, in a run that was not completed

    BattingStatus outEvent  = BattingStatus::kNone;
    int           runOutId  = -1;  // of the batsman
    int           runOutBy  = 0;   // of the fielder who threw, or who broke the wicket by himself
    int           caughtBy  = 0;   // the same of the fielder, the keeper or the bowler
    int           stumpedBy = 0;

    Appeal appeal;  // becomes outEvent when it is decided

    bool operator==(const BallOutcome&) const = default;
    bool GetIsSix() const { return isBoundary && runs == 6; }
};
