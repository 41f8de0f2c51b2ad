#pragma once

#include <filesystem>
#include <memory>
#include <mutex>
#include <nlohmann/json.hpp>

using Json = nlohmann::json;

constexpr std::int64_t SecondsOfDay = 24 * 60 * 60;

// content/Server/Config.json, which explains each value.
struct Config
{
    struct Limits
    {
        int messagesPerSecond = 0, bytesPerSecond = 0, queuedBytes = 0, propertyBytes = 0;
        int helloSeconds = 0, silenceSeconds = 0, seatSeconds = 0, spectators = 0;
        int saveBytes = 0, requestsPerSecond = 0, unknownRoomsPerMinute = 0;
        int newAccountsPerHour = 0, connectionsPerAddress = 0, wrongPasswordsPerMinute = 0, analyticsBytesPerDay = 0;

        // Optional, because older files lack them.
        int          guestBytes = 2 << 20, passwordsPerMinute = 30, transferBytes = 64 << 20;
        int          leastMatchSeconds = 120, winsPerDay = 50, matchesPerDay = 200;
        int          highlightsDays = 30, guestDays = 365, matchDays = 90;
        std::int64_t databaseBytes = 20LL << 30, analyticsBytes = 4LL << 30;
    };

    struct League
    {
        std::int64_t firstStart = 0, seconds = 0;
        int          bucketSize = 0, promotionRankLimit = 0, demotionRankLimit = 0;
        int          minimumScoreToRankUp = 0, minimumScoreToEnterGullyLeague = 0;
        Json         rankBaseRewardData;
    };

    // The most by which one verdict can raise a score.
    struct Allowance
    {
        int win = 0, other = 0;
    };

    struct Prize
    {
        int mp = 0, mc = 0;
    };

    // The prize of a match between two players, by its type.
    struct Duel
    {
        std::int32_t type = 0;
        Prize        win, tie, loss;
    };

    Limits             limits;
    League             league;
    Allowance          trophyAllowance, scoreAllowance;
    std::vector<Prize> teamMatchPrizes;
    std::vector<Duel>  duelPrizes;
    int                teamMatchesForReward = 0;
    Json               liveEvents, remote;
    Json               kit;        // main configuration of the in-house backend; optional
    Json               analytics;  // keys; optional

    // Throws an exception that explains the mistake.
    static Config                   Parse(std::string_view text);
    // Explains all mistakes of a valid configuration with which the server can run, but not as it was meant.
    static std::vector<std::string> FindMistakes(std::string_view text, std::int64_t now);
};

// The current content of the configuration file. Thread-safe.
class ConfigFile
{
public:
    explicit ConfigFile(std::filesystem::path file);  // throws if it can't be used

    std::shared_ptr<const Config> Get() const;
    // Reads the file again if it has changed. If it can't be used, that is logged, and the old configuration stays.
    void                          Refresh();

private:
    void Read();

    std::filesystem::path           m_File;
    std::filesystem::file_time_type m_Written;
    std::shared_ptr<const Config>   m_Config;
    mutable std::mutex              m_Mutex;
};
