#pragma once

#include <cstdint>
#include <string_view>

// The messages between the devices of an online match. Codes, keys and numbers are sent: never change one.
namespace MLEventCodes
{
enum Code : std::uint8_t {
    kEventMasterPlayer          = 0,
    kChatMessage                = 1,
    kClientReadyState           = 2,
    kClientExitState            = 3,
    kTeamSelection              = 4,
    kMatchSettings              = 5,
    kSquadSelection             = 6,
    kTossSelection              = 7,
    kPlayerSelection            = 8,
    kBatsmanSelection           = 9,
    kBowlerSelection            = 10,
    kCutSceneSkip               = 11,
    kRandomisers                = 12,
    kBowlerReady                = 13,
    kBowlingEvents              = 14,
    kBatsmanReady               = 15,
    kReplay                     = 16,
    kBatsmanMovement            = 17,
    kBatsmanRBW                 = 18,
    kBowlingSideChange          = 19,
    kDRSReviewEvent             = 20,
    kFieldingData               = 21,
    kFieldChange                = 22,
    kBodyHitParams              = 23,
    kPadHitParams               = 24,
    kStumpHitParams             = 25,
    kExactPointSnicko           = 26,
    kUIMatchDetails             = 27,
    kClientStateSync            = 28,
    kBallCollectionParams       = 29,
    kKeeperBallCollectionParams = 30,
    kKeeperEdgeParams           = 31,
    kForceDeadBall              = 32,
    kClientInGameStateSync      = 33,
    kTimerDataSync              = 34,
    kPauseIngame                = 35,
    kRankedSharedDataSync       = 36,
    kUpdatedMLDataRecieved      = 38,
    kForfeitGame                = 39,
    kPictureSync                = 40,
    kDuplicateLogin             = 41,
    kFriendRequest              = 42,
    kFriendRemoveFinished       = 43,
    kAutoAddedFriend            = 44,
    KSpecMatchData              = 45,
    kSelectedGameBuffData       = 46,
    kSelectedGameBuff           = 47,
    kBallClock                  = 48,  // how far the ball is on the sender's device, in seconds since the run-up
    kMatchmakingEvent           = 194,
    kGameInviteEvent            = 195,
    kRequestBuffer              = 196,
    kForceDeadBallOnRestart     = 197,
    kPing                       = 198,
};

// Events with a number: they arrive in order and exactly once, and are repeated for players who have missed them.
constexpr bool GetIsOrdered(std::uint8_t code)
{
    return code >= kClientReadyState && code <= kRankedSharedDataSync;
}

// Keys of every event's table
inline constexpr const char* RAISE_EVENT_MESSAGE_ID   = "R0";
inline constexpr const char* RAISE_EVENT_PING         = "R1";   // milliseconds
inline constexpr const char* RAISE_EVENT_INGAME_STATE = "R10";  // an MLInGameStates
inline constexpr const char* RAISE_EVENT_GAME_STATE   = "R11";  // an MLState
inline constexpr const char* RAISE_EVENT_OLDEST_ID    = "R17";  // the oldest that the sender can repeat, unless that is 1

// An event's own parameters, in their order
inline constexpr const char* Params[] = { "RA", "RB", "RC", "RD", "RE", "RF", "RG", "RH", "RI", "RJ",
                                          "RK", "RL", "RM", "RN", "RO", "RP", "RQ", "RS", "RT", "RU" };

// Room properties; searches use the first five
inline constexpr const char* ROOM_PROP_OVERS            = "C0";  // as text
inline constexpr const char* ROOM_PROP_ROOM_AVAILABLE   = "C1";  // "true" while players can still find the room
inline constexpr const char* ROOM_PROP_ROOM_ID          = "C2";  // the room's name, once it is full
inline constexpr const char* ROOM_PROP_CREATER_RANK     = "C3";
inline constexpr const char* ROOM_PROP_MATCH_TYPE       = "C4";  // one Defines::MatchType
inline constexpr const char* ROOM_PROP_MATCH_ENDED      = "ME";
inline constexpr const char* ROOM_PROP_NAMES            = "Names";  // "Asha v Beno", for the list of matches
inline constexpr const char* ROOM_PROP_MASTER_PLAYER_ID = "masid";
inline constexpr const char* ROOM_PROP_PLAYERS          = "FinalizeMatchMaking";  // the players in the order of their seats

// Player properties. What the players choose before the match isn't among them, but comes in events: if a game restarts during
// the set-up, that begins anew, and whoever comes later asks the others for the whole match.
inline constexpr const char* PLAYER_PROPS_LOCAL_GAME_STATE = "PA";   // an MLState
inline constexpr const char* PLAYER_PROPS_SEAT             = "PUT";  // a UserTeamType
inline constexpr const char* PLAYER_PROPS_RESTARTING       = "PV";   // the game was restarted, and hasn't the match yet

std::string_view IntToName(std::uint8_t code);  // for logs; "NA" for a code without a name
}

// What a player is doing during an online match. The other devices compare it with their own state.
enum class MLState {
    kNone                        = 0,
    kConnectingToMasterServer    = 1,
    kFetchingExistingGameDetails = 2,
    KRestartingGame              = 3,
    kMatchMaking                 = 4,
    kMasterIDReceived            = 5,  // from here on the others are told
    kRankedTeamExchange          = 6,
    kGroupPlayers2pvs2p          = 7,
    kGroupPlayers2pvs2pExitState = 8,
    kSelectTeam                  = 9,
    kMatchSettings               = 10,
    kSquadSelection              = 11,
    kMatchDetails                = 12,
    kTossSelection               = 13,
    kTossSelectionExitState      = 14,
    kPlayerSelection             = 15,
    kShowingCutScene             = 16,
    kResetGamePlayCycle          = 17,
    kForceDeadBall               = 18,
    kGamePlay                    = 19,
    kReplay                      = 20,
    kGameEnd                     = 21,
};

// The state of the current ball.
enum class MLInGameStates {
    kNone                = 0,
    kBowlingStarted      = 1,
    kBallReleased        = 2,
    kBatsmanAnimPlayed   = 3,
    kBatsmanShot         = 4,
    kKeeperEdgeParams    = 5,
    kBallAtFielderEnd    = 6,
    kBallAtKeeperEnd     = 7,
    kBallThrown          = 8,
    kOnStumpingTriggered = 10,
    kResetGamePlay       = 19,
};
