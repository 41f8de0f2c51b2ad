#include "engine/Log.h"
#include "engine/Words.h"
#include "server/Node.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Secrets.h"
#include "server/net/Certificate.h"
#include "server/services/CloudSaves.h"
#include "server/services/Social.h"

#include <csignal>
#include <fmt/chrono.h>
#include <fstream>
#include <iostream>
#include <sys/resource.h>
#include <sys/stat.h>

namespace
{
constexpr const char* Help = R"(The server of Ardentia Cricket. source/server/README.md tells how to run it.
  --data FOLDER         for its database, certificate and analytics
  --port NUMBER         8017 unless given; 0 takes a free one
  --public              listen outside this machine, with TLS
  --certificate FILE    key and chain as PEM, in place of one of its own
  --database ADDRESS    postgresql://..., shared with other nodes
  --node NAME           this node's name among them
  --proxy ADDRESS       of the nginx in front, whose forwarded addresses are believed
  --config FILE         limits, leagues and the game's remote configuration
  --files FOLDER        what games download
In place of serving:
  mail PLAYER HEADING TEXT [REWARDS]  writes to a player's inbox; rewards are a JSON list
  password LOGIN                      sets the password that it reads from the standard input
  restore PLAYER                      puts the last backup that his game has sent in the place of his progress
  block PLAYER, unblock PLAYER
PLAYER is the UID that the player's profile shows, or his short code. Give the --data or --database of the server that runs.
)";

struct Arguments
{
    std::map<std::string, std::string> switches{
        { "--data", "." },    { "--port", "8017" }, { "--certificate", "" },       { "--database", "" },
        { "--node", "main" }, { "--proxy", "" },    { "--config", "Config.json" }, { "--files", "" }
    };
    std::vector<std::string> command;
    bool                     isPublic = false, wantsHelp = false;
};

Arguments ReadArguments(std::span<char*> words)
{
    Arguments arguments;
    for (std::size_t i = 0; i < words.size(); ++i)
    {
        const std::string word = words[i];
        if (word == "--public" || word == "--help")
            (word == "--public" ? arguments.isPublic : arguments.wantsHelp) = true;
        else if (!word.starts_with("--"))
            arguments.command.push_back(word);
        else if (!arguments.switches.contains(word) || i + 1 == words.size())
            throw std::runtime_error(word + " is no switch, or lacks its value; --help lists them");
        else
            arguments.switches[word] = words[++i];
    }
    return arguments;
}

std::uint16_t ReadPort(const std::string& text)
{
    const std::optional<std::uint16_t> port = ReadNumber<std::uint16_t>(text);
    if (!port)
        throw std::runtime_error(text + " is no port");
    return *port;
}

// On systems with IPv6, its "any" address also accepts IPv4.
bool GetHasIpv6()
{
    return std::ifstream("/proc/net/if_inet6").peek() != std::ifstream::traits_type::eof();
}

std::string GetDatabase(const Arguments& arguments)
{
    const std::string& shared = arguments.switches.at("--database");
    return shared.empty() ? (std::filesystem::path(arguments.switches.at("--data")) / "server.sqlite").string() : shared;
}

Node::Options MakeOptions(const Arguments& arguments)
{
    const auto                  get  = [&](const char* name) { return arguments.switches.at(name); };
    const std::filesystem::path data = get("--data");
    std::filesystem::create_directories(data);
    if (!GetIsRoomName(get("--node")))
        throw std::runtime_error("A node's name is one plain word");

    Node::Options options{ .name            = get("--node"),
                           .database        = GetDatabase(arguments),
                           .config          = get("--config"),
                           .publicFolder    = get("--files"),
                           .analyticsFolder = data / "analytics",
                           .gateway         = { .port        = ReadPort(get("--port")),
                                                .certificate = get("--certificate"),
                                                .proxy       = get("--proxy"),
                                                .threads     = std::max(1U, std::thread::hardware_concurrency() / 2) } };
    if (arguments.isPublic)
        options.gateway.address = GetHasIpv6() ? "::" : "0.0.0.0";
    if (arguments.isPublic && options.gateway.certificate.empty())
    {
        options.gateway.certificate = data / "certificate.pem";
        if (!std::filesystem::exists(options.gateway.certificate))
            Certificate::Make(options.gateway.certificate);
    }
    return options;
}

std::string FindPlayer(Database& database, const std::string& named)
{
    std::string account = Accounts::Find(database, named);
    if (account.empty())
        throw std::runtime_error("There is no player " + named + " in this database");
    return account;
}

// For commands. SQLite would create a file that isn't there.
std::unique_ptr<Database> OpenExisting(const std::string& address)
{
    if (address.find("://") == std::string::npos && !std::filesystem::exists(address))
        throw std::runtime_error("There is no database " + address + ". Give the --data or --database of the server that runs");
    return Database::Open(address);
}

