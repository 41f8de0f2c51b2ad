#pragma once

#include "engine/files/TemporaryFolder.h"
#include "engine/net/ConductedPacket.h"
#include "server/rooms/RoomHost.h"
#include "server/services/Api.h"

#include <functional>
#include <random>

// Faults of a player's connection. As with TCP, no message is lost completely, and their order stays.
struct LineWeather
{
    double delaySeconds  = 0.01;  // one way
    double jitterSeconds = 0;
    double lossPart      = 0;  // of the messages: each holds up all behind it until it has been sent again
};

std::string ReadScript(const std::string& name);  // of tests/scripts

struct ConductedGame
{
    std::filesystem::path folder;  // of its saves; its log and pictures lie beside it
    int                   process = 0, socket = -1;
    int                   exitCode = -1;  // 0: its script has played to the end
    LineWeather           weather;
    double                cutUntil  = 0;  // no message passes before
    double                busyUntil = 0;  // it does no frame before
    bool                  isInFrame = true;

    std::size_t bytesSent = 0, bytesReceived = 0;  // on its lines

    bool        GetIsRunning() const { return process != 0; }
    std::string ReadLog() const;
};

// Runs the server's services and several real games, all on one clock: frame by frame, faster than life, with the same faults for
// the same seed.
class Conductor
{
public:
    explicit Conductor(unsigned seed);
    ~Conductor();

    // The game plays the script: see ./play --help.
    ConductedGame& Start(const std::string& script, LineWeather weather = {});
    // In the same folder, after its end or Kill.
    void           StartAgain(ConductedGame& game, const std::string& script);
    void           Kill(ConductedGame& game);
    // Interrupts the connection for this time. Both sides only notice it after a while, as in reality.
    void           Cut(ConductedGame& game, double seconds) { game.cutUntil = std::max(game.cutUntil, m_Seconds + seconds); }

    // The game does no frame for this time, as while a slow device loads a scene. Its connection stays open.
    void Stall(ConductedGame& game, double seconds) { game.busyUntil = m_Seconds + seconds; }

    // Minimises the game for this time, as a player does who reads a message.
    void PutAway(ConductedGame& game, double seconds);

    // The server's node is killed, and another takes over its rooms from the database.
    void RestartServer();

    // Until `isDone`, or all games have ended. False if that takes longer than so many seconds of the games' time.
    [[nodiscard]] bool Run(double mostSeconds, const std::function<bool()>& isDone = [] { return false; });

    double        GetSeconds() const { return m_Seconds; }
    std::mt19937& GetRandom() { return m_Random; }

    // Each event of a game, as it is sent: its code and its table.
    std::function<void(const ConductedGame&, std::uint8_t, const Protocol::Table&)> onEvent;
    // Changes a game's messages to the server, like a player who has modified his game.
    std::function<void(ConductedGame&, Bytes&)>                                     tamper;

private:
    using Kind = ConductedPacket::Kind;

    struct Wire;
    struct Delivery
    {
        double                at;
        std::function<void()> arrive;
    };
    // One of a game's connections to the server's rooms
    struct Connection
    {
        ConductedGame* game;
        std::uint32_t  idInGame;
        double         lastUp = 0, lastDown = 0;  // when the newest message arrives
        double         heardDown = 0, beatAt = 0;
        bool           isOpen  = true;   // for the game
        bool           isKnown = false;  // to the server
    };

    void         Launch(ConductedGame& game, const std::string& script);
    void         Serve(ConductedGame& game, ConductedPacket::Item item);
    void         Answer(ConductedGame& game, const ConductedPacket::Item& request);
    void         Carry(LineId id, bool isUp, std::function<void()> arrive);
    void         Hand(ConductedGame& game, Kind kind, std::uint32_t id, Bytes bytes = {});
    void         SendUp(LineId id, Bytes message);
    void         SendDown(LineId id, const Bytes& message);
    void         HangUp(LineId id);
    void         WatchLines();
    void         StartNode();
    void         RunServer();
    void         RunJobs();
    void         End(ConductedGame& game);
    std::int64_t GetServerTime() const { return 1'800'000'000 + static_cast<std::int64_t>(m_Seconds); }
    double       GetLuck() { return std::uniform_real_distribution<>()(m_Random); }

    TemporaryFolder                                      m_Folder;
    std::mt19937                                         m_Random;
    double                                               m_Seconds = 0, m_TickedAt = 0;
    std::shared_ptr<const Config>                        m_Config;
    std::unique_ptr<Database>                            m_Database;
    Api                                                  m_Api;
    std::unique_ptr<RoomHost>                            m_Rooms;
    std::deque<std::pair<RoomHost::Job, RoomHost::Then>> m_Jobs;
    LineId                                               m_LastLine = 0;
    std::map<LineId, Connection>                         m_Connections;
    std::multimap<double, std::function<void()>>         m_Deliveries;
    std::vector<std::unique_ptr<ConductedGame>>          m_Games;
    std::map<ConductedGame*, ConductedPacket>            m_Packets;  // for the next frame
};
