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
    bool            isAbsent    = false;  // has lost the line; the seat waits a minute
    bool            isSpectator = false;
    Protocol::Table properties;
};

// As the player's own device sees it, absent players too.
struct RoomView
{
    std::string               name;
    int                       ownNumber    = 0;
    int                       masterNumber = 0;
    bool                      isOpen       = true;
    float                     seatSeconds  = 60;  // for which the server keeps the seat of a player whose line is lost
    Protocol::Table           properties;
    std::map<int, RoomPlayer> players;

    const RoomPlayer* Find(int number) const;
    const RoomPlayer* FindUser(const std::string& user) const;
};

struct RoomEvent
{
    std::uint8_t    code   = 0;
    int             sender = 0;  // the number that the server knows; 0 is the server itself
    std::string     user;        // of an invite: who invites
    Protocol::Value payload;
};

struct RoomOptions
{
    std::string              lobby;
    int                      maxPlayers = 2;
    bool                     isOpen = true, isVisible = true;
    Protocol::Table          properties;
    std::vector<std::string> listedProperties;  // that the lobby sees
    std::vector<std::string> expectedUsers;     // for whom seats are kept
};

struct RoomSearch
{
    std::string                lobby;
    std::string                filter;          // see server/rooms/Filter.h; empty: any room
    Protocol::Table            properties;      // that the room must have
    int                        maxPlayers = 0;  // 0: any
    std::optional<RoomOptions> elseCreate;      // in the same step, so that two who search at once meet
};

struct ListedRoom
{
    std::string     name;
    int             players = 0, maxPlayers = 0;
    bool            isOpen = true;
    Protocol::Table properties;
};

// The player's line to the rooms. Requests are sent at once; each answers whether it was. What arrives waits until Service,
// which hands it over in the order of its coming. Whoever moves to another node of the server doesn't notice.
class RoomClient
{
public:
    enum class State {
        Disconnected,
        Connecting,
        Ready,  // connected, and in no room
        Joining,
        InRoom,
        Leaving,  // also a room that the player was still on his way into: nobody hears that he has come there
    };

    // Hung up by the game, refused for good (never try again with this account's token), or lost.
    enum class Cause { Left, Refused, Lost, SignedInElsewhere };

    RoomClient();
    ~RoomClient();

    // With the token of the player's account. False without one, or if the line stands already. Only equal games meet.
    bool Connect(const std::string& token, const std::string& name, const Protocol::Table& playerProperties,
                 const Protocol::Table& game = {});
    void Disconnect();
    void Service();

    bool Create(const std::string& name, const RoomOptions& options);  // without a name, the server finds one
    bool Join(const std::string& name, bool asSpectator = false);
    bool Rejoin(const std::string& name);  // to the seat that the player has left or lost
    bool JoinRandom(const RoomSearch& search);
    bool Leave(bool keepsSeat = false);

    // To the others, to everybody, or to some by their numbers. One that may be lost is dropped when a line lags, and only then.
    enum class Receivers { Others, All };
    bool RaiseEvent(std::uint8_t code, Protocol::Value payload, Receivers receivers = Receivers::Others,
                    bool mayBeLost = false);
    bool RaiseEvent(std::uint8_t code, Protocol::Value payload, const std::vector<int>& receivers);
    bool SetRoomProperties(const Protocol::Table& changes);  // a null value removes its key
    bool SetRoomAccess(bool isOpen, bool isVisible);
    bool SetPlayerProperties(const Protocol::Table& changes);  // his own; also outside rooms
    bool Speak(Bytes packet, bool toTeam);
    bool Tell(const std::string& friendId, const std::string& invite);  // reaches him wherever he is connected

    bool ListLobbies();
    // Its rooms now, and again whenever they change, until the next call or a room is joined. Empty: no more.
    bool WatchLobby(const std::string& lobby);

    State              GetState() const { return m_State; }
    bool               GetIsConnected() const { return m_State >= State::Ready; }
    const RoomView&    GetRoom() const { return m_Room; }  // the last one, while in none
    bool               GetIsMaster() const { return m_State == State::InRoom && m_Room.ownNumber == m_Room.masterNumber; }
    const std::string& GetUser() const { return m_User; }
    const std::string& GetName() const { return m_Name; }                          // as others see it: of the last Connect
    float              GetRoundTripSeconds() const { return m_RoundTripSeconds; }  // of the line alone
    float              GetRoundTripVariance() const { return m_RoundTripVariance; }

    // Called by Service only
    Listeners<>                                          onConnected;
    Listeners<Cause>                                     onDisconnected;
    Listeners<bool>                                      onJoined;  // whether the room is new
    Listeners<Protocol::Kind, Protocol::RoomError>       onRefused;
    Listeners<>                                          onLeft;
    Listeners<const RoomPlayer&>                         onPlayerEntered;  // or came back
    Listeners<const RoomPlayer&>                         onPlayerLeft;     // for good, or absent: see there
    Listeners<int>                                       onMasterChanged;
    Listeners<const Protocol::Table&>                    onRoomPropertiesChanged;
    Listeners<const RoomPlayer&, const Protocol::Table&> onPlayerPropertiesChanged;
    Listeners<const RoomEvent&>                          onEvent;
    Listeners<int, const Bytes&>                         onVoice;
    Listeners<const std::map<std::string, int>&>         onLobbies;  // the number of rooms in each
    Listeners<const std::vector<ListedRoom>&>            onRooms;

    // To a path on the game's server: a WebSocket, where a test doesn't put something else in its place.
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
    Protocol::Table                  m_Properties;  // the player's own, for the next hello
    Protocol::Table                  m_Game;
    std::optional<Protocol::Message> m_Entry;  // the way into a room that is under way
    double                           m_PingedAt          = 0;
    bool                             m_IsPinging         = false;
    float                            m_RoundTripSeconds  = 0;
    float                            m_RoundTripVariance = 0;
};
