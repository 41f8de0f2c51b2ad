#pragma once

#include <map>
#include <string>

// A step of ranked play. The lower ones are held by points (PP), the highest by the place on the leaderboard: what doesn't
// count is -1.
struct PlayerTierDatum
{
    int         tier = 0;
    std::string tierString;  // also names its picture
    int         minPP           = -1;
    int         maxPP           = -1;  // itself among them
    int         minRequiredRank = -1;  // the last place that holds it
    int         maxRequiredRank = -1;  // the best one

    // What a match is worth: so many points for each wicket or run of the margin, within these limits.
    int minPPGainCap           = 0;
    int maxPPGainCap           = 0;
    int minPPLossCap           = 0;
    int maxPPLossCap           = 0;
    int ppGainWicketMultiplier = 0;
    int ppLossWicketMultiplier = 0;
    int ppGainRunMultiplier    = 0;
    int ppLossRunMultiplier    = 0;
    int ppGainedOnTie          = 0;
    int ppGainOnDissconnect    = 0;  // of the opponent
    int ppLossOnDissconnect    = 0;  // of the player himself
};

struct PlayerTierData
{
    std::map<int, PlayerTierDatum> playerTierDictionary;  // by tier, the lowest first
};

// How the places of the leaderboard are called. The last row is for everybody below.
struct LeaderBoardTierDatum
{
    int         leaderBoardTier = 0;
    std::string leaderBoardCatagory;
    int         maxRanking = 0;  // the best place
    int         minRanking = 0;  // the last one
};

struct LeaderBoardTierData
{
    std::map<int, LeaderBoardTierDatum> leaderBoardTierLookup;  // by tier, the best first
};
