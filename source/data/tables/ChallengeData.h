#pragma once

#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/MatchSettings.h"

#include <optional>
#include <string>
#include <vector>

// A match that has begun and has to be brought to its end. A goal of 0 is none.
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
    int         wicketsLoseLimit = -1;  // -1: as many as it has
    int         partnershipRuns  = 0;
    int         partnershipBalls = 0;

    // Goals of two of its batsmen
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

    // Files of Data/ChallengeMatchesData: how the match stands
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

// Challenges that open together. Tier n is row n - 1, and their numbers go on without gaps.
struct TierData
{
    int         tierNum = 0;
    std::string tierDesc;
    int         reward_coins     = 0;
    int         reward_tickets   = 0;
    int         challengeStartNo = 0;
    int         challengeEndNo   = 0;  // itself among them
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

// A batsman's line. "U" as team begins the user's innings, any other text the opponent's. One star behind the name stands at
// the striker's end, two stars at the other.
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
    int         batStatus    = 0;  // as the match has it: 2 is yet to bat
    int         bowledBy     = 0;
    int         caughtBy     = 0;
    int         stumpedBy    = 0;
};

// A bowler's line. A star behind the name has the over.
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
    std::vector<int> FallOfWicket;  // the total at each
    int              TotalFours            = 0;
    int              TotalSixes            = 0;
    int              iBattingTeamDRSReview = 0;
    int              iBowllngTeamDRSReview = 0;
    int              iFieldingMode         = 0;
    int              iFieldingType         = 0;
    int              iFieldingCategary     = 0;
};

// What counts towards the stars.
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
