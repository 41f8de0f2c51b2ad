#pragma once

#include "protocol/Value.h"

// The connection to the rooms is one WebSocket for each player, at /rooms or /rooms/NODE. Each binary frame is one message: a
// byte for its kind, then a table with the fields that are named beside the kind.
namespace Protocol
{
inline constexpr const char* Version = "1.0";

enum class Kind : std::uint8_t {
    // From the game
    Hello               = 1,  // token, version, name, properties, game: { records, changedAt }, takesOver
    Ping                = 2,  // anything; the server returns it in a Pong
    ListLobbies         = 3,
    ListRooms           = 4,   // lobby; with `watch`, repeated at changes until the next list or room. No lobby: stop
    Create              = 5,   // room (a code for friends, or none), options
    Join                = 6,   // room (name or code), returns, spectates, moved, wanted (properties that the room must have)
    JoinRandom          = 7,   // lobby, filter, properties (wanted), maxPlayers; options for a new room if none fits
    Leave               = 8,   // keepsSeat
    RaiseEvent          = 9,   // code, payload; toAll or receivers, else to all others; mayBeLost if a line is slow
    SetRoomProperties   = 10,  // properties, open, visible
    SetPlayerProperties = 11,  // properties: the sender's own
    Speak               = 12,  // payload (an Opus packet), toTeam
    Tell                = 13,  // user (a friend), payload (an invite, as text)

    // From the server
    Welcome                 = 101,  // user, node
    Pong                    = 102,
    Lobbies                 = 103,  // lobbies: name -> number of rooms
    Rooms                   = 104,  // rooms: name -> { properties, players, maxPlayers, open }
    Joined                  = 105,  // room, number, master, created, open, seatSeconds, properties, players: number -> player
    Moved                   = 106,  // node, room: connect to that node, and Join with `moved`
    Refused                 = 107,  // request (its kind), error; for AnotherMatch, the room's listed properties
    Left                    = 108,
    PlayerEntered           = 109,  // number, player: { user, name, absent, spectates, properties }
    PlayerLeft              = 110,  // number, keepsSeat, master
    Event                   = 111,  // code, number (the sender; 0 is the server), payload; user for an invite
    RoomPropertiesChanged   = 112,  // properties, open
    PlayerPropertiesChanged = 113,  // number, properties
    Voice                   = 114,  // number, payload
};

// Players can only meet if their games are compatible. `records` is a fingerprint of the records that they send each other;
// `changedAt`, in minutes since 1970, tells which game is older.

std::int32_t GetChangedAt();  // when the source code of this program was last changed; 0 if unknown

// A new room's options are a table of: lobby, maxPlayers, open, visible, properties, listed (properties that the lobby shows,
// as keys) and expected (users with a reserved seat, as keys).

enum class RoomError : std::int32_t {
    None                  = 0,
    InvalidRequest        = -2,
    Unavailable           = -1,  // the database can't be reached
    TooManyRequests       = 32743,
    UnknownReturner       = 32748,
    SeatedButAbsent       = 32749,  // the player still has a seat: join again with `returns`
    NoSuchRoom            = 32758,
    NoRoomFound           = 32760,
    RoomClosed            = 32764,
    RoomFull              = 32765,
    NameTaken             = 32766,
    GameIsOlder           = 32730,  // older than the room's, so they can't play together
    GameIsNewer           = 32731,
    AnotherMatch          = 32733,  // the room waits for another kind of match than `wanted`
    PlaysElsewhere        = 32732,  // another device of this account is in a room. Hello with `takesOver` takes its place
    InvalidAuthentication = 32767,
};

// The event codes that the server handles. It relays all others without reading them.
namespace EventCode
{
inline constexpr std::uint8_t Chat           = 1;
inline constexpr std::uint8_t GameState      = 28;  // relayed, too
inline constexpr std::uint8_t MatchResult    = 38;
inline constexpr std::uint8_t Forfeit        = 39;
inline constexpr std::uint8_t DuplicateLogin = 41;
inline constexpr std::uint8_t FriendAdded    = 44;
inline constexpr std::uint8_t SpectatorData  = 45;
inline constexpr std::uint8_t OtherRoom      = 49;  // others wait in that room (its name) for the same: join it
inline constexpr std::uint8_t Invite         = 195;
inline constexpr std::uint8_t ResendRequest  = 196;
inline constexpr std::uint8_t Ping           = 198;
}

// The properties that the server reads or writes.
namespace Property
{
inline constexpr const char* MatchType   = "C4";         // of the room
inline constexpr const char* Tier        = "C3";         // of the room: the tier for which all its players have searched
inline constexpr const char* Spectators  = "Spectator";  // of the room: their number. Only the server writes it
inline constexpr const char* MatchId     = "MatchId";    // of the room, once it is full. Only the server writes it
inline constexpr const char* Game        = "Game";      // of the room: from its first player's Hello. Only the server writes it
inline constexpr const char* Outdated    = "Outdated";  // of the room: newer games wait for the same. Only the server writes it
inline constexpr const char* GameState   = "PA";        // of a player
inline constexpr const char* ToldState   = "R11";       // the same, in the payload of EventCode::GameState
inline constexpr const char* MatchResult = "MatchResult";  // of a player: the result that the game claims, as JSON
}

// A room that a player opens for friends has his code. For a match of partners against the computer, this follows.
inline constexpr std::string_view CoopEnding = "co";

// From the point of view of one player.
enum class Verdict : std::int32_t {
    Pending              = -1,
    WonByWickets         = 0,
    LostByWickets        = 1,
    WonByRuns            = 2,
    LostByRuns           = 3,
    Tie                  = 4,
    PlayerDisconnected   = 5,
    OpponentDisconnected = 6,
    NoResult             = 7,
    Void                 = 8,  // a player left before the match counted
};

struct Message
{
    Kind  kind;
    Table fields;
};

Bytes                                Encode(const Message& message);
[[nodiscard]] std::optional<Message> DecodeMessage(BytesView bytes);
}
