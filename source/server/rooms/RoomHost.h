#pragma once

#include "server/rooms/Directory.h"
#include "server/services/RateLimit.h"

#include <deque>
#include <functional>
#include <unordered_map>

// A player's connection. Its functions return immediately.
class Line
{
public:
    virtual ~Line() = default;

    // If the connection is slow, it drops messages with `mayBeLost`; if it is much too slow, it closes.
    virtual void Send(Bytes message, bool mayBeLost) = 0;
    virtual void Close()                             = 0;  // after sending all messages
    // The player has signed in. Before that, only small messages are accepted.
    virtual void OnSignedIn() {}
};

// The connections and rooms of one node. Call it from one thread only; it never waits for the database, and uses neither
// sockets nor the clock.
class RoomHost
{
public:
    // A job runs on a worker, one at a time and in order. The function that it returns then runs on the host's thread; if the
    // job threw a DatabaseError, `onFailed` runs instead.
    using Then   = std::function<void()>;
    using Job    = std::function<Then(Database&)>;
    using Worker = std::function<void(Job job, Then onFailed)>;

    RoomHost(std::string node, Worker worker, std::shared_ptr<const Config> config, std::int64_t now);

    void OnOpened(LineId id, std::shared_ptr<Line> line);
    // Messages are decoded by the caller, because that takes longer than handling most of them. None if the bytes were invalid.
    void OnMessage(LineId id, const std::optional<Protocol::Message>& message, std::size_t bytes);
    void OnClosed(LineId id);
    // The account is blocked or gone, or has a new password. `signIn` is the line that it had then.
    void OnSessionEnded(const std::string& account, const std::string& signIn);
    // This node's lease had ended, and is renewed.
    void OnLeaseRegained();
    // Several times a second.
    void OnTick(std::int64_t now, std::shared_ptr<const Config> config);

private:
    using Message = Protocol::Message;
    using Table   = Protocol::Table;

    struct Session
    {
        LineId                id = 0;
        std::shared_ptr<Line> line;
        std::string           account, name, signIn;  // empty until the player has sent Hello
        Table                 properties, game;
        std::string           room;
        int                   number = 0;
        std::string           watchedLobby;
        bool                  isWaiting = false;  // for the answer of the database; only one request at a time
        std::int64_t          openedAt = 0, heardAt = 0;
        std::int64_t          searchesSince = 0;  // 0 unless the player searches without having found a room
        std::deque<Message>   waiting;            // messages that wait for that request, in their order
        std::size_t           messagesThisSecond = 0, bytesThisSecond = 0;
    };

    // A returning player was sent to a node that doesn't answer. He waits here until its lease has expired.
    struct HeldJoin
    {
        LineId                 line;
        Directory::JoinRequest request;
        std::int64_t           until;
    };

    // How much a player may send
    std::size_t GetBytesPerSecond(const Session& session) const;

    // Messages of players
    void     Dispatch(Session& session, const Message& message);
    void     DispatchWaiting(LineId id);
    void     Greet(Session& session, const Table& fields);
    void     Welcome(Session& session, const std::string& account, const std::string& signIn);
    void     Tell(Session& session, const Table& fields);
    void     ListRooms(Session& session, const Table& fields);
    void     ShowWatchedLobbies();
    void     OnNotice(const std::string& text);
    void     OnSecond();
    void     OnClockSet(std::int64_t seconds);
    void     Drop(LineId id);
    Session* FindSession(LineId id);
    void     Send(LineId id, const Message& message, bool mayBeLost = false);
    void     Refuse(LineId id, Protocol::Kind request, Protocol::RoomError error, const Table& properties = {});

    // The database. A request is answered or refused; a write is repeated until it succeeds.
    using Request = std::function<Then(Database&, Directory&)>;
    void Ask(Session& session, Protocol::Kind kind, Request request);
    void Write(Request write);
    void StartNextWrite();
    void PollNotices();

    // Joining and leaving
    void                     Create(Session& session, const Table& fields);
    void                     Join(Session& session, const Table& fields);
    void                     AskToJoin(Session& session, const Directory::JoinRequest& request, std::int64_t holdUntil);
    void                     JoinRandom(Session& session, const Table& fields);
    std::optional<RoomState> ReadOptions(const Session& session, std::string name, const Table& fields) const;
    Then                     PlaceLater(const Session& session, Protocol::Kind kind, Directory::Placement placement);
    void Place(LineId id, Protocol::Kind kind, const std::string& account, const Directory::Placement& placement);
    void Enter(LineId id, Protocol::Kind kind, const std::string& account, const Directory::Placement& placement);
    void TellOutdated(const std::string& name);
    void Admit(Session& session, Room& room, int number, bool isCreated);
    void Leave(Session& session, bool keepsSeat);
    void RemovePlayer(Room& room, int number);
    void ExpireSeats();
    void RemoveSilent();
    void FreeName(const std::string& name);
    void CloseRoom(std::string name);
    void GiveUpRoom(const std::string& name);
    // Two rooms whose players wait for the same become one.
    void BringTogether(Room& room);
    void SeekForMarked();

    // Inside a room
    void RaiseEvent(const Session& session, Room& room, const Table& fields);
    void Speak(const Session& session, const Room& room, const Table& fields);
    void SetRoomProperties(const Session& session, Room& room, const Table& fields);
    void SetPlayerProperties(Session& session, const Table& fields);
    void ChangeRoomProperties(Room& room, const Table& changes);
    void Broadcast(const Room& room, const Message& message, int except = 0, bool mayBeLost = false);
    void SaveRoom(Room& room);
    void OnSaved(const std::string& name);
    void AdvanceMatch(Room& room);
    void StoreMatch(Room& room);
    bool GetFits(const Table& properties) const;

    std::string                   m_Node;
    Worker                        m_Worker;
    std::shared_ptr<const Config> m_Config;
    std::int64_t                  m_Now;

    std::unordered_map<LineId, Session>     m_Sessions;
    std::unordered_map<std::string, LineId> m_LinesByAccount;
    std::unordered_map<std::string, Room>   m_Rooms;
    std::vector<HeldJoin>                   m_HeldJoins;
    std::map<std::string, Table>            m_WatchedLobbies;  // the list of rooms that was sent last, by lobby
    RateLimit                               m_UnknownRooms{ 60 }, m_Matches{ SecondsOfDay }, m_CalledOff{ SecondsOfDay };
    RateLimit                               m_NewSpectators{ 60 };          // by room
    RateLimit                               m_Invites{ 60 };                // by sender and receiver
    RateLimit                               m_LoggedGames{ SecondsOfDay };  // accounts whose game can't join others

    // What accounts have sent over lines that are closed. Otherwise a new line could send a new burst.
    std::unordered_map<std::string, std::size_t> m_BytesBefore;

    std::deque<Request> m_FailedWrites;
    bool                m_IsRetrying = false, m_IsPolling = false, m_IsListing = false, m_IsSeeking = false;
};
