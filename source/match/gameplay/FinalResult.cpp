/*
 * Derives the result of a match from its innings and puts it into words. GetFinalResult leaves an
 * unfinished innings undecided, sends a Test to JudgeTest, and sends a finished chase to
 * JudgeChase, which JudgeTest also uses for the fourth innings. ToText builds the sentence from
 * that result and adds the winner's name just as the caller gives it.
 */
#include "match/gameplay/FinalResult.h"

#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"

#include <fmt/format.h>

namespace
{
int GetOther(const MatchInfo& match, int team)
{
    return team == match.userTeam ? match.opponentTeam : match.userTeam;
}

// The result of a finished chase. `level` is returned if the scores are equal.
FinalResult JudgeChase(const MatchInfo& match, Verdict level)
{
    const InningsData& chase = match.GetInnings();
    const int          par   = GetParScore(match);
    // Par is the score that levels the match. With a par of 150 and ten wickets to an innings, 151
    // for 3 wins by 7 wickets, and 140 loses by 10 runs.
    if (chase.TotalRuns > par)
        return { Verdict::WonByWickets, chase.teamId_Batting, GetWicketsOfInnings(match) - chase.TeamWickets };
    if (chase.TotalRuns < par)
        return { Verdict::WonByRuns, GetOther(match, chase.teamId_Batting), par - chase.TotalRuns };
    return { level };
}

FinalResult JudgeTest(const MatchInfo& match)
{
    const InningsData& innings = match.GetInnings();
    const int          other   = GetOther(match, innings.teamId_Batting);
    // Positive while the side now batting trails, negative once it leads.
    const int          behind  = match.getTeamRuns(other) - match.getTeamRuns(innings.teamId_Batting);
    const bool         isOut   = innings.TeamWickets >= Defines::MAX_FALL_OF_WICKETS || innings.isDeclared;

    // If the scores are level, the laws call it a tie only after the last wicket, and otherwise a draw.
    if (match.currentInningsIndex == 3 && (behind < 0 || isOut))
        return JudgeChase(match, Verdict::Tied);
    // Index 2 is the third innings. A side that ends it still 30 behind has lost by an innings and
    // 30 runs, as the other side need not bat again.
    if (match.currentInningsIndex == 2 && isOut && behind > 0)
        return { Verdict::WonByInnings, other, behind };
    // What is left is drawn if the overs have run out, such as a fourth innings that stopped short
    // with wickets in hand. Otherwise another innings is still to come.
    const bool isTimeUp = match.getTotalOversBowled() >= match.laws.GetOversInAMatch();
    return { isTimeUp ? Verdict::Drawn : Verdict::Undecided };
}
}

FinalResult GetFinalResult(const MatchInfo& match)
{
    if (!isInningsCompleted(match))
        return {};
    if (match.laws.isTest)
        return JudgeTest(match);
    if (!GetIsChase(match))
        return {};

    // The flag is off during the super over itself, so a super over that ends level is reported as
    // Tied.
    const bool  isTieBroken = match.laws.isTieBroken && !match.isSuperOverInProgress;
    FinalResult result      = JudgeChase(match, isTieBroken ? Verdict::Undecided : Verdict::Tied);
    // A level super over has no winner (-1) and keeps its verdict. For a decided one the margin is
    // dropped, since ToText doesn't print it.
    if (match.isSuperOverInProgress && result.winner >= 0)
        result = { Verdict::WonBySuperOver, result.winner };
    return result;
}

std::string ToText(const FinalResult& result, std::string_view winnerName)
{
    const std::string winner = std::string(winnerName) + " WON BY ";
    const auto        count  = [margin = result.margin](std::string_view unit) {
        return fmt::format("{} {}{}", margin, unit, margin == 1 ? "" : "S");
    };
    switch (result.verdict)
    {
    case Verdict::WonByWickets: return winner + count("WICKET");
    case Verdict::WonByRuns: return winner + count("RUN");
    case Verdict::WonByInnings: return winner + "AN INNINGS AND " + count("RUN");
    case Verdict::WonBySuperOver: return std::string(winnerName) + " WON THE SUPER OVER";
    case Verdict::Tied: return "MATCH TIED";
    case Verdict::Drawn: return "MATCH DRAWN";
    case Verdict::Undecided: break;
    }
    return {};
}
