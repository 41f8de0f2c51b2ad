/*
 * Holds the constants that are shared across the game: rules of a match, distances on the ground,
 * limits, waiting times, keys and colours. They are inline constexpr, so any number of files can
 * include them without duplicate definitions, and they need no initialisation at run time. Units
 * differ between groups, so check them before comparing two values. RoutineLayer is the one type;
 * its values run from 1 to 8, and as a plain enum it puts its names straight into Defines.
 */
#pragma once

#include <string_view>

// Numbers and texts that the whole game shares.
namespace Defines
{
// Squads and matches
inline constexpr int MAX_PLAYERS_SQUAD             = 11;
// One less than the squad: batsmen bat in pairs, so an innings of 11 players ends at the tenth
// wicket.
inline constexpr int MAX_FALL_OF_WICKETS           = 10;
inline constexpr int kMaxDRSCountODI               = 2;
inline constexpr int MAX_RESTART_COUNT_MULTIPLAYER = 2;
inline constexpr int multiplayer_RunRate           = 0;

// Test matches
inline constexpr int testDays                = 5;
// Equals testSessionsInADay times testOversInASession, 3 * 30. The three are separate numbers, so
// change them together. Over five days they make 450 overs.
inline constexpr int testNumOfOversInADay    = 90;
inline constexpr int testSessionsInADay      = 3;
inline constexpr int testOversInASession     = 30;
// Fewer than the 90 overs of a day, so a side that bowls all day reaches a new ball before its
// end.
inline constexpr int oversForEveryNewBall    = 80;
// In runs.
inline constexpr int followOnMinLeadRequired = 200;

// The ground, in metres from its middle
inline constexpr float kMaxBoundaryRadius         = 81.1f;
// 0.6 m inside the boundary above, which leaves a fielder a little room before the rope.
inline constexpr float kMaxBoundaryRadiusToField  = 80.5f;
// 8.9 m beyond the boundary, so the order from the middle is fielder, boundary, hoardings.
inline constexpr float kMaxBoundaryHoardingRadius = 90;
// Well outside the boundary, as a ball that is hit for six first bounces beyond it.
inline constexpr float kMaxBallFirstBounceRadius  = 121;
inline constexpr float k30YardCircleDistance      = 40;
inline constexpr float kCloseInFielderDistance    = 16;

// The greatest shot force at which these fielders still try to stop the ball
inline constexpr float BolwerFieldingMaxForce                = 20;
// The limits differ by fielder. A shot of force 18 is too hard for these two, but the bowler, with
// 20, and a slip, with 35, still try.
inline constexpr float SillypointAndShortLegMaxFieldingForce = 16;
inline constexpr float SlipFielderMaxFieldingForce           = 35;

// Batting
inline constexpr float confidencePerRun     = 1.0f;
// Half of what a run is worth, so two balls count as much as one run.
inline constexpr float confidencePerBall    = 0.5f;
inline constexpr int   startShotIndex       = 0;
inline constexpr int   kTotalBattingPresets = 5;
// Part of kTotalBattingPresets and never more than it: 2 of 5 leave three premium ones.
inline constexpr int   kNonPremiumPresets   = 2;
inline constexpr int   kShotsDir            = 11;
inline constexpr int   kActions             = 3;
inline constexpr int   kFootTypes           = 2;

// {0} is the number of the file.
inline constexpr std::string_view ANIM_CLIP_PATH           = "BatsmanAnimData/BatsmanAnimDataNew{0}";
// The number takes the place of {0}, so that 3 gives "BatsmanAnimData/BatsmanAnimDataNew3". This
// count must agree with the files that exist.
inline constexpr int              kAnimChunkCount          = 7;
// Zero leaves a loop over such files with nothing to load.
inline constexpr int              kAnimChunkCountForElvane = 0;
inline constexpr int              elvaneeID                = 542;

// Cameras and presentation
inline constexpr float kHelmetCamEaseInDifficulty = 1.2f;
inline constexpr float arrowPointerOffsetY        = 2.4f;
// A factor, not a length: a model of 1.80 m becomes about 1.88 m.
inline constexpr float playerScale                = 1.045f;

// Layers of routines, so that a new ball can stop the routines of the last one
enum RoutineLayer { GAMEPLAY = 1, RBW, KEEPER_STUMPS, FPS_DISPLAY, REQUEST_BUFFER, AUCTION, FIELD, COMMENTARY };

// Energy of the challenges
inline constexpr int kMaxChallengeEnergy       = 5;
// In minutes, while the waiting times further down are in seconds.
inline constexpr int kEnergyRechargeTimer_Mins = 60;
// With at most 5 units in store, a full store pays for five restarts.
inline constexpr int kEneryFeesForRestart      = 1;
inline constexpr int kUnlimitedEnergyDays      = 3;

// Order of canvases in the guided tour
inline constexpr int ftueDefaultSortingOrder                  = 101;
// One above the tour's own canvas, so that the hand is drawn over it. The popup's pair below keeps
// the same step and lies above both; a change to one number must keep this order.
inline constexpr int ftueHandPointerSortingOrder              = 102;
inline constexpr int ftueReusablePopupDefaultSortingOrder     = 601;
inline constexpr int ftueReusablePopupHandPointerSortingOrder = 602;

// Waiting times, in seconds
inline constexpr float ERR_MESSAGE_LIFETIME  = 2;
inline constexpr float RequestBufferIdleTime = 10;
inline constexpr float SERVER_RESPONSE_WAIT  = 6;

// Rewards, leaderboards and contests
inline constexpr int              LegendaryFTUELoseRewardValue            = 125;
inline constexpr int              Max_Multiplayer_Leaderboard_entry_count = 100;
// Half of the entries, so a full leaderboard of 100 takes two fetches.
inline constexpr int              Max_Multiplayer_Leaderboard_Fetch_count = 50;
inline constexpr std::string_view MPTrophyLeaderBoard                     = "MPTrophyLeaderBoard";
inline constexpr int              currentContestID                        = 1;
inline constexpr std::string_view weeklyPrize                             = "HERO PACK";
inline constexpr std::string_view grandPrize                              = "LEGEND PACK";
inline constexpr std::string_view AutoPlayGemsPack                        = "AutoPlayGemsPack";

// Keys of preferences
inline constexpr std::string_view kFTUEFirstLevelUpPrefsKey      = "FTUEFirstLevelUp";
// Values are saved under the text, not under the constant's name. The constant can be renamed
// freely, but a new text no longer finds what players have already saved.
inline constexpr std::string_view kFTUEFirstMatchLoseKey         = "FTUEFirstMatchLose";
inline constexpr std::string_view kFTUEFirstModeUnlockPrefsKey   = "FTUEFirstModeUnlock";
inline constexpr std::string_view kTutorialPrefsKey              = "Tutorial";
inline constexpr std::string_view kDifficultyPrefsKey            = "DifficultyIndex";
// Apart from the key above, so that a difficulty set for tests doesn't replace the player's.
inline constexpr std::string_view kDifficultyPrefsTestKey        = "TestDifficultyIndex";
inline constexpr std::string_view kNewFeaturePopupShowCount      = "NewFeaturesShow";
inline constexpr std::string_view kIsNewUserPrefsKey             = "IsNewUser";  // from the lessons to the first challenges
inline constexpr std::string_view kCurrentChallengeNoCacheKey    = "CurrentChallengeNo";
// The text isn't the constant's name here, so search for both when you trace the saved value.
inline constexpr std::string_view kCurrentChallengeTierCacheKey  = "CurrentTierNo";
inline constexpr std::string_view kGameQualityAutoPrefsKey       = "AutoConfigs";
// The automatic settings and the user's have a key each, so one can change without overwriting the
// other.
inline constexpr std::string_view kGameQualityUserPrefsKey       = "UserDeviceConfigs";
inline constexpr std::string_view kGameQualityShaderTierPrefsKey = "DeviceShaderTiers";
inline constexpr std::string_view kGameQualityMemoryTierPrefsKey = "DeviceMemoryTiers";
// Keys are matched letter by letter, so the capital L in the middle belongs to it.
inline constexpr std::string_view LinkAccountProcessInProgress   = "UploadOrDownLoadDataProcessStarted";

// Keys of timers
inline constexpr std::string_view NoAdsTimerKey                = "NoAdsCoolDownTimer";
// As with preferences, the spelling of the text is what identifies a timer, whatever the constant
// is called.
inline constexpr std::string_view FreeSinCoolDownTimerKey      = "FreeSinCoolDownTimer";
inline constexpr std::string_view InterstitialAdsCoolDownTimer = "InterstitialAdsCoolDownTimer";

inline constexpr int NoAdsReminder = 3;  // the notification at the end of the days without adverts

// Colours, as red, green, blue and perhaps alpha
inline constexpr std::string_view SelectTextColor              = "#FFFFFF";
// Equal to the colour for selected text, so at present colour alone doesn't tell the two apart.
inline constexpr std::string_view NormalTextColor              = "#FFFFFF";
// Jersey colours have no leading # and end in alpha, unlike the two above, so code that reads
// colours must take both forms. CA, C9, C9, FF are red 202, green 201, blue 201 and full opacity.
inline constexpr std::string_view whiteTestJerseyColor         = "CAC9C9FF";
inline constexpr std::string_view offWhiteTestJerseyColor      = "CCCBC8FF";
// The night colours equal the day ones for now; having their own constants lets them change alone.
inline constexpr std::string_view whiteTestJerseyColorNight    = "CAC9C9FF";
inline constexpr std::string_view offWhiteTestJerseyColorNight = "CCCBC8FF";

inline constexpr std::string_view OFFLINE_MODE_POPUP_DESCRIPTION =
    "THIS FEATURE REQUIRES INTERNET AND AUTHENTICATION. PLEASE CONNECT TO THE INTERNET TO ACCESS THIS MODE.";
}
