/*
 * Works out who sits where in a match from a room that is built by hand, without a server or a
 * running game. The room holds the players who are here and a property that lists those known
 * before, and MatchSeats turns both into an order of seats. A list that contradicts those present
 * must not change their seats.
 */
#include "online/session/MatchSeats.h"
#include "online/rooms/RoomClient.h"
#include "online/wire/MLEventCodes.h"

#include <gtest/gtest.h>

// Whoever has no seat can't play, and his game gives the match up.
TEST(MatchSeats, NobodyForgesTheSeatsOfThoseWhoAreHere)
{
    using Users = std::vector<std::string>;
    struct Case
    {
        const char* what;
        Users       here, known, seated;
    };
    const Case cases[] = {
        { "nothing is known yet", { "asha", "beno" }, {}, { "asha", "beno" } },
        { "who is gone keeps his seat", { "beno" }, { "asha", "beno" }, { "asha", "beno" } },
        { "strangers", { "asha", "beno" }, { "x", "y" }, { "asha", "beno" } },
        { "one player twice", { "asha", "beno" }, { "asha", "asha" }, { "asha", "beno" } },
        { "exchanged sides", { "asha", "beno" }, { "beno", "asha" }, { "asha", "beno" } },
        { "too many", { "asha", "beno" }, { "asha", "x", "beno" }, { "asha", "beno" } },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.what);
        RoomView        room;
        Protocol::Table known;
        // The size is read before the subscript adds the entry, so the players get the numbers 1,
        // 2 and so on.
        for (const std::string& user : c.here)
            room.players[static_cast<int>(room.players.size()) + 1].user = user;
        for (const std::string& user : c.known)
            known.Set(static_cast<std::int32_t>(known.GetEntries().size()), user);
        room.properties.Set(MLEventCodes::ROOM_PROP_PLAYERS, known);

        // The game's own user is beno, who is here in all six cases.
        const MatchSeats seats(room, Defines::MatchType::MULTIPLAYER, "beno");
        Users            seated;
        for (const SeatedPlayer& player : seats.GetPlayers())
            seated.push_back(player.user);
        EXPECT_EQ(seated, c.seated);
    }
}
