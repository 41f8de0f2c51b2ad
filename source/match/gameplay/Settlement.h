#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"
#include "match/gameplay/FinalResult.h"

#include <vector>

class GameManager;
class MatchMode;

// What a finished match came to. Screens only show it.
struct Settlement
{
    FinalResult                 result;
    MatchResult                 userResult = MatchResult::None;
    std::vector<ItemAttributes> rewards;
};

Settlement JudgeMatch(const MatchInfo& match, const MatchMode& mode);  // the result alone

// Pays the rewards, counts the win, saves the profile and only then deletes the saved match. A match that is resumed because the
// game ended in between is not paid again.
Settlement SettleMatch(GameManager& game, const MatchInfo& match, MatchMode& mode);

// Half after one or two auto-plays, a quarter after more, and never nothing.
int GetRewardAfterAutoplay(int value, int autoplays);
