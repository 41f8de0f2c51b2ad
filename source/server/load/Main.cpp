// Measures the real server on this machine: ./bench server [players]. Starts one on a single core, with a database of its own,
// and stops it at the end. It only uses local connections. With the address of an empty PostgreSQL database as a further
// argument, it also measures a second node.
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "protocol/RoomMessage.h"
#include "server/services/Config.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/connect.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/strand.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <csignal>
#include <fmt/format.h>
#include <fstream>
#include <sched.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace asio      = boost::asio;
namespace beast     = boost::beast;
namespace http      = beast::http;
namespace websocket = beast::websocket;
using asio::use_awaitable;
using Protocol::Kind;
using Protocol::Table;
using Socket = asio::ip::tcp::socket;
using Tls    = beast::ssl_stream<Socket>;
using Clock  = std::chrono::steady_clock;

namespace
{
constexpr std::size_t Payload         = 160;  // bytes of a relayed event
constexpr int         RelaySeconds    = 8;
constexpr int         RequestSeconds  = 4;
constexpr int         RequestLines    = 16;
constexpr int         PlayersPerLocal = 20'000;  // an address has a limited number of ports

double Now()
{
    return std::chrono::duration<double>(Clock::now().time_since_epoch()).count();
}

struct ServerOptions
{
    std::uint16_t port     = 18098;
    bool          hasTls   = false;
    std::string   database = "";
    const char*   node     = "main";
    int           core     = 0;
};

// The measured server, on one core.
class Server
{
public:
    Server(const std::filesystem::path& program, const std::filesystem::path& config, const ServerOptions& options)
        : m_Port(options.port)
    {
        Json settings                               = Json::parse(ReadTextFile(config).value(), nullptr, true, true);
        settings["limits"]["connectionsPerAddress"] = settings["limits"]["newAccountsPerHour"] = 10'000'000;
        settings["limits"]["requestsPerSecond"]                                                = 10'000'000;
        settings["limits"]["unknownRoomsPerMinute"]                                            = 10'000'000;
        settings["limits"]["seatSeconds"]                                                      = 1;
        if (!WriteFile(m_Folder / "Config.json", settings.dump()))
            throw std::runtime_error("no place for the server's data");

        m_Process = fork();
        if (m_Process != 0)
            return;
        cpu_set_t core;
        CPU_ZERO(&core);
        CPU_SET(options.core, &core);
        sched_setaffinity(0, sizeof(core), &core);
        const std::string data = m_Folder.GetPath(), file = m_Folder / "Config.json", number = std::to_string(m_Port);
        execl(program.c_str(), program.c_str(), "--data", data.c_str(), "--config", file.c_str(), "--port", number.c_str(),
              "--database", options.database.c_str(), "--node", options.node, options.hasTls ? "--public" : nullptr, nullptr);
        _exit(1);
    }
    ~Server()
    {
        kill(m_Process, SIGTERM);
        waitpid(m_Process, nullptr, 0);
    }
    Server(const Server&) = delete;

    std::uint16_t GetPort() const { return m_Port; }

    int GetMegabytes() const
    {
        std::ifstream statistics(fmt::format("/proc/{}/statm", m_Process));
        long          all = 0, resident = 0;
        statistics >> all >> resident;
        return static_cast<int>(resident * sysconf(_SC_PAGESIZE) / (1024 * 1024));
    }

    double GetProcessorSeconds() const
    {
        clockid_t clock{};
        timespec  time{};
        clock_getcpuclockid(m_Process, &clock);
        clock_gettime(clock, &time);
        return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
    }

private:
    TemporaryFolder m_Folder;
    std::uint16_t   m_Port;
    pid_t           m_Process = 0;
};
using Servers = std::vector<const Server*>;

// Runs the simulated players, on the other cores.
class Load
{
public:
    explicit Load(Servers servers)
        : m_Servers(std::move(servers))
    {
        m_Tls.set_verify_mode(asio::ssl::verify_none);
    }

    template <class Work>
    void Spawn(Work work)
    {
        Spawn(asio::make_strand(m_Context), std::move(work));
    }
    // All work for one connection must run on its strand.
    template <class Executor, class Work>
    void Spawn(const Executor& strand, Work work)
    {
        asio::co_spawn(strand, std::move(work), [this](const std::exception_ptr& error) {
            if (error && failures++ == 0)
                try
                {
                    std::rethrow_exception(error);
                }
                catch (const std::exception& first)
                {
                    problem = first.what();
                }
        });
    }

