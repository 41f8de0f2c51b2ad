#pragma once

#include "data/tables/TierTables.h"

#include <string>

// The older system of ranked play: points (PP) for won and lost matches, and tiers on the leaderboard. GameDataReader has both
// tables.

struct PlayerTierStatus
{
    int exp  = 0;  // points
    int rank = 0;  // place on the leaderboard
};

enum class RankedResult {
    WON_BY_WICKETS,
    LOST_BY_WICKETS,
    WON_BY_RUNS,
    LOST_BY_RUNS,
    TIE,
    PLAYER_DISCONNECT,
    OPP_DISSCONNECT,
    NO_RESULT
};

namespace RankedTiers
{
int   GetTier(const PlayerTierData& table, PlayerTierStatus status);  // -1, with a message in the log, if there is none
int   GetNextTier(const PlayerTierData& table, int tier);             // the same one for the highest
float GetNormalizedProgress(const PlayerTierData& table, PlayerTierStatus status);  // from 0 to 1 within the tier
int   GetResultingExp(const PlayerTierData& table, PlayerTierStatus status, RankedResult result, int margin);

// The tier of a place on the leaderboard, or -1, and the place within that tier.
int GetLeaderBoardTier(const LeaderBoardTierData& table, int place);
int GetRankingWithinTier(const LeaderBoardTierData& table, int place, int tier, std::string& tierName);
}

struct LeaderBoardStats
{
    int exp           = 0;
    int matchesPlayed = 0;
    int runsScored    = 0;
    int wicketsTaken  = 0;
    int matchesWon    = 0;

    int GetScore() const;  // used to compare players; -1 before the first match
};
