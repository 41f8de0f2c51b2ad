#pragma once

#include "server/rooms/MatchBook.h"

#include <map>

using LineId = std::uint64_t;  // 0 is none

// What is stored of a room, so that another node can take it over. Players bring their own properties back.
struct RoomState
{
    std::string     name, lobby;
    int             maxPlayers = 0;
    int             master     = 1;
    bool            isOpen = true, isVisible = true;
    Protocol::Table properties;
    Protocol::Table listed;    // its keys: the properties that the lobby sees
    Protocol::Table expected;  // its keys: the users for whom seats are kept

    // None if they make no sense.
    static std::optional<RoomState> FromOptions(std::string name, const Protocol::Table& options);
    Protocol::Table                 GetOptions() const;
    Protocol::Table                 GetListedProperties() const;
};

struct Room
{
    static constexpr int FirstSpectator = 1'000'000;  // spectators are numbered apart, and take no seat

    struct Player
    {
        std::string     account, name;
        Protocol::Table properties;
        LineId          line        = 0;  // none while absent
        std::int64_t    absentSince = 0;
    };

    RoomState             state;
    std::map<int, Player> players;  // by number
    RoomMatch             match;
    int                   nextSpectator = FirstSpectator;

    static bool GetIsSpectator(int number) { return number >= FirstSpectator; }

    int  CountSeated() const;
    int  CountSpectators() const { return static_cast<int>(players.size()) - CountSeated(); }
    bool GetIsAnyonePresent() const;
    // No player is left, or none to whom the result of the match still has to be told.
    bool GetIsOver() const;
    int  GetSide(int number) const;

    Protocol::Table Describe(int number) const;
    Protocol::Table DescribeFor(int number) const;  // the whole room, for one who has just joined

    // Starts the match of a full room, lets it count once all are under way, and judges it when all claims are in.
    // True if the match has changed.
    bool AdvanceMatch();
    // A player has forfeited or lost the seat. True if that ended the match: whoever has claimed a result may go.
    bool EndMatchWithout(const std::string& account);

private:
    void ListEntrants();
    void ReadClaims();
};

bool GetIsRoomName(const std::string& name);
// What the lobby sees of it is small enough for a full list of rooms to fit into one message.
bool GetIsListable(const RoomState& state);
