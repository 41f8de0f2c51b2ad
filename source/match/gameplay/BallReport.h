#pragma once

#include <string>

class MatchInfo;
struct BallOutcome;
struct BallScored;

// A ball as the log has it, before it is scored: "12/1, over 1.3, Marlowe to Fenwick: 4 runs, boundary, hit".
std::string DescribeBall(const MatchInfo& match, const BallOutcome& ball);

// ScoreBall, and what it changed.
BallScored ScoreAndReport(MatchInfo& match, const BallOutcome& ball);
