#pragma once

#include "engine/Listeners.h"
#include "engine/net/MessageLine.h"
#include "protocol/RoomMessage.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

struct RoomPlayer
{
    int             number = 0;
    std::string     user;  // the account's id, as the server knows it
    std::string     name;
    bool            isAbsent    = false;  // has lost the line; the seat is kept for a minute
    bool            isSpectator = false;
    Protocol::Table properties;
};

// The room from this device's point of view, including absent players.
struct RoomView
{
    std::string               name;
    int                       ownNumber    = 0;
    int                       masterNumber = 0;
    bool                      isOpen       = true;
    float                     seatSeconds  = 60;  // how long the server keeps the seat of a player without a line
    Protocol::Table           properties;
    std::map<int, RoomPlayer> players;

    const RoomPlayer* Find(int number) const;
    const RoomPlayer* FindUser(const std::string& user) const;
};

struct RoomEvent
{
    std::uint8_t    code   = 0;
    int             sender = 0;  // the player's number, checked by the server; 0 is the server itself
    std::string     user;        // for an invite: the player who invites
    Protocol::Value payload;
};

struct RoomOptions
{
    std::string              lobby;
    int                      maxPlayers = 2;
    bool                     isOpen = true, isVisible = true;
    Protocol::Table          properties;
    std::vector<std::string> listedProperties;  // visible in the lobby
    std::vector<std::string> expectedUsers;     // the players for whom seats are reserved
};

struct RoomSearch
{
    std::string                lobby;
    std::string                filter;          // see server/rooms/Filter.h; empty: any room
    Protocol::Table            properties;      // that the room must have
    int                        maxPlayers = 0;  // 0: any
    std::optional<RoomOptions> elseCreate;      // created in the same step, so that two players who search at once meet
};

struct ListedRoom
{
    std::string     name;
    int             players = 0, maxPlayers = 0;
    bool            isOpen = true;
    Protocol::Table properties;
};

// The player's connection to the room server. Requests are sent at once; each returns whether it was possible. Incoming
// messages wait until Service, which handles them in order. Moving to another node of the server happens automatically.
class RoomClient
{
public:
    enum class State {
        Disconnected,
        Connecting,
        Ready,  // connected, and in no room
        Joining,
        InRoom,
        Leaving,  // also cancels entering a room, so that the others aren't told
    };

    // Closed by the game, refused for good (don't try again with this account's token), lost, taken over by another device, or
    // refused because another device of the player is in a match.
    enum class Cause { Left, Refused, Lost, SignedInElsewhere, PlaysElsewhere };

    RoomClient();
    ~RoomClient();

    // With the token of the player's account. False without one, or if the line is already open. `game` describes the version:
    // only equal ones can play together. With `takesOver`, another device of the player loses its place in a match.
    bool Connect(const std::string& token, const std::string& name, const Protocol::Table& playerProperties,
                 const Protocol::Table& game = {}, bool takesOver = false);
    void Disconnect();
    void Service();

    bool Create(const std::string& name, const RoomOptions& options);  // without a name, the server chooses one
    // `wanted` are properties that the room must have. If it hasn't, GetOtherMatch tells what is played there.
    bool Join(const std::string& name, bool asSpectator = false, const Protocol::Table& wanted = {});
    bool Rejoin(const std::string& name);  // takes the player's old seat again
    bool JoinRandom(const RoomSearch& search);
    bool Leave(bool keepsSeat = false);

    // Sends an event to the others, to everybody, or to certain players by their numbers. If `mayBeLost` is set, it is dropped
    // when a line is slow.
    enum class Receivers { Others, All };
    bool RaiseEvent(std::uint8_t code, Protocol::Value payload, Receivers receivers = Receivers::Others,
                    bool mayBeLost = false);
    bool RaiseEvent(std::uint8_t code, Protocol::Value payload, const std::vector<int>& receivers);
    bool SetRoomProperties(const Protocol::Table& changes);  // a null value removes its key
    bool SetRoomAccess(bool isOpen, bool isVisible);
    bool SetPlayerProperties(const Protocol::Table& changes);  // of this player; also possible outside rooms
    bool Speak(Bytes packet, bool toTeam);
    bool Tell(const std::string& friendId, const std::string& invite);  // reaches the friend wherever he is connected

