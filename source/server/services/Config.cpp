#include "server/services/Config.h"

#include "engine/Log.h"
#include "engine/files/Files.h"

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Config::Limits, messagesPerSecond, bytesPerSecond, queuedBytes, propertyBytes, helloSeconds,
                                   silenceSeconds, seatSeconds, spectators, saveBytes, requestsPerSecond, unknownRoomsPerMinute,
                                   newAccountsPerHour, connectionsPerAddress, wrongPasswordsPerMinute, analyticsBytesPerDay)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Config::League, firstStart, seconds, bucketSize, promotionRankLimit, demotionRankLimit,
                                   minimumScoreToRankUp, minimumScoreToEnterGullyLeague, rankBaseRewardData)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Config::Allowance, win, other)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Config::Prize, mp, mc)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Config::Duel, type, win, tie, loss)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Config, limits, league, trophyAllowance, scoreAllowance, duelPrizes, teamMatchPrizes,
                                   teamMatchesForReward, liveEvents, remote)

Config Config::Parse(std::string_view text)
{
    constexpr bool Throws = true, SkipsComments = true;
    const Json     json   = Json::parse(text, nullptr, Throws, SkipsComments);
    Config         config = json.get<Config>();
    config.kit            = json.value("kit", Json::object());
    config.analytics      = json.value("analytics", Json::object());
    // Read now, or a mistake would show only when a league ends and nobody gets his rewards.
    for (const Json& table : config.league.rankBaseRewardData)
    {
        table.at("leagueRankList").get<std::vector<int>>();
        for (const Json& band : table.at("rewardData"))
            if (band.at("startRank").get<int>() > band.at("endRank").get<int>() || !band.at("rewardList").is_array())
                throw std::runtime_error("a league's reward needs a startRank up to its endRank, and a rewardList");
    }
    if (config.league.seconds <= 0 || config.league.bucketSize <= 0 || !config.remote.is_object())
        throw std::runtime_error("a league needs a length and a bucket size, and \"remote\" must be an object");
    return config;
}

ConfigFile::ConfigFile(std::filesystem::path file)
    : m_File(std::move(file))
{
    Read();
}

std::shared_ptr<const Config> ConfigFile::Get() const
{
    const std::lock_guard lock(m_Mutex);
    return m_Config;
}

void ConfigFile::Refresh()
{
    std::error_code ignored;
    if (std::filesystem::last_write_time(m_File, ignored) == m_Written)
        return;
    try
    {
        Read();
        Log::Info(m_File.string() + " was read again.");
    }
    catch (const std::exception& error)
    {
        Log::Error(m_File.string() + " can't be used: " + error.what() + ". The last configuration stays.");
    }
}

void ConfigFile::Read()
{
    std::error_code ignored;
    m_Written                             = std::filesystem::last_write_time(m_File, ignored);
    const std::optional<std::string> text = ReadTextFile(m_File);
    if (!text)
        throw std::runtime_error("there is no configuration " + m_File.string());
    auto                  config = std::make_shared<const Config>(Config::Parse(*text));
    const std::lock_guard lock(m_Mutex);
    m_Config = std::move(config);
}
