#pragma once

class MatchInfo;
struct BallOutcome;

// Adds a ball to the match: to the figures of the batsmen and the bowler, the total, extras and wickets. It also changes the
// batsmen's ends, and ends the over. A dead ball only counts if it was a no-ball.
void ScoreBall(MatchInfo& match, const BallOutcome& ball);

void ChangeStrike(MatchInfo& match);

// The next batsman comes in, named by his place in the eleven. Batsmen who are skipped move back in the order.
void BringInBatsman(MatchInfo& match, int place);
int  GetNextBatsman(const MatchInfo& match);  // the next one in the order; -1 after the last

// Sets the bowler of the next over.
void BringOnBowler(MatchInfo& match, int place);
