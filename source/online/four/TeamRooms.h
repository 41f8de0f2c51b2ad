#pragma once

#include "online/tours/EntryFees.h"

#include <array>

// The rooms for two against two. The server decides the rewards: content/Server/Config.json has the same ones.
struct TeamRoom
{
    UserRoomType2Pvs2P type;
    int                stadium;
    int                prize;      // MC
    const char*        objective;  // for many matches in this room
};

inline constexpr std::array TeamRooms{
    TeamRoom{ UserRoomType2Pvs2P::RoomKessel, 0, 1500, "COMPLETE 100 MATCHES AND WIN 500 MPs" },
    TeamRoom{ UserRoomType2Pvs2P::RoomSabina, 3, 7500, "COMPLETE 100 MATCHES AND WIN 1000 MPs" },
    TeamRoom{ UserRoomType2Pvs2P::RoomEden, 4, 75000, "COMPLETE 100 MATCHES AND WIN 2000 MPs" },
    TeamRoom{ UserRoomType2Pvs2P::RoomLords, 6, 150000, "COMPLETE 100 MATCHES AND WIN PLATINUM PACK" },
};

// The first room if the type isn't known.
constexpr const TeamRoom& GetTeamRoom(UserRoomType2Pvs2P type)
{
    for (const TeamRoom& room : TeamRooms)
        if (room.type == type)
            return room;
    return TeamRooms.front();
}
