/*
 * Turns received text into a checked invitation, and builds and checks the room codes that it
 * carries. ReadGameInvite goes from parsing to number ranges, then to the two players, and last to
 * the match type and room; the first failure gives nothing. GetRoomName and GetIsRoomCode share
 * one ending, so a change to either must fit the other.
 */
#include "online/friends/GameInvite.h"

#include "core/defines/MatchDefines.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "protocol/RoomMessage.h"

using Defines::MatchType;

REFLECT(GameInviteData::InvitedUserDatum_2Pvs2P)
{
    FIELD(userID);
    FIELD(picUrl);
    FIELD(name);
}
REFLECT(GameInviteData)
{
    FIELD(inviterUID);
    FIELD(inviteeUID);
    FIELD(gameID);
    FIELD(currentState);
    FIELD(matchType);
    FIELD(invitedUsersData);
    FIELD(RoomType2P);
}

namespace
{
constexpr std::size_t LargestGroup     = 4;
constexpr int         HighestRoomType  = 4;
constexpr MatchType   PrivateMatches[] = { MatchType::FRIENDLY, MatchType::COOP, MatchType::_2PVS2P };

// These states travel from the invited player back to the inviter, which decides whose id must be
// the sender's.
bool GetIsAnswer(GameInviteState state)
{
    using enum GameInviteState;
    return state == AcceptedInvite || state == RejectedInvite || state == InviteTimedout || state == RejectedInvite_2pEconomy;
}
}

std::optional<GameInviteData> ReadGameInvite(std::string_view json, const std::string& sender, const std::string& receiver)
{
    GameInviteData invite;
    // A state added after LocalPlayerCancelled must raise the upper bound here, or its messages
    // are dropped.
    if (!ReadJson(json, invite).empty() || invite.currentState < 0 ||
        invite.currentState > static_cast<int>(GameInviteState::LocalPlayerCancelled) ||
        invite.invitedUsersData.size() > LargestGroup || invite.RoomType2P < 0 || invite.RoomType2P > HighestRoomType)
        return {};
    // Compares whole values, not bits, so a combination that isn't in the list is refused.
    const bool isKnown  = std::ranges::count(PrivateMatches, static_cast<MatchType>(invite.matchType)) > 0;
    const bool isAnswer = GetIsAnswer(invite.GetState());
    // The two ids keep their places in an answer. If A invites B, A sends SendInvite as the
    // inviter, and B sends AcceptedInvite as the invitee.
    if ((isAnswer ? invite.inviteeUID : invite.inviterUID) != sender ||
        (isAnswer ? invite.inviterUID : invite.inviteeUID) != receiver)
        return {};
    const bool isCoop = invite.GetHasType(static_cast<int>(MatchType::COOP));
    return isKnown && GetIsRoomCode(invite.gameID, isCoop) ? std::optional(invite) : std::nullopt;
}

const char* GetInviteMessage(const GameInviteData& invite)
{
    if (invite.GetHasType(static_cast<int>(MatchType::_2PVS2P)))
        return "INVITED YOU FOR A 2P Vs 2P GAME.";
    return invite.GetHasType(static_cast<int>(MatchType::COOP)) ? "INVITED YOU FOR A CO-OP GAME." : "INVITED YOU FOR A GAME.";
}

std::string GetRoomName(const std::string& code, MatchType type)
{
    return code + std::string(type == MatchType::COOP ? Protocol::CoopEnding : "");
}

bool GetIsRoomCode(std::string_view code, bool isCoop)
{
    if (isCoop != code.ends_with(Protocol::CoopEnding))
        return false;
    const std::string_view letters = code.substr(0, code.size() - (isCoop ? Protocol::CoopEnding.size() : 0));
    // Without the letter c, six plain characters can't end like a co-op code. "k3m9zaco" leaves
    // "k3m9za" and passes as co-op only.
    return letters.size() == LettersOfRoomCode && std::ranges::all_of(letters, [](char letter) {
               return (letter >= 'a' && letter <= 'z' && letter != 'c') || (letter >= '0' && letter <= '9');
           });
}
