#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"
#include "match/gameplay/FinalResult.h"

#include <vector>

class MatchInfo;
class MatchMode;

// The result and rewards of a finished match. Screens only show it.
struct Settlement
{
    FinalResult                 result;
    MatchResult                 userResult = MatchResult::None;
    std::vector<ItemAttributes> rewards;
};

MatchResult GetUserResult(const MatchInfo& match, const FinalResult& result);

Settlement JudgeMatch(const MatchInfo& match, const MatchMode& mode);  // only the result, without rewards

// How much of the match the player has played, from 0 to 1: without simulated balls, and without those that weren't bowled
// because he lost early. Rewards go by the overs agreed, so a quick defeat in a long match would pay best.
float GetPlayedPart(const MatchInfo& match, MatchResult result);

// Half of it after one or two auto-plays, a quarter after more, but never 0.
int GetRewardAfterAutoplay(int value, int autoplays);
