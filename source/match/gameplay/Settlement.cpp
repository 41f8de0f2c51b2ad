/*
 * Compares the winner that a mode has judged with the user's team; a negative winner is a draw.
 * JudgeMatch leaves the rewards empty, for others to fill.
 */
#include "match/gameplay/Settlement.h"

#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"

MatchResult GetUserResult(const MatchInfo& match, const FinalResult& result)
{
    if (result.winner < 0)
        return MatchResult::Draw;
    return result.winner == match.userTeam ? MatchResult::Won : MatchResult::Lose;
}

Settlement JudgeMatch(const MatchInfo& match, const MatchMode& mode)
{
    const FinalResult result = mode.Judge(match);
    return { result, GetUserResult(match, result) };
}
