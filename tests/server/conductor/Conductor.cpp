#include "tests/server/conductor/Conductor.h"

#include "engine/files/Files.h"

#include <csignal>
#include <fcntl.h>
#include <sodium.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

using Protocol::Table;

namespace
{
constexpr double FrameSeconds        = 1.0 / 60;
constexpr double SecondsBetweenTicks = 0.1;
constexpr double ResendSeconds       = 0.2;  // until a lost message is sent again, beside the way there and back
constexpr double HeartbeatSeconds    = 5;    // as of a game's real line
constexpr double LongestSilence      = 20;
constexpr double LongestConnecting   = 10;

// Random numbers for the server's ids and names of rooms, so that the same seed gives the same match.
std::mt19937 s_ServerLuck;

randombytes_implementation MakeRepeatableLuck()
{
    randombytes_implementation luck{};
    luck.implementation_name = [] { return "conducted"; };
    luck.random              = [] { return static_cast<std::uint32_t>(s_ServerLuck()); };
    luck.buf                 = [](void* buffer, std::size_t size) {
        for (std::size_t i = 0; i < size; ++i)
            static_cast<std::uint8_t*>(buffer)[i] = static_cast<std::uint8_t>(s_ServerLuck());
    };
    return luck;
}

std::string TakeWord(std::string_view& text)
{
    const std::size_t end = text.find('\n');
    std::string       word(text.substr(0, end));
    text.remove_prefix(end + 1);
    return word;
}
}

// A game's line, as the server holds it
struct Conductor::Wire : Line
{
    Wire(Conductor& owner, LineId line)
        : conductor(owner)
        , id(line)
    {}
    void Send(Bytes message, bool) override { conductor.SendDown(id, message); }
    void Close() override
    {
        conductor.Carry(id, false, [&owner = conductor, line = id] {
            if (const auto found = owner.m_Connections.find(line); found != owner.m_Connections.end())
                owner.Hand(*found->second.game, Kind::CloseLine, found->second.idInGame);
        });
    }

    Conductor& conductor;
    LineId     id;
};

std::string ReadScript(const std::string& name)
{
    return ReadTextFile(std::filesystem::path(SCRIPT_FOLDER) / (name + ".script")).value();
}

std::string ConductedGame::ReadLog() const
{
    return ReadTextFile(folder / "log").value_or("");
}

Conductor::Conductor(unsigned seed)
    : m_Random(seed)
    , m_Config(std::make_shared<Config>(Config::Parse(ReadTextFile(SERVER_CONFIG).value())))
    , m_Database(Database::Open((m_Folder / "server.sqlite").string()))
    , m_Api(m_Folder / "public", m_Folder / "analytics")
{
    static randombytes_implementation luck = MakeRepeatableLuck();
    randombytes_set_implementation(&luck);
    s_ServerLuck.seed(seed);
    Migrate(*m_Database);
    m_Database->SetWaitsForDisk(false);
    StartNode();
}

