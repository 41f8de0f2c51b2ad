#pragma once

#include "server/rooms/Filter.h"
#include "server/rooms/Room.h"

// The rooms and seats of all nodes, as one node sees them at one moment. It runs on a worker, never on the rooms' thread.
class Directory
{
public:
    static constexpr std::int64_t LeaseSeconds = 5;

    // Where a request has led.
    struct Placement
    {
        Protocol::RoomError      error = Protocol::RoomError::None;
        std::string              node;
        int                      number    = 0;  // of the seat; none for a spectator
        bool                     isCreated = false, isTakenOver = false;
        Room                     room;  // from its rows, with all players absent
        // Passed over by a search, because their players have an older game.
        std::vector<std::string> outdatedRooms;
    };

    struct JoinRequest
    {
        std::string     room;
        Protocol::Table game;  // of the player
        bool            returns = false, spectates = false;
    };

    struct Search
    {
        std::string              lobby;
        Filter                   filter;
        Protocol::Table          game;
        Protocol::Table          wanted;
        int                      maxPlayers = 0;  // 0 is any
        std::optional<RoomState> elseCreate;
    };

    Directory(Database& database, std::string node, std::int64_t now)
        : m_Database(database)
        , m_Node(std::move(node))
        , m_Now(now)
    {}

    // A node that starts has lost its memory: its rooms wait for their players like those of a dead node. False while another one of its
    // name is alive; after a crash, the last lease has to run out.
    [[nodiscard]] bool StartNode();
    void               StopNode();
    void               RenewLease();
    // Removes rooms whose node has been gone for longer than a seat lasts.
    void               RemoveOrphans(std::int64_t seatSeconds);

    Placement Create(const RoomState& state, const std::string& account);
    Placement Join(const JoinRequest& request, const std::string& account);
    Placement JoinRandom(const Search& search, const std::string& account);

    // False if another node has taken the room.
    [[nodiscard]] bool Save(const RoomState& state);
    void               FreeSeat(const std::string& room, const std::string& account);
    void               Remove(const std::string& room);

    Protocol::Table ListLobbies();
    Protocol::Table ListRooms(const std::string& lobby);

    // `line` tells one sign-in of an account from the next.
    void SetOnline(const std::string& account, const std::string& line);
    void SetRoom(const std::string& account, const std::string& line, const std::string& room);
    void SetOffline(const std::string& account, const std::string& line);

    // Players of this node whom an operator has blocked since they signed in.
    std::vector<std::string> FindBlocked();

private:
    void      DropForeignTimes();
    Placement Insert(const RoomState& state, const std::string& account);
    Placement Enter(const JoinRequest& request, const std::string& account);
    void      TakeSeat(Placement& placement, const std::string& account);
    void      LoadPlayers(Room& room);

    Database&    m_Database;
    std::string  m_Node;
    std::int64_t m_Now;
};
