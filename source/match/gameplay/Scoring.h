#pragma once

#include "match/batting/BattingStatus.h"

class MatchInfo;
struct BallOutcome;

// Adds a ball to the match: to the figures of the batsmen and the bowler, the total, extras and wickets. It also changes the
// batsmen's ends, and ends the over. A dead ball doesn't count at all.
void ScoreBall(MatchInfo& match, const BallOutcome& ball);

// Whether the match was won before a batsman got out in this way: by the penalty for a wide or a no-ball, or by the runs that
// were completed before a run-out. Nothing counts after the winning run.
bool GetIsWonBefore(const MatchInfo& match, const BallOutcome& ball, BattingStatus how);

void ChangeStrike(MatchInfo& match);

// The next batsman comes in, named by his place in the eleven. Batsmen who are skipped move back in the order.
void BringInBatsman(MatchInfo& match, int place);
int  GetNextBatsman(const MatchInfo& match);  // the next one in the order; -1 after the last

// Sets the bowler of the next over.
void BringOnBowler(MatchInfo& match, int place);
