#pragma once

#include "core/defines/MatchDefines.h"
#include "protocol/Value.h"

#include <string>
#include <vector>

struct RoomView;

// A player's seat: 1 and 2 are partners, and so are 3 and 4. These numbers are sent.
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

// The players of a match and their sides, the same on every device. A seat remains when its player leaves.
//
// One against one uses the seats 1 and 3. Two players against the computer use 1 and 2.
class MatchSeats
{
public:
    MatchSeats() = default;
    // For a full room, in the order of the players' numbers. Devices that enter later find the order in the room's properties.
    MatchSeats(const RoomView& room, Defines::MatchType type, std::string ownUser);

    Protocol::Table ToTable() const;  // for the room's properties

    const std::vector<SeatedPlayer>& GetPlayers() const { return m_Players; }
    const std::string&               GetOwnUser() const { return m_OwnUser; }

    const SeatedPlayer* Find(const std::string& user) const;  // null for spectators and strangers
    const SeatedPlayer* Find(UserTeamType seat) const;
    const SeatedPlayer* GetPartner(const std::string& user) const;  // null without a partner
    const SeatedPlayer* GetHomePlayer(UserTeam side) const;         // the first player of a side; null if it is the computer's

    std::string GetNames(UserTeam side) const;  // "Asha & Ravi"; empty if it is the computer's

    // For a spectator this is side A.
    UserTeam GetOwnSide() const;
    UserTeam GetOtherSide() const { return GetOwnSide() == UserTeam::TeamA ? UserTeam::TeamB : UserTeam::TeamA; }
    bool     GetIsOnOwnSide(const std::string& user) const;

private:
    std::vector<SeatedPlayer> m_Players;
    std::string               m_OwnUser;
};
