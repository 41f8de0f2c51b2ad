#include "modes/legend/PrematchVideos.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/GlobalTables.h"
#include "engine/files/Preferences.h"

#include <ctime>
#include <fmt/format.h>

namespace
{
constexpr const char* CountKey = "LAST_WATCH_AD_COUNT_LEGEND_MODE";
constexpr const char* DayKey   = "LAST_DATE_AND_TIME_LEGEND_MODE";

// Where the player lives, "20261226": later days sort behind earlier ones.
int GetToday()
{
    const std::time_t now = std::time(nullptr);
    std::tm           day{};
    localtime_r(&now, &day);
    return (day.tm_year + 1900) * 10000 + (day.tm_mon + 1) * 100 + day.tm_mday;
}

// A clock that was turned back opens no new day.
int GetCountOfToday()
{
    const Preferences& kept = Preferences::Get();
    return GetToday() > kept.GetInt(DayKey) ? 0 : kept.GetInt(CountKey);
}
}

int GetPrematchVideosLeft()
{
    return std::max(GameDataReader::Instance().GetGlobalData()._WatchAdLimitInADayLegendary - GetCountOfToday(), 0);
}

void CountPrematchVideo()
{
    Preferences& kept  = Preferences::Get();
    const int    count = GetCountOfToday() + 1;
    kept.SetInt(CountKey, count);
    kept.SetInt(DayKey, std::max(GetToday(), kept.GetInt(DayKey)));
}
