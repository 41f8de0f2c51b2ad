#pragma once

#include <map>
#include <string>

// A tier of ranked play. Lower tiers depend on points (PP), the highest on the place on the leaderboard. Values that don't
// matter are -1.
struct PlayerTierDatum
{
    int         tier = 0;
    std::string tierString;  // also names its picture
    int         minPP           = -1;
    int         maxPP           = -1;  // included
    int         minRequiredRank = -1;  // the last place of this tier
    int         maxRequiredRank = -1;  // the first place

    // Points for a match: for each wicket or run of the margin, within these limits.
    int minPPGainCap           = 0;
    int maxPPGainCap           = 0;
    int minPPLossCap           = 0;
    int maxPPLossCap           = 0;
    int ppGainWicketMultiplier = 0;
    int ppLossWicketMultiplier = 0;
    int ppGainRunMultiplier    = 0;
    int ppLossRunMultiplier    = 0;
    int ppGainedOnTie          = 0;
    int ppGainOnDissconnect    = 0;  // if the opponent disconnects
    int ppLossOnDissconnect    = 0;  // if the player disconnects
};

struct PlayerTierData
{
    std::map<int, PlayerTierDatum> playerTierDictionary;  // by tier, the lowest first
};

// The names for places on the leaderboard. The last row is for all remaining places.
struct LeaderBoardTierDatum
{
    int         leaderBoardTier = 0;
    std::string leaderBoardCatagory;
    int         maxRanking = 0;  // the first place
    int         minRanking = 0;  // the last place
};

struct LeaderBoardTierData
{
    std::map<int, LeaderBoardTierDatum> leaderBoardTierLookup;  // by tier, the best first
};