    bool ListLobbies();
    // Reports the rooms of a lobby now and whenever they change, until the next call or until a room is joined. An empty name
    // stops it.
    bool WatchLobby(const std::string& lobby);

    State                  GetState() const { return m_State; }
    bool                   GetIsOutdated() const { return m_IsOutdated; }  // the server has refused this game as too old
    bool                   GetIsConnected() const { return m_State >= State::Ready; }
    const RoomView&        GetRoom() const { return m_Room; }  // outside a room, the last one
    bool                   GetIsMaster() const { return m_State == State::InRoom && m_Room.ownNumber == m_Room.masterNumber; }
    const std::string&     GetUser() const { return m_User; }
    // The properties of the room that was refused last, if it was for its kind of match.
    const Protocol::Table& GetOtherMatch() const { return m_OtherMatch; }
    const std::string&     GetName() const { return m_Name; }  // as other players see it; set by Connect
    float                  GetRoundTripSeconds() const { return m_RoundTripSeconds; }  // of the connection to the server
    float                  GetRoundTripVariance() const { return m_RoundTripVariance; }

    // Only called during Service
    Listeners<>                                    onConnected;
    Listeners<Cause>                               onDisconnected;
    Listeners<bool>                                onJoined;  // whether the room is new
    Listeners<Protocol::Kind, Protocol::RoomError> onRefused;
    Listeners<>                                    onLeft;
    Listeners<const RoomPlayer&>                   onPlayerEntered;  // for the first time, or again
    Listeners<const RoomPlayer&>                   onPlayerLeft;     // for good, or `isAbsent`
    Listeners<const Protocol::Table&>              onRoomPropertiesChanged;
    Listeners<const RoomEvent&>                    onEvent;
    Listeners<int, const Bytes&>                   onVoice;
    Listeners<const std::map<std::string, int>&>   onLobbies;  // the number of rooms in each
    Listeners<const std::vector<ListedRoom>&>      onRooms;

    // Opens a line to a path on the game's server: a WebSocket, or a replacement in tests.
    using LineMaker = std::function<std::unique_ptr<MessageLine>(const std::string& path)>;
    static LineMaker makeLine;

private:
    void OpenLine(const std::string& node);
    bool Send(Protocol::Kind kind, Protocol::Table fields = {});
    bool Enter(Protocol::Kind kind, Protocol::Table fields);
    void Take(const Protocol::Message& message, double arrivedAt);
    void TakeWelcome(const Protocol::Table& fields);
    void TakeJoined(const Protocol::Table& fields);
    void TakeRefusal(const Protocol::Table& fields);
    void TakeLeave();
    void TakePlayer(int number, const Protocol::Table& described);
    void TakeDeparture(const Protocol::Table& fields);
    void TakeEvent(const Protocol::Table& fields);
    void TakeLobbies(const Protocol::Table& lobbies);
    void TakeRooms(const Protocol::Table& rooms);
    void Move(const Protocol::Table& fields);
    void MeasureLine(double arrivedAt);
    void End(Cause cause);

    std::unique_ptr<MessageLine>     m_Line;
    State                            m_State = State::Disconnected;
    RoomView                         m_Room;
    std::string                      m_User, m_Token, m_Node, m_Name;
    Protocol::Table                  m_Properties;  // sent when the line opens
    Protocol::Table                  m_Game;
    bool                             m_TakesOver = false;
    Protocol::Table                  m_OtherMatch;
    std::optional<Protocol::Message> m_Entry;  // the request to enter a room that is in progress
    double                           m_PingedAt          = 0;
    bool                             m_IsPinging         = false;
    float                            m_RoundTripSeconds  = 0;
    float                            m_RoundTripVariance = 0;
    bool                             m_IsOutdated        = false;
};
