#pragma once

#include <map>
#include <string>

// Events of an online session, for the screens of this device. Nothing sends or saves them. The steps of a search are told by
// the states of MatchSearch instead, for which each screen has its own words.
enum class MLManagerEvents {
    kPlayerLeftTheRoom            = 0,
    kPlayerEnteredRoom            = 1,
    kPlayerJoinedTheRoom          = 2,
    kClientDisconnected           = 3,
    kClientConnected              = 4,
    kConnectedToMasterServer      = 5,
    kSetOpponentInfo              = 6,
    kSetOpponentPic               = 7,
    kSetProgressText              = 8,
    kRoomOpFailed                 = 9,
    kSwitchScene                  = 10,
    kClientReconnectionTimer      = 11,
    kConnectionMaxAttemptsFailure = 12,
    kClientReconnectionFailed     = 13,
    kOnRoomListsFetchSuccess      = 14,
    kOnRoomListsFetchFailed       = 15,
    kOnLobbyJoinSuccess           = 16,
    kOnLobbyJoinFailed            = 17,
    kReJoinRoomOpFailed           = 18,
    KOpponentStartedLoading       = 19,
    KOpponentFinishedLoading      = 20,
    kFindingOpponents2p           = 21,
    kMasterServerAuthFailed       = 22,
};

// An event with its text, which may be empty.
struct MLEventData
{
    std::map<MLManagerEvents, std::string> Parameters;
};
