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