    // Returns when all work is finished.
    void Run()
    {
        std::vector<std::jthread> threads;
        for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency() / 2, 1U, 3U); ++i)
            threads.emplace_back([this] { m_Context.run(); });
        threads.clear();
        m_Context.restart();
    }

    const Servers& GetServers() const { return m_Servers; }
    std::uint16_t  GetPort(int player) const
    {
        return m_Servers[static_cast<std::size_t>(player) % m_Servers.size()]->GetPort();
    }

    template <class Stream>
    asio::awaitable<Stream> Connect(int player)
    {
        Socket socket(co_await asio::this_coro::executor);
        socket.open(asio::ip::tcp::v4());
        socket.bind({ asio::ip::make_address(fmt::format("127.0.0.{}", 1 + player / PlayersPerLocal)), 0 });
        co_await socket.async_connect({ asio::ip::make_address("127.0.0.1"), GetPort(player) }, use_awaitable);
        socket.set_option(asio::ip::tcp::no_delay(true));
        if constexpr (std::is_same_v<Stream, Tls>)
        {
            Tls tls(std::move(socket), m_Tls);
            co_await tls.async_handshake(asio::ssl::stream_base::client, use_awaitable);
            co_return tls;
        }
        else
            co_return socket;
    }

    std::atomic<int> failures = 0;
    std::string      problem;  // the first failure

private:
    Servers            m_Servers;
    asio::io_context   m_Context;
    asio::ssl::context m_Tls{ asio::ssl::context::tls_client };
};

asio::awaitable<Json> Ask(Socket& line, http::verb verb, const char* path, const std::string& token)
{
    http::request<http::string_body> request{ verb, path, 11 };
    request.set(http::field::host, "server");
    request.set(http::field::authorization, "Bearer " + token);
    request.body() = verb == http::verb::post ? "{}" : "";
    request.prepare_payload();
    co_await http::async_write(line, request, use_awaitable);
    beast::flat_buffer                buffer;
    http::response<http::string_body> response;
    co_await http::async_read(line, buffer, response, use_awaitable);
    if (response.result() != http::status::ok)
        throw std::runtime_error(response.body());
    co_return Json::parse(response.body());
}