Conductor::~Conductor()
{
    for (const std::unique_ptr<ConductedGame>& game : m_Games)
        if (game->GetIsRunning())
            Kill(*game);
    // Keeps logs and pictures of the games, for debugging
    if (const char* folder = std::getenv("KEEP_GAMES"))
        std::filesystem::copy(m_Folder.GetPath(), folder,
                              std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
}

void Conductor::StartNode()
{
    Directory directory(*m_Database, "main", GetServerTime());
    directory.StopNode();
    if (!directory.StartNode())
        throw std::runtime_error("The node doesn't start");
    m_Rooms = std::make_unique<RoomHost>(
        "main",
        [this](RoomHost::Job job, RoomHost::Then onFailed) { m_Jobs.emplace_back(std::move(job), std::move(onFailed)); },
        m_Config, GetServerTime());
}

void Conductor::RestartServer()
{
    m_Jobs.clear();
    for (const auto& [id, connection] : std::exchange(m_Connections, {}))
        if (connection.isOpen)
            Hand(*connection.game, Kind::CloseLine, connection.idInGame);
    StartNode();
}

ConductedGame& Conductor::Start(const std::string& script, LineWeather weather)
{
    auto game     = std::make_unique<ConductedGame>();
    game->folder  = m_Folder / std::to_string(m_Games.size());
    game->weather = weather;
    std::filesystem::create_directories(game->folder / "saves");
    // Buttons, which a script can tap
    (void)WriteFile(game->folder / "saves/preferences.json", R"({ "GameControlls": 0 })");
    m_Games.push_back(std::move(game));
    Launch(*m_Games.back(), script);
    return *m_Games.back();
}

void Conductor::StartAgain(ConductedGame& game, const std::string& script)
{
    Launch(game, script);
}

void Conductor::Launch(ConductedGame& game, const std::string& script)
{
    (void)WriteFile(game.folder / "script", script);
    int sockets[2];
    if (socketpair(AF_UNIX, SOCK_STREAM, 0, sockets) != 0)
        throw std::runtime_error("No socket for a game");
    fcntl(sockets[0], F_SETFD, FD_CLOEXEC);
    const std::string folder = game.folder.string(), socket = std::to_string(sockets[1]),
                      seed = std::to_string(m_Random() % 1000);

    game.exitCode  = -1;
    game.isInFrame = true;
    game.busyUntil = 0;
    game.process   = fork();
    if (game.process == 0)
    {
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        const int log = open((folder + "/log").c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600);
        dup2(log, STDOUT_FILENO);
        dup2(log, STDERR_FILENO);
        if (chdir(folder.c_str()) == 0)
            execl(GAME_PROGRAM, GAME_PROGRAM, std::getenv("PICTURES") ? "--offscreen" : "--headless", "--conducted",
                  socket.c_str(), "--data", "saves", "--seed", seed.c_str(), "--server", "http://127.0.0.1:1", "--developer",
                  "--script", "script", nullptr);
        _exit(127);
    }
    close(sockets[1]);
    game.socket = sockets[0];
}

void Conductor::Kill(ConductedGame& game)
{
    if (!game.GetIsRunning())
        return;  // process 0 would be this test itself
    kill(game.process, SIGKILL);
    End(game);
}

void Conductor::End(ConductedGame& game)
{
    int status = 0;
    waitpid(game.process, &status, 0);
    game.exitCode = WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
    close(game.socket);
    game.process = 0;
    game.socket  = -1;
    m_Packets.erase(&game);
    // Messages that it had already sent still arrive.
    for (auto& [id, connection] : m_Connections)
        if (connection.game == &game && connection.isOpen)
            HangUp(id);
}

void Conductor::PutAway(ConductedGame& game, double seconds)
{
    Hand(game, Kind::Minimise, 1);
    m_Deliveries.emplace(m_Seconds + seconds, [this, &game] { Hand(game, Kind::Minimise, 0); });
}

bool Conductor::Run(double mostSeconds, const std::function<bool()>& isDone)
{
    const double end = m_Seconds + mostSeconds;
    while (!isDone())
    {
        // Only here, where every game is in a frame
        if (m_Seconds > end)
            return false;
        bool isAnyRunning = false;
        for (const std::unique_ptr<ConductedGame>& game : m_Games)
        {
            if (!game->GetIsRunning())
                continue;
            if (!game->isInFrame)
            {
                isAnyRunning = true;
                continue;
            }
            // The game has done its last frame, or is loading before its first.
            std::optional<ConductedPacket> packet = ConductedPacket::Read(game->socket);
            if (!packet)
            {
                End(*game);
                continue;
            }
            isAnyRunning = true;
            for (ConductedPacket::Item& item : packet->items)
                Serve(*game, std::move(item));
        }
        if (!isAnyRunning)
            return true;

        m_Seconds += FrameSeconds;
        RunServer();
        while (!m_Deliveries.empty() && m_Deliveries.begin()->first <= m_Seconds)
            m_Deliveries.extract(m_Deliveries.begin()).mapped()();
        for (const std::unique_ptr<ConductedGame>& game : m_Games)
        {
            game->isInFrame = game->busyUntil <= m_Seconds;
            if (game->isInFrame && game->GetIsRunning())
            {
                ConductedPacket packet = std::exchange(m_Packets[game.get()], {});
                packet.frameSeconds    = FrameSeconds;
                (void)packet.Write(game->socket);  // if the game has ended, the next read notices it
            }
        }
    }
    return true;
}

void Conductor::RunServer()
{
    RunJobs();
    WatchLines();
    if (m_Seconds - m_TickedAt < SecondsBetweenTicks)
        return;
    const std::int64_t before = GetServerTime();
    m_TickedAt                = m_Seconds;
    m_Rooms->OnTick(before, m_Config);
    if (before % 2 == 0)
        Directory(*m_Database, "main", before).RenewLease();
    RunJobs();
}

void Conductor::RunJobs()
{
    for (; !m_Jobs.empty(); m_Jobs.pop_front())
        if (const RoomHost::Then then = m_Jobs.front().first(*m_Database))
            then();
}

void Conductor::Serve(ConductedGame& game, ConductedPacket::Item item)
{
    if (item.kind == Kind::Request)
        return Answer(game, item);

    auto connection = std::ranges::find_if(
        m_Connections, [&](const auto& entry) { return entry.second.game == &game && entry.second.idInGame == item.id; });
    if (item.kind == Kind::OpenLine)
    {
        const LineId id   = ++m_LastLine;
        m_Connections[id] = { .game = &game, .idInGame = item.id, .heardDown = m_Seconds, .beatAt = m_Seconds };
        Carry(id, true, [this, id] {
            if (const auto opened = m_Connections.find(id); opened != m_Connections.end())
            {
                opened->second.isKnown = true;
                m_Rooms->OnOpened(id, std::make_shared<Wire>(*this, id));
                Carry(id, false, [this, id] {
                    if (const auto known = m_Connections.find(id); known != m_Connections.end())
                        Hand(*known->second.game, Kind::OpenLine, known->second.idInGame);
                });
            }
        });
    }
    else if (connection != m_Connections.end() && item.kind == Kind::Message)
        SendUp(connection->first, item.bytes);
    else if (connection != m_Connections.end() && item.kind == Kind::CloseLine)
        HangUp(connection->first);
}

void Conductor::HangUp(LineId id)
{
    m_Connections.at(id).isOpen = false;
    Carry(id, true, [this, id] {
        m_Rooms->OnClosed(id);
        RunJobs();
        m_Connections.erase(id);
    });
}

void Conductor::Answer(ConductedGame& game, const ConductedPacket::Item& request)
{
    std::string_view text = AsText(request.bytes);
    HttpRequest      asked{ .method = TakeWord(text), .path = TakeWord(text), .token = TakeWord(text), .address = game.folder };
    asked.body        = text;
    const auto   luck = [&] { return game.weather.delaySeconds + game.weather.jitterSeconds * GetLuck(); };
    const double at   = m_Seconds + luck();
    const bool   fits = at >= game.cutUntil;
    m_Deliveries.emplace(fits ? at : at + LongestConnecting, [this, &game, fits, id = request.id, asked, back = luck()] {
        std::string answer;
        if (fits)
        {
            const HttpResponse response = m_Api.Serve(asked, *m_Database, *m_Config, GetServerTime());
            answer                      = std::to_string(response.status) + "\n" + response.body;
        }
        m_Deliveries.emplace(m_Seconds + back, [this, &game, id, answer] {
            Hand(game, Kind::Answer, id, { AsBytes(answer).begin(), AsBytes(answer).end() });
        });
    });
}

// Keeps the order, and waits until the connection is back
void Conductor::Carry(LineId id, bool isUp, std::function<void()> arrive)
{
    const auto found = m_Connections.find(id);
    if (found == m_Connections.end())
        return;
    Connection&        connection = found->second;
    const LineWeather& weather    = connection.game->weather;
    double&            last       = isUp ? connection.lastUp : connection.lastDown;
    double             at         = m_Seconds + weather.delaySeconds + weather.jitterSeconds * GetLuck();
    if (GetLuck() < weather.lossPart)
        at += ResendSeconds + 2 * weather.delaySeconds;
    if (at < connection.game->cutUntil)
        at = connection.game->cutUntil + ResendSeconds + weather.delaySeconds;
    last = std::max(last, at);
    m_Deliveries.emplace(last, std::move(arrive));  // equal times keep their order
}

void Conductor::SendUp(LineId id, Bytes message)
{
    Connection& connection = m_Connections.at(id);
    if (tamper)
        tamper(*connection.game, message);
    connection.game->bytesSent += message.size();
    if (onEvent)
        if (const auto decoded = Protocol::DecodeMessage(message); decoded && decoded->kind == Protocol::Kind::RaiseEvent)
            if (const Table* payload = decoded->fields.Find<Table>("payload"))
                onEvent(*connection.game, decoded->fields.Get<std::uint8_t>("code"), *payload);
    Carry(id, true, [this, id, message] {
        m_Rooms->OnMessage(id, Protocol::DecodeMessage(message), message.size());
        RunJobs();
    });
}

void Conductor::SendDown(LineId id, const Bytes& message)
{
    if (const auto found = m_Connections.find(id); found != m_Connections.end())
        found->second.game->bytesReceived += message.size();
    Carry(id, false, [this, id, message] {
        const auto found = m_Connections.find(id);
        if (found == m_Connections.end() || !found->second.isOpen)
            return;
        found->second.heardDown = m_Seconds;
        Hand(*found->second.game, Kind::Message, found->second.idInGame, message);
    });
}

// Does what a game's real connection does by itself: sends heartbeats, and gives up after a while.
void Conductor::WatchLines()
{
    for (auto& [id, connection] : m_Connections)
    {
        if (!connection.isOpen)
            continue;
        if (m_Seconds - connection.heardDown > (connection.isKnown ? LongestSilence : LongestConnecting))
        {
            connection.isOpen = false;
            Hand(*connection.game, Kind::CloseLine, connection.idInGame);
        }
        else if (connection.isKnown && m_Seconds - connection.beatAt > HeartbeatSeconds)
        {
            connection.beatAt = m_Seconds;
            SendUp(id, Protocol::Encode({ Protocol::Kind::Ping, {} }));
        }
    }
}

void Conductor::Hand(ConductedGame& game, Kind kind, std::uint32_t id, Bytes bytes)
{
    if (game.GetIsRunning())
        m_Packets[&game].items.push_back({ kind, id, std::move(bytes) });
}
