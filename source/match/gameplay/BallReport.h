#pragma once

#include <string>

class MatchInfo;
struct BallOutcome;
struct BallScored;

// One ball for the log, before it is scored: "12/1, over 1.3, Marlowe to Fenwick: 4 runs, boundary, hit".
std::string DescribeBall(const MatchInfo& match, const BallOutcome& ball);

// Calls ScoreBall, and reports what it has changed.
BallScored ScoreAndReport(MatchInfo& match, const BallOutcome& ball);
