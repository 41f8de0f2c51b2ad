#pragma once

#include "engine/Flags.h"

// What kind of match is played, and who takes part. Numbers are saved and sent, names are keys of files: never change either.
namespace Defines
{
enum class GameMode { QUICK_MATCH, NETS, TOURNAMENT, SUPER_OVER, QUIZ, CHALLENGE_MODE, LEGEND_MODE, EVENT_MODE, SEASON_MODE };

// Flags, which can be combined.
enum class MatchType {
    NORMAL                = 1,
    TEST_MATCH            = 2,
    MULTIPLAYER           = 4,
    RANKED_MULTIPLAYER    = 8,
    FRIENDLY              = 16,
    FRIENDLY_PREMIUM      = 32,
    WORLDCUP_EVENT        = 64,
    COOP                  = 128,
    _2PVS2P               = 256,
    RANKED_ULTIMATE_TEAM  = 512,
    RANKED_PREMIER_LEAGUE = 1024,
    RANKED_PRO_TEAM       = 2048
};

enum class TossResult {
    kNone                                = 0,
    kUserWonTheTossAndAwaitingChoice     = 1,
    kUserWonTheTossAndDecidedToBat       = 2,
    kUserWonTheTossAndDecidedToBowl      = 3,
    kOpponentWonTheTossAndDecidedToBat   = 4,
    kOpponentWonTheTossAndDecidedToBowl  = 5,
    kOpponentWonTheTossAndAwaitingChoice = 6
};

constexpr bool GetIsTossDecided(TossResult toss)  // the winner of the toss has chosen
{
    return toss >= TossResult::kUserWonTheTossAndDecidedToBat && toss <= TossResult::kOpponentWonTheTossAndDecidedToBowl;
}

constexpr bool GetHasUserWonToss(TossResult toss)
{
    return toss >= TossResult::kUserWonTheTossAndAwaitingChoice && toss <= TossResult::kUserWonTheTossAndDecidedToBowl;
}

constexpr bool GetDoesUserBatFirst(TossResult toss)
{
    return toss == TossResult::kUserWonTheTossAndDecidedToBat || toss == TossResult::kOpponentWonTheTossAndDecidedToBowl;
}

enum class ScoreEvent { kBallFaced, kScored1, kScored2, kScored3, kScored4, kScored5, kScored6 };

enum class TeamType { None = -1, International = 0, Legendary = 2, PremierLeague = 4, RANKED = 9, Max = 10 };

enum class PlayerType { NONE, BATSMAN, BOWLER, FIELDER, KEEPER };

// How risky the computer's shot is.
enum class AIShotPickCase { Defence = 1, Medium, Hard, Loft, Best };

// Eighths of the ground, by the angle in degrees.
enum class FieldingRegion {
    Angle_0_45,
    Angle_45_90,
    Angle_90_135,
    Angle_135_180,
    Angle_180_225,
    Angle_225_270,
    Angle_270_315,
    Angle_315_360
};

// A single player's goals in a challenge; flags.
enum class PlayerBasedObjectives { None = 1, Runs = 2, Balls = 4, Overs = 8, Fours = 16, Sixes = 32, Wickets = 64 };

// A team's goals in a challenge; flags.
enum class TeamBasedObjectives {
    None             = 1,
    Runs             = 2,
    Balls            = 4,
    Fours            = 8,
    Sixes            = 16,
    Wickets          = 32,
    PartnershipRuns  = 64,
    PartnershipBalls = 128,
    loseWicketsLimit = 256
};

enum class PlayerGoalType { Match_Goal, Milestone_Goal, Tournament_Goal, Game_Goal_Size };

enum class TournamentUnlockSequence {
    NONE,
    NETS,
    QUICK_MATCH,
    ASSOSCIATES,
    CRUSADE,
    U19_WORLDCUP,
    SUPER_OVER,
    AUSSIE_T20,
    MASTERS_CUP,
    CHAMPIONS_CUP,
    WORLD_CUP,
    QzPL,
    AUCTION,
    BANGLADESH_SUPER_LEAGUE,
    ASIA_CUP,
    PAKISTAN_PREMIER_LEAGUE,
    TRI_SERIES,
    ENGLISH_BASH,
    WEST_INDIES_LEAGUE,
    TOURNAMENT_SIZE,
    QUIZ,
    COD,
    ROAD_T20_WC,
    CHALLENGE,
    CHAMPIONS_LEAGUE,
    MULTIPLAYER,
    PREMIER_LEAGUE,
    ROAD_QzPL,
    PREMIER,
    TEST_MATCH,
    ENGLISH_T20,
    T20_SLAM_SA,
    PSL,
    TOUR
};
}

template <>
inline constexpr bool IsFlags<Defines::MatchType> = true;
template <>
inline constexpr bool IsFlags<Defines::PlayerBasedObjectives> = true;
template <>
inline constexpr bool IsFlags<Defines::TeamBasedObjectives> = true;
