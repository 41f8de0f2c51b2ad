/*
 * Keeps the number of videos watched and the day to which it belongs in the cache, so that an old
 * count reads as zero without being reset.
 */
#include "modes/legend/PrematchVideos.h"

#include "core/util/Dates.h"
#include "data/saves/CachedData.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GlobalTables.h"

namespace
{
constexpr const char* CountKey = "LAST_WATCH_AD_COUNT_LEGEND_MODE";
constexpr const char* DayKey   = "LAST_DATE_AND_TIME_LEGEND_MODE";

int GetCountOfToday()
{
    const int passed = Utility::GetToday() - CachedData::Get<int>(DayKey);
    return Utility::GetCountsForToday(passed) ? CachedData::Get<int>(CountKey) : 0;
}
}

int GetPrematchVideosLeft()
{
    // Not below zero, even if the limit is lowered after videos were watched.
    return std::max(GameDataReader::Instance().GetGlobalData()._WatchAdLimitInADayLegendary - GetCountOfToday(), 0);
}

void CountPrematchVideo()
{
    // The day is written only with the first video of a day.
    const int count = GetCountOfToday() + 1;
    if (count == 1)
        CachedData::Set(DayKey, Utility::GetToday());
    CachedData::Set(CountKey, count);
}
