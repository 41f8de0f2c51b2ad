#pragma once

#include "core/defines/MatchDefines.h"
#include "protocol/Value.h"

#include <string>
#include <vector>

struct RoomView;

// Where a player sits: 1 and 2 are partners, and so are 3 and 4. The numbers are sent.
enum class UserTeamType {
    None            = 0,
    TeamAHomePlayer = 1,
    TeamAAwayPlayer = 2,
    TeamBHomePlayer = 3,
    TeamBAwayPlayer = 4,
};

enum class UserTeam { None = 0, TeamA = 1, TeamB = 2 };

constexpr UserTeam GetSide(UserTeamType seat)
{
    using enum UserTeamType;
    return seat == None ? UserTeam::None : seat <= TeamAAwayPlayer ? UserTeam::TeamA : UserTeam::TeamB;
}

struct SeatedPlayer
{
    std::string  user;  // the account's id, as the server knows it
    std::string  name;
    UserTeamType seat = UserTeamType::None;
};

// Who plays in a match and on which side, the same on every device. A seat stays when its player leaves.
//
// One against one takes the seats 1 and 3. Two who play together take 1 and 2, and the computer is their opponent.
class MatchSeats
{
public:
    MatchSeats() = default;
    // Of a full room, in the order of their numbers there. Whoever enters later finds the order in the room's properties.
    MatchSeats(const RoomView& room, Defines::MatchType type, std::string ownUser);

    Protocol::Table ToTable() const;  // for the room's properties

    const std::vector<SeatedPlayer>& GetPlayers() const { return m_Players; }
    const std::string&               GetOwnUser() const { return m_OwnUser; }

    const SeatedPlayer* Find(const std::string& user) const;  // none for spectators and strangers
    const SeatedPlayer* Find(UserTeamType seat) const;
    const SeatedPlayer* GetPartner(const std::string& user) const;  // none where one plays alone
    const SeatedPlayer* GetHomePlayer(UserTeam side) const;         // the first of a side; none where the computer plays it

    std::string GetNames(UserTeam side) const;  // "Asha & Ravi"; empty where the computer plays it

    // A spectator looks at the match from side A.
    UserTeam GetOwnSide() const;
    UserTeam GetOtherSide() const { return GetOwnSide() == UserTeam::TeamA ? UserTeam::TeamB : UserTeam::TeamA; }
    bool     GetIsOnOwnSide(const std::string& user) const;

private:
    std::vector<SeatedPlayer> m_Players;
    std::string               m_OwnUser;
};