void WaitUntilHealthy(Load& load)
{
    for (int tries = 0;; ++tries)
    {
        load.failures = 0;
        load.Spawn([&]() -> asio::awaitable<void> {
            Socket line = co_await load.Connect<Socket>(0);
            line.close();
        });
        load.Run();
        if (load.failures == 0)
            return;
        if (tries > 100)
            throw std::runtime_error("the server doesn't start");
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
}

void Print(const char* what, const std::string& measured, const char* target)
{
    fmt::print("{:<44}{:>34}   {}\n", what, measured, target);
    std::fflush(stdout);
}

std::vector<std::string> MakeAccounts(Load& load, int count)
{
    std::vector<std::string> tokens(static_cast<std::size_t>(count));
    std::atomic<int>         next = 0;
    for (int line = 0; line < RequestLines; ++line)
        load.Spawn([&]() -> asio::awaitable<void> {
            Socket socket = co_await load.Connect<Socket>(0);
            for (int i = next++; i < count; i = next++)
                tokens[static_cast<std::size_t>(i)] =
                    (co_await Ask(socket, http::verb::post, "/accounts/guest", ""))["token"].get<std::string>();
        });
    const double start = Now();
    load.Run();
    Print("Registrations", fmt::format("{:.0f}/s", count / (Now() - start)), "1,000/s with PostgreSQL, SQLite 460");
    return tokens;
}

void MeasureTokens(Load& load, const std::string& token)
{
    std::atomic<int> answers = 0;
    const double     end     = Now() + RequestSeconds;
    for (int line = 0; line < RequestLines; ++line)
        load.Spawn([&]() -> asio::awaitable<void> {
            Socket socket = co_await load.Connect<Socket>(0);
            for (; Now() < end; ++answers)
                co_await Ask(socket, http::verb::get, "/accounts/me", token);
        });
    load.Run();
    Print("Sign-ins by token", fmt::format("{}/s", answers / RequestSeconds), "5,000/s");
}

template <class Stream>
class Player
{
public:
    Player(Load& load, int number, std::string token)
        : m_Load(load)
        , m_Number(number)
        , m_Token(std::move(token))
    {}

    asio::awaitable<void> SignIn()
    {
        m_Line.emplace(co_await m_Load.Connect<Stream>(m_Number));
        m_Line->binary(true);
        co_await m_Line->async_handshake("server", "/rooms", use_awaitable);
        co_await Say(Kind::Hello, { { "token", m_Token }, { "version", Protocol::Version } });
        co_await Hear(Kind::Welcome);
    }

    bool GetIsConnected() const { return m_Line.has_value(); }
    auto GetStrand() { return m_Line->get_executor(); }

    // Opponents search in the same lobby, on one node.
    asio::awaitable<void> Search()
    {
        const std::string lobby = fmt::format("Ranked{}", m_Load.GetPort(m_Number));
        const Table       options{ { "lobby", lobby },
                                   { "maxPlayers", 2 },
                                   { "properties", Table{ { "C1", "true" }, { "C3", 4 } } },
                                   { "listed", Table{ { "C1", true }, { "C3", true } } } };
        co_await Say(Kind::JoinRandom,
                     { { "lobby", lobby }, { "filter", "C1 = \"true\" AND C3 = 4" }, { "options", options } });
        co_await Hear(Kind::Joined);
    }

    // Each message contains the time at which it was sent.
    asio::awaitable<void> Talk(double interval, double end)
    {
        asio::steady_timer timer(co_await asio::this_coro::executor);
        for (double next = Now() + interval * (m_Number % 97) / 97; next < end; next += interval)
        {
            timer.expires_at(
                Clock::time_point(std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(next))));
            co_await timer.async_wait(use_awaitable);
            Bytes        payload(Payload);
            const double now = Now();
            std::memcpy(payload.data(), &now, sizeof(now));
            co_await Say(Kind::RaiseEvent, { { "code", std::uint8_t(33) }, { "payload", std::move(payload) } });
        }
        co_await Say(Kind::RaiseEvent, { { "code", std::uint8_t(34) } });
    }

    asio::awaitable<void> Listen(std::vector<float>& delays)
    {
        for (;;)
        {
            const Table event = (co_await Hear(Kind::Event)).fields;
            const auto* sent  = event.Find<Bytes>("payload");
            if (!sent)
                co_return;
            double sentAt = 0;
            std::memcpy(&sentAt, sent->data(), sizeof(sentAt));
            delays.push_back(static_cast<float>(Now() - sentAt));
        }
    }

private:
    asio::awaitable<void> Say(Kind kind, Table fields)
    {
        const Bytes bytes = Protocol::Encode({ kind, std::move(fields) });
        co_await m_Line->async_write(asio::buffer(bytes), use_awaitable);
    }

    asio::awaitable<Protocol::Message> Hear(Kind kind)
    {
        for (;;)
        {
            beast::flat_buffer buffer;
            co_await m_Line->async_read(buffer, use_awaitable);
            const auto* first = static_cast<const std::byte*>(buffer.data().data());
            if (auto message = Protocol::DecodeMessage({ first, buffer.size() }); message && message->kind == kind)
                co_return std::move(*message);
            else if (message && message->kind == Kind::Refused)
                throw std::runtime_error("refused");
        }
    }

    Load&                                    m_Load;
    int                                      m_Number;
    std::string                              m_Token;
    std::optional<websocket::stream<Stream>> m_Line;
};

