#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Dates as the clock has them: UTC, in ticks of 100 nanoseconds since the start of year 1. Offers, leagues and events come
// from servers, in seconds since 1970 or as texts.
namespace Utility
{
std::int64_t ConvertTimestampToDateTimeUTC(std::int64_t seconds);
std::int64_t ConvertDatetimeToTimestamp(std::int64_t utcTicks);
std::int64_t GetTimestampNow();
int          GetToday();  // where the player lives, as a number of days

// Whoever sets the clock back wins no second gift. But a saved day that lies further ahead comes from a clock that was wrong, and
// would lock him out until then: it counts for nothing.
constexpr int MostDaysAhead = 7;

// Whether a gift that was taken so many days ago is still the one of today.
constexpr bool GetCountsForToday(std::int64_t daysAgo)
{
    return daysAgo <= 0 && daysAgo >= -MostDaysAhead;
}

std::string FormatCountdown(std::int64_t seconds);  // "1 DAY, 02:03:04", or without days "02:03:04"

// Both ends belong to it.
constexpr bool IsDateTimeInRange(std::int64_t time, std::int64_t start, std::int64_t end)
{
    return start <= time && time <= end;
}

// "12/31/2024 11:59:59 PM", the same with 24 hours, or "2024-12-31T23:59:59Z"; the time may be missing. None for anything else.
std::optional<std::int64_t> StringToDateTime(std::string_view text);
}
