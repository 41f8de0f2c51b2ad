#pragma once

#include <string>
#include <string_view>

class MatchInfo;

enum class Verdict {
    Undecided,
    WonByWickets,
    WonByRuns,
    WonByInnings,  // and runs
    WonBySuperOver,
    Tied,
    Drawn
};

struct FinalResult
{
    Verdict verdict = Verdict::Undecided;
    int     winner  = -1;  // a team's id; none of a draw or tie
    int     margin  = 0;   // in wickets or runs
};

// Undecided until the innings is over that decides, and after a tie that a super over will break.
FinalResult GetFinalResult(const MatchInfo& match);

// "INDIA WON BY 7 WICKETS", "MATCH DRAWN"; empty while it is undecided.
std::string ToText(const FinalResult& result, std::string_view winnerName);
