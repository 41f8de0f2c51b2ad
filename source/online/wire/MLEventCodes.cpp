/*
 * Turns the code of an event into a readable name. IntToName takes codes 0 to 46 from a table by
 * position, and a few far higher ones from a switch that is looked at first. The table repeats the
 * order of the header's enumeration by hand and nothing here compares the two, so a change to one
 * needs the same change in the other.
 */
#include "online/wire/MLEventCodes.h"

#include <iterator>

namespace MLEventCodes
{
std::string_view IntToName(std::uint8_t code)
{
    // The position of a name is its code, so none can be left out or moved. The header has no code
    // 37, yet its slot is filled here: without "NonBufferdEvents" the later names would move down
    // by one, and 38 would give "kForfeitGame". The names are literals, so the returned views stay
    // valid for the whole run.
    static constexpr std::string_view Names[] = { "kEventMasterPlayer",
                                                  "kChatMessage",
                                                  "kClientReadyState",
                                                  "kClientExitState",
                                                  "kTeamSelection",
                                                  "kMatchSettings",
                                                  "kSquadSelection",
                                                  "kTossSelection",
                                                  "kPlayerSelection",
                                                  "kBatsmanSelection",
                                                  "kBowlerSelection",
                                                  "kCutSceneSkip",
                                                  "kRandomisers",
                                                  "kBowlerReady",
                                                  "kBowlingEvents",
                                                  "kBatsmanReady",
                                                  "kReplay",
                                                  "kBatsmanMovement",
                                                  "kBatsmanRBW",
                                                  "kBowlingSideChange",
                                                  "kDRSReviewEvent",
                                                  "kFieldingData",
                                                  "kFieldChange",
                                                  "kBodyHitParams",
                                                  "kPadHitParams",
                                                  "kStumpHitParams",
                                                  "kExactPointSnicko",
                                                  "kUIMatchDetails",
                                                  "kClientStateSync",
                                                  "kBallCollectionParams",
                                                  "kKeeperBallCollectionParams",
                                                  "kKeeperEdgeParams",
                                                  "kForceDeadBall",
                                                  "kClientInGameStateSync",
                                                  "kTimerDataSync",
                                                  "kPauseIngame",
                                                  "kRankedSharedDataSync",
                                                  "NonBufferdEvents",
                                                  "kUpdatedMLDataRecieved",
                                                  "kForfeitGame",
                                                  "kPictureSync",
                                                  "kDuplicateLogin",
                                                  "kFriendRequest",
                                                  "kFriendRemoveFinished",
                                                  "kAutoAddedFriend",
                                                  "KSpecMatchData",
                                                  "kSelectedGameBuffData" };
    // These codes lie far above the table. To reach 194 by position, it would need 147 filler
    // entries, for 47 to 193.
    switch (code)
    {
    case kMatchmakingEvent: return "kMatchmakingEvent";
    case kGameInviteEvent: return "kGameInviteEvent";
    case kRequestBuffer: return "kRequestBuffer";
    case kPing: return "kPing";
    // The code is unsigned, so one comparison is enough to stay within the table. It holds 47
    // names: 46 still gives "kSelectedGameBuffData", while 47 is past the end and gives "NA".
    default: return code < std::size(Names) ? Names[code] : "NA";
    }
}
}
