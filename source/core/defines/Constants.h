#pragma once

#include <string_view>

// Numbers and texts that the whole game shares.
namespace Defines
{
// Squads and matches
inline constexpr int MAX_PLAYERS_SQUAD   = 11;
inline constexpr int MAX_FALL_OF_WICKETS = 10;
inline constexpr int kMaxDRSCountODI     = 2;

// Test matches
inline constexpr int testDays                = 5;
inline constexpr int testNumOfOversInADay    = 90;
inline constexpr int testSessionsInADay      = 3;
inline constexpr int followOnMinLeadRequired = 200;

// The ground, in metres from its middle
inline constexpr float kMaxBoundaryRadius         = 81.1f;
inline constexpr float kMaxBoundaryRadiusToField  = 80.5f;
inline constexpr float kMaxBoundaryHoardingRadius = 90;
inline constexpr float kMaxBallFirstBounceRadius  = 121;
inline constexpr float k30YardCircleDistance      = 40;

// The hardest shots, by force, that these fielders try for
inline constexpr float BolwerFieldingMaxForce                = 20;
inline constexpr float SillypointAndShortLegMaxFieldingForce = 16;
inline constexpr float SlipFielderMaxFieldingForce           = 35;

// Seconds of a fixed step at normal speed
inline constexpr float TimeStamp = 0.008f;

// Batting
inline constexpr float confidencePerRun  = 1.0f;
inline constexpr float confidencePerBall = 0.5f;

inline constexpr int kAnimChunkCount = 7;
inline constexpr int elvaneeID       = 542;  // the legend

// Cameras and presentation
inline constexpr float playerScale = 1.045f;

// Layers of routines, so that a new ball can stop what the last one left running
enum RoutineLayer { GAMEPLAY = 1, RBW, KEEPER_STUMPS, FPS_DISPLAY, REQUEST_BUFFER, AUCTION, FIELD, COMMENTARY };

// Energy of the challenges
inline constexpr int kEneryFeesForRestart = 1;
inline constexpr int kUnlimitedEnergyDays = 3;

// Rewards, leaderboards and contests
inline constexpr int              LegendaryFTUELoseRewardValue = 125;
inline constexpr std::string_view MPTrophyLeaderBoard          = "MPTrophyLeaderBoard";
inline constexpr std::string_view AutoPlayGemsPack             = "AutoPlayGemsPack";

// Keys of preferences
inline constexpr std::string_view kFTUEFirstModeUnlockPrefsKey = "FTUEFirstModeUnlock";
inline constexpr std::string_view kTutorialPrefsKey            = "Tutorial";
inline constexpr std::string_view kDifficultyPrefsKey          = "DifficultyIndex";
inline constexpr std::string_view kDifficultyPrefsTestKey      = "TestDifficultyIndex";
inline constexpr std::string_view kCurrentChallengeNoCacheKey  = "CurrentChallengeNo";
inline constexpr std::string_view kGameQualityUserPrefsKey     = "UserDeviceConfigs";

// Keys of timers
inline constexpr std::string_view NoAdsTimerKey                = "NoAdsCoolDownTimer";
inline constexpr std::string_view InterstitialAdsCoolDownTimer = "InterstitialAdsCoolDownTimer";
}
