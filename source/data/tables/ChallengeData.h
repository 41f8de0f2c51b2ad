#pragma once

#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/MatchSettings.h"

#include <optional>
#include <string>
#include <vector>

// A match in progress that the player has to finish. A goal of 0 doesn't exist.
struct ChallengeData
{
    int         ChallengeNo = 0;  // from 1
    std::string Tag;
    std::string Description;
    std::string dateToDisplay;
    std::string stadiumToDisplay;

    // Goals of the user's side, in words and in numbers
    std::string teamObjective;
    std::string partnership_objective;
    std::string wickets_objective;
    int         teamTarget       = 0;
    int         inBalls          = 0;
    int         teamFours        = 0;
    int         teamSix          = 0;
    int         wickets          = 0;
    int         wicketsLoseLimit = -1;  // -1: all of them
    int         partnershipRuns  = 0;
    int         partnershipBalls = 0;

    // Goals for two batsmen of the user's side
    std::string player1_objective;
    int         player1_ID    = 0;
    int         player1_Runs  = 0;
    int         player1_Balls = 0;
    int         player1_Fours = 0;
    int         player1_Sixes = 0;
    std::string player2_objective;
    int         player2_ID    = 0;
    int         player2_Runs  = 0;
    int         player2_Balls = 0;
    int         player2_Fours = 0;
    int         player2_Sixes = 0;

    // Files of Data/ChallengeMatchesData with the state of the match
    std::string matchSettingsFileName;
    std::string battingStatsFileName;
    std::string bowlingStatsFileName;
    std::string inningsDataFileName;

    // Prices and rewards
    int EntryFees_Coins         = 0;
    int EntryFees_Energy        = 0;
    int stars_1_Points          = 0;
    int stars_2_Points          = 0;
    int stars_3_Points          = 0;
    int Star_1_Reward_Coins     = 0;
    int Star_2_Reward_Coins     = 0;
    int Star_3_Reward_Coins     = 0;
    int Star_1_Reward_XP        = 0;
    int Star_2_Reward_XP        = 0;
    int Star_3_Reward_XP        = 0;
    int MilestoneRewards        = 0;  // tickets; more than 0 puts a flag on the map
    int primaryRecommendation   = 0;
    int secondaryRecommendation = 0;
};

// Challenges that are unlocked together. Tier n is row n - 1. The challenges' numbers continue from tier to tier.
struct TierData
{
    int         tierNum = 0;
    std::string tierDesc;
    int         reward_coins     = 0;
    int         reward_tickets   = 0;
    int         challengeStartNo = 0;
    int         challengeEndNo   = 0;  // included
    int         starsRequired    = 0;
};

struct Match_Settings
{
    int                 overs       = 0;
    StadiumTags         stadium     = StadiumTags::KV_Stadium_Merrowind;
    StadiumMode         stadiumMode = StadiumMode::Morning;
    PitchType           pitchType   = PitchType::Hard;
    std::string         battingDifficulty;
    std::string         bowlingDifficulty;
    int                 UserTeam      = 0;
    int                 OpponenetTeam = 0;
    Defines::TossResult TossResult    = Defines::TossResult::kNone;
    bool                isUserBatting = false;
};

// A batsman's row. "U" as team begins the user's innings, any other text the opponent's. The name of the striker ends with one
// star, that of the non-striker with two.
struct Match_Batsman_Stats
{
    std::string Team;
    int         ID = 0;
    std::string Name;
    int         battingOrder = 0;
    int         runsScored   = 0;
    int         ballsFaced   = 0;
    int         fours        = 0;
    int         sixes        = 0;
    int         batStatus    = 0;  // the match's BattingStatus: 2 is yet to bat
    int         bowledBy     = 0;
    int         caughtBy     = 0;
    int         stumpedBy    = 0;
};

// A bowler's row. The name of the current bowler ends with a star.
struct Match_Bowler_Stats
{
    std::string Team;
    int         ID = 0;
    std::string Name;
    int         ballsBowled    = 0;
    int         runsGiven      = 0;
    int         wicketsTaken   = 0;
    int         maidenOvers    = 0;
    int         lastOverBowled = 0;
};

struct Match_Innings_Data
{
    int              TotalRuns      = 0;
    int              TeamWickets    = 0;
    int              TeamBallsFaced = 0;
    int              Extras         = 0;
    std::vector<int> FallOfWicket;  // the score at the fall of each wicket
    int              TotalFours            = 0;
    int              TotalSixes            = 0;
    int              iBattingTeamDRSReview = 0;
    int              iBowllngTeamDRSReview = 0;
    int              iFieldingMode         = 0;
    int              iFieldingType         = 0;
    int              iFieldingCategary     = 0;
};

// How many points each success is worth. The points decide the stars.
struct ChallengePointsCalcReference
{
    int runsMultiplier             = 0;
    int ballsRemainingMultiplier   = 0;
    int wicketsRemainingMultiplier = 0;
    int foursMultiplier            = 0;
    int sixesMultiplier            = 0;
    int FOWMultiplier              = 0;  // for each wicket lost
    int fiftyMultiplier            = 0;
    int hundredMultiplier          = 0;
};
