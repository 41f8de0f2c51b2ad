/*
 * Settles once which player has which seat, and answers every later question about partners, sides
 * and names from that list. The constructor takes the order of the users from GetUsers and pairs
 * it with the seats of the match type. ToTable gives the same order in the form that GetUsers
 * reads from the room's property. The lookups return pointers into m_Players, which are valid only
 * as long as this object isn't replaced.
 */
#include "online/session/MatchSeats.h"

#include "online/rooms/RoomClient.h"
#include "online/wire/MLEventCodes.h"

#include <algorithm>
#include <fmt/format.h>

using enum UserTeamType;

namespace
{
// In the order of their seats. The room's property also has players who are gone for good. But a changed game could write
// anything there, so it must fit those who are here: a player without a seat would lose the match.
std::vector<std::string> GetUsers(const RoomView& room, std::size_t seats)
{
    std::vector<std::string> here, known;
    for (const auto& [number, player] : room.players)
        if (!player.isSpectator)
            here.push_back(player.user);
    const Protocol::Table property = room.properties.Get<Protocol::Table>(MLEventCodes::ROOM_PROP_PLAYERS);
    for (const Protocol::Entry& entry : property.GetEntries())
        if (const auto* user = std::get_if<std::string>(&entry.value))
            known.push_back(*user);

    // Without those who have left, the known users must be exactly the users here, in the same
    // order. With A, B, C, D known and B gone, A, C, D match, so all four are returned and B keeps
    // his seat. With A, A, C, D known, the lists differ, and only those here count.
    std::vector<std::string> knownHere = known;
    std::erase_if(knownHere, [&here](const std::string& user) { return std::ranges::count(here, user) == 0; });
    return known.size() == seats && knownHere == here ? known : here;
}
}

MatchSeats::MatchSeats(const RoomView& room, Defines::MatchType type, std::string ownUser)
    : m_OwnUser(std::move(ownUser))
{
    using SeatList       = std::vector<UserTeamType>;
    const SeatList seats = type == Defines::MatchType::_2PVS2P
                               ? SeatList{ TeamAHomePlayer, TeamAAwayPlayer, TeamBHomePlayer, TeamBAwayPlayer }
                           : type == Defines::MatchType::COOP ? SeatList{ TeamAHomePlayer, TeamAAwayPlayer }
                                                              : SeatList{ TeamAHomePlayer, TeamBHomePlayer };
    // The next free seat is the one at the current size, so the third user of two against two gets
    // seats[2], TeamBHomePlayer. Users beyond the last seat are dropped. A user whom the room no
    // longer has gets an empty name.
    for (const std::string& user : GetUsers(room, seats.size()))
        if (const RoomPlayer* player = room.FindUser(user); m_Players.size() < seats.size())
            m_Players.push_back({ user, player ? player->name : "", seats[m_Players.size()] });
}

Protocol::Table MatchSeats::ToTable() const
{
    Protocol::Table users;
    for (const SeatedPlayer& player : m_Players)
        users.Set(fmt::format("Player{}", users.GetEntries().size() + 1), player.user);
    return users;
}

const SeatedPlayer* MatchSeats::Find(const std::string& user) const
{
    const auto found = std::ranges::find(m_Players, user, &SeatedPlayer::user);
    return found == m_Players.end() ? nullptr : &*found;
}

const SeatedPlayer* MatchSeats::Find(UserTeamType seat) const
{
    const auto found = std::ranges::find(m_Players, seat, &SeatedPlayer::seat);
    return found == m_Players.end() ? nullptr : &*found;
}

const SeatedPlayer* MatchSeats::GetPartner(const std::string& user) const
{
    // For a stranger this is null, and then the search below matches nobody.
    const SeatedPlayer* player = Find(user);
    const auto          found  = std::ranges::find_if(m_Players, [player](const SeatedPlayer& other) {
        return player && &other != player && GetSide(other.seat) == GetSide(player->seat);
    });
    return found == m_Players.end() ? nullptr : &*found;
}

const SeatedPlayer* MatchSeats::GetHomePlayer(UserTeam side) const
{
    return Find(side == UserTeam::TeamB ? TeamBHomePlayer : TeamAHomePlayer);
}

std::string MatchSeats::GetNames(UserTeam side) const
{
    std::string names;
    for (const SeatedPlayer& player : m_Players)
        if (GetSide(player.seat) == side)
            names += (names.empty() ? "" : " & ") + player.name;
    return names;
}

UserTeam MatchSeats::GetOwnSide() const
{
    // A user without a seat falls back to side A.
    const SeatedPlayer* own = Find(m_OwnUser);
    return own ? GetSide(own->seat) : UserTeam::TeamA;
}

bool MatchSeats::GetIsOnOwnSide(const std::string& user) const
{
    const SeatedPlayer* player = Find(user);
    return player && GetSide(player->seat) == GetOwnSide();
}