void RunCommand(const std::vector<std::string>& words, Database& database)
{
    // A server that runs needs the tables as they are.
    if (GetVersion(database) != NewestVersion)
        throw std::runtime_error("No server of this version has run on this database. Restart it first, or correct --data or "
                                 "--database");
    const std::string& verb = words[0];
    if (verb == "mail" && (words.size() == 4 || words.size() == 5))
    {
        const Json rewards = words.size() == 5 ? ParseJson(words[4]).value_or(Json()) : Json::array();
        if (const std::string mistake = Inbox::FindMistake(rewards); !mistake.empty())
            throw std::runtime_error(mistake);
        Inbox::Post(database, FindPlayer(database, words[1]), Secrets::MakeId(), words[2], words[3], rewards);
        std::cout << "Sent.\n";
    }
    else if (verb == "password" && words.size() == 2)
    {
        std::string password;
        if (!std::getline(std::cin, password) || password.size() < Accounts::ShortestPassword)
            throw std::runtime_error("A password has at least 8 characters");
        if (!Accounts::SetPassword(database, words[1], password))
            throw std::runtime_error("There is no login " + words[1]);
        std::cout << "The password is set. All devices of " << words[1] << " have to sign in again.\n";
    }
    else if (verb == "restore" && words.size() == 2)
    {
        if (!CloudSaves::Restore(database, FindPlayer(database, words[1])))
            throw std::runtime_error("There is no backup of " + words[1] + " that can be used");
        std::cout << "Restored.\n";
    }
    else if ((verb == "block" || verb == "unblock") && words.size() == 2 &&
             Accounts::SetBlocked(database, FindPlayer(database, words[1]), verb == "block"))
        std::cout << (verb == "block" ? "Blocked.\n" : "Unblocked.\n");
    else
        throw std::runtime_error("There is no such command; --help lists them");
}

void AllowManyConnections()
{
    if (rlimit files{}; getrlimit(RLIMIT_NOFILE, &files) == 0)
    {
        files.rlim_cur = files.rlim_max;
        setrlimit(RLIMIT_NOFILE, &files);
    }
}

// Every day from a week before. The server doesn't read a renewed file by itself.
class CertificateWatch
{
public:
    explicit CertificateWatch(std::filesystem::path file)
        : m_File(std::move(file))
        , m_End(m_File.empty() ? std::numeric_limits<std::int64_t>::max() : Certificate::GetEnd(m_File))
    {}

    void Look(std::int64_t now)
    {
        constexpr std::int64_t Day = 24 * 3600, Week = 7 * Day;
        if (now < m_End - Week || std::exchange(m_WarnedOn, now / Day) == now / Day)
            return;
        Log::Warning(fmt::format(
            "The certificate {} {} on {:%F}. Renew it, and restart the server: without its #KEY, games refuse an old one.",
            m_File.string(), now < m_End ? "ends" : "ended", fmt::gmtime(m_End)));
    }

private:
    std::filesystem::path m_File;
    std::int64_t          m_End, m_WarnedOn = 0;
};

void Serve(const Node::Options& options)
{
    // Blocked before any thread starts, so that only the main thread receives these signals.
    sigset_t stops;
    sigemptyset(&stops);
    sigaddset(&stops, SIGINT);
    sigaddset(&stops, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &stops, nullptr);
    std::signal(SIGPIPE, SIG_IGN);
    Log::ShowTimes();
    AllowManyConnections();

    Node       node(options);
    const bool hasTls = !options.gateway.certificate.empty();
    Log::Info(fmt::format("Node {} listens on {}://{}:{}", options.name, hasTls ? "https" : "http",
                          options.gateway.address == "::" ? "[::]" : options.gateway.address, node.GetPort()));
    if (hasTls)
        Log::Info(fmt::format("Players join with: ./play --server 'https://HOST:{}#{}'", node.GetPort(),
                              Certificate::GetPin(options.gateway.certificate)));

    CertificateWatch   certificate(options.gateway.certificate);
    constexpr timespec TickTime{ .tv_sec = 0, .tv_nsec = 100'000'000 };
    while (sigtimedwait(&stops, nullptr, &TickTime) < 0)
    {
        node.Tick();
        certificate.Look(GetUnixSeconds());
    }
    Log::Info("Stopping.");
}
}

int main(int count, char** words)
{
    try
    {
        umask(0077);  // only the server's user may read new files, because the database contains players' saves
        const Arguments arguments = ReadArguments({ words + 1, words + count });
        if (arguments.wantsHelp)
            std::cout << Help;
        else if (arguments.command.empty())
            Serve(MakeOptions(arguments));
        else
            RunCommand(arguments.command, *OpenExisting(GetDatabase(arguments)));
        return 0;
    }
    catch (const std::exception& error)
    {
        Log::Error(std::string(error.what()) + ".");
        return 1;
    }
}
