#pragma once

#include "core/defines/MatchDefines.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Sent as numbers: never change one.
enum class GameInviteState {
    SendInvite               = 0,
    AcceptedInvite           = 1,
    RejectedInvite           = 2,
    InviteTimedout           = 3,
    InviteeRemoved           = 4,
    BroadcastUsersDetails    = 5,
    StartGame                = 6,
    RejectedInvite_2pEconomy = 7,
    MatchCancelled           = 8,
    LocalPlayerCancelled     = 9,
};

// One message about an invitation, from one friend to the other.
struct GameInviteData
{
    struct InvitedUserDatum_2Pvs2P
    {
        std::string userID;
        std::string picUrl;
        std::string name;
    };

    std::string                          inviterUID;
    std::string                          inviteeUID;
    std::string                          gameID;            // the room in which the players meet
    int                                  currentState = 0;  // a GameInviteState
    int                                  matchType    = 0;  // of Defines::MatchType, without the bit of all online matches
    std::vector<InvitedUserDatum_2Pvs2P> invitedUsersData;  // the group of two against two
    int                                  RoomType2P = 0;

    GameInviteState GetState() const { return static_cast<GameInviteState>(currentState); }
    bool            GetHasType(int type) const { return (matchType & type) != 0; }
};

// None if the message is invalid. `sender` is the player named by the server.
std::optional<GameInviteData> ReadGameInvite(std::string_view json, const std::string& sender, const std::string& receiver);

// Follows the friend's name: "INVITED YOU FOR A GAME."
const char* GetInviteMessage(const GameInviteData& invite);

inline constexpr int LettersOfRoomCode = 6;
// Whether a friend could type this code: six letters and digits. The ending "co" means a co-op match.
bool                 GetIsRoomCode(std::string_view code, bool isCoop);
std::string          GetRoomName(const std::string& code, Defines::MatchType type);  // `code` is without the ending
