#pragma once

#include <string>
#include <string_view>

class MatchInfo;

enum class Verdict {
    Undecided,
    WonByWickets,
    WonByRuns,
    WonByInnings,  // by an innings and some runs
    WonBySuperOver,
    Tied,
    Drawn
};

struct FinalResult
{
    Verdict verdict = Verdict::Undecided;
    int     winner  = -1;  // a team's id; -1 for a draw or tie
    int     margin  = 0;   // in wickets or runs
};

// Undecided until the last innings is over, and after a tie that a super over will break.
FinalResult GetFinalResult(const MatchInfo& match);

// "INDIA WON BY 7 WICKETS", "MATCH DRAWN"; empty while it is undecided.
std::string ToText(const FinalResult& result, std::string_view winnerName);
