/*
 * Converts dates between UTC ticks and text in the preferences. Saving goes through whole seconds,
 * so a date that is loaded again has lost its fraction of a second.
 */
#include "core/settings/StoredDates.h"

#include "core/util/Dates.h"
#include "engine/files/Preferences.h"

#include <fmt/chrono.h>
#include <fmt/format.h>

std::optional<std::int64_t> LoadDate(std::string_view key)
{
    return Utility::StringToDateTime(Preferences::Get().GetText(key));
}

void SaveDate(std::string_view key, std::int64_t utcTicks)
{
    const auto seconds = static_cast<std::time_t>(Utility::ConvertDatetimeToTimestamp(utcTicks));
    Preferences::Get().SetText(key, fmt::format("{:%Y-%m-%dT%H:%M:%SZ}", fmt::gmtime(seconds)));
}
