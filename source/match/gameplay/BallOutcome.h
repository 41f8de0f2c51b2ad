#pragma once

#include "match/batting/BattingStatus.h"
#include "match/umpiring/Appeal.h"

// What has happened on a ball so far. The ball, the batsmen, the fielders and the umpires all write into the same record, and
// the scorers read it when the ball is dead.
struct BallOutcome
{
    bool isNoBall   = false;
    bool isWideBall = false;
    bool isBouncer  = false;  // the umpire warns the bowler for it
    bool isDeadBall = false;  // it is bowled again, and only the run for a no-ball counts
    bool isHit      = false;  // by the bat
    bool isBye      = false;  // for runs that are not off the bat: a bye, not a leg bye
    bool isLegBye   = false;

    bool isCloseToStumps = false;  // the ball just missed them
    bool isCloseToBat    = false;  // the ball just missed it, and the fielders may appeal
    bool isForcedEdge    = false;  // the bowler had set the batsman up

    int  runs        = 0;  // completed runs, or those of the boundary. The run that a run-out ends doesn't count.
    bool isBoundary  = false;
    bool wereRunning = false;  // the batsmen, when the catch was taken
    bool hasCrossed  = false;  // in a run that was not completed

    BattingStatus outEvent  = BattingStatus::kNone;
    int           runOutId  = -1;  // of the batsman
    int           runOutBy  = 0;   // of the fielder who threw, or who broke the wicket by himself
    int           caughtBy  = 0;   // the fielder, the keeper or the bowler
    int           stumpedBy = 0;

    Appeal appeal;  // becomes outEvent when the umpire has decided

    bool operator==(const BallOutcome&) const = default;
    bool GetIsSix() const { return isBoundary && runs == 6; }
    bool GetIsBooked() const { return !isDeadBall || isNoBall; }
};
