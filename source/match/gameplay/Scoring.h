#pragma once

class MatchInfo;
struct BallOutcome;

// The scorers: what a ball does to the match. They see to the batsmen and the bowler, the total and the extras, the wicket,
// the ends at which the batsmen stand, and the end of the over. A dead ball counts for nothing, unless it was a no-ball.
void ScoreBall(MatchInfo& match, const BallOutcome& ball);

void ChangeStrike(MatchInfo& match);

// The next batsman comes in, by his place in the eleven; those before whom he was chosen move back in the order.
void BringInBatsman(MatchInfo& match, int place);
int  GetNextBatsman(const MatchInfo& match);  // by the order; -1 after the last

// The bowler of the over that begins.
void BringOnBowler(MatchInfo& match, int place);