template <class Stream>
void MeasureRooms(Load& load, const std::vector<std::string>& tokens, int messagesPerSecond, const char* relayTarget)
{
    const int  count = static_cast<int>(tokens.size());
    const auto sum   = [&](auto measure) {
        double all = 0;
        for (const Server* server : load.GetServers())
            all += (server->*measure)();
        return all;
    };
    const double                                 empty = sum(&Server::GetMegabytes);
    std::vector<std::unique_ptr<Player<Stream>>> players;
    std::atomic<int>                             next = 0;
    for (int i = 0; i < count; ++i)
        players.push_back(std::make_unique<Player<Stream>>(load, i, tokens[static_cast<std::size_t>(i)]));
    // Only a few players at a time, as in reality.
    const auto forAll = [&](auto step) {
        next = 0;
        for (int line = 0; line < 4 * RequestLines; ++line)
            load.Spawn([&, step]() -> asio::awaitable<void> {
                for (int i = next++; i < count; i = next++)
                    co_await step(*players[static_cast<std::size_t>(i)]);
            });
        const double start = Now();
        load.Run();
        return count / (Now() - start);
    };
    const bool hasTls = std::is_same_v<Stream, Tls>;
    Print(hasTls ? "TLS connections with their sign-in" : "Connections with their sign-in",
          fmt::format("{:.0f}/s", forAll([](Player<Stream>& player) { return player.SignIn(); })), hasTls ? "200/s" : "");
    Print("Memory for each of them", fmt::format("{:.0f} KB", 1024.0 * (sum(&Server::GetMegabytes) - empty) / count),
          hasTls ? "100 KB: 30,000 in 3 GB" : "");
    Print("Searches in one lobby", fmt::format("{:.0f}/s", forAll([](Player<Stream>& player) { return player.Search(); })),
          "800/s");

    std::vector<std::vector<float>> heard(players.size());
    const double                    end = Now() + RelaySeconds, interval = static_cast<double>(count) / messagesPerSecond;
    for (std::size_t i = 0; i < players.size(); ++i)
    {
        if (!players[i]->GetIsConnected())
            continue;
        load.Spawn(players[i]->GetStrand(), [&, i] { return players[i]->Talk(interval, end); });
        load.Spawn(players[i]->GetStrand(), [&, i] { return players[i]->Listen(heard[i]); });
    }
    const double before = sum(&Server::GetProcessorSeconds);
    load.Run();
    const double       busy = sum(&Server::GetProcessorSeconds) - before;
    std::vector<float> delays;
    for (const std::vector<float>& one : heard)
        delays.insert(delays.end(), one.begin(), one.end());
    std::ranges::sort(delays);
    const auto at = [&](double part) {
        return delays.empty() ? 0.0 : 1000.0 * delays[static_cast<std::size_t>(part * (delays.size() - 1))];
    };
    Print(hasTls ? "Relay with TLS" : "Relay without TLS",
          fmt::format("{}/s: median {:.1f}, p99 {:.0f} ms", delays.size() / RelaySeconds, at(0.5), at(0.99)), relayTarget);
    // Each node has its own core.
    Print("Relay, if their cores did nothing else", fmt::format("{:.0f}/s", delays.size() * load.GetServers().size() / busy),
          "");
    if (load.failures > 0)
        fmt::print("{} players failed, the first of them with: {}\n", load.failures.load(), load.problem);
}

void MeasureNodes(const std::filesystem::path& program, const std::filesystem::path& config, int players,
                  const std::string& database)
{
    const Server first(program, config, { .database = database, .node = "a" });
    Load         one({ &first });
    WaitUntilHealthy(one);
    fmt::print("{} players, one node on one core, PostgreSQL\n", players);
    const std::vector<std::string> tokens = MakeAccounts(one, players);
    MeasureTokens(one, tokens[0]);
    MeasureRooms<Socket>(one, tokens, 10'000, "");

    const Server second(program, config, { .port = 18099, .database = database, .node = "b", .core = 1 });
    Load         newcomer({ &second }), two({ &first, &second });
    WaitUntilHealthy(newcomer);
    fmt::print("{} players, two nodes on a core each, PostgreSQL\n", players);
    MeasureRooms<Socket>(two, tokens, 20'000, "");
}
}

int main(int count, char** words)
{
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "ArdentiaServer";
    const std::filesystem::path config  = count > 1 ? words[1] : "content/Server/Config.json";
    const int                   players = count > 2 ? std::max(std::atoi(words[2]), 2) / 2 * 2 : 2000;
    rlimit                      files{};
    getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);

    if (count > 3)
    {
        MeasureNodes(program, config, players, words[3]);
        return 0;
    }

    fmt::print("{} players, the server on one core, SQLite\n", players);
    for (const bool hasTls : { false, true })
    {
        const Server server(program, config, { .hasTls = hasTls });
        Load         load({ &server });
        WaitUntilHealthy(load);
        if (hasTls)
        {
            // Creating the accounts also uses TLS, so only a few are created at a time.
            std::vector<std::string> tokens(static_cast<std::size_t>(players));
            std::atomic<int>         next = 0;
            for (int line = 0; line < RequestLines; ++line)
                load.Spawn([&]() -> asio::awaitable<void> {
                    Tls socket = co_await load.Connect<Tls>(0);
                    for (int i = next++; i < players; i = next++)
                    {
                        http::request<http::string_body> request{ http::verb::post, "/accounts/guest", 11 };
                        request.prepare_payload();
                        co_await http::async_write(socket, request, use_awaitable);
                        beast::flat_buffer                buffer;
                        http::response<http::string_body> response;
                        co_await http::async_read(socket, buffer, response, use_awaitable);
                        tokens[static_cast<std::size_t>(i)] = Json::parse(response.body())["token"].get<std::string>();
                    }
                });
            load.Run();
            MeasureRooms<Tls>(load, tokens, 10'000, "10,000/s: median 1, p99 100 ms");
            continue;
        }
        const std::vector<std::string> tokens = MakeAccounts(load, players);
        MeasureTokens(load, tokens[0]);
        MeasureRooms<Socket>(load, tokens, 20'000, "30,000/s: p99 30 ms");
    }
    return 0;
}
