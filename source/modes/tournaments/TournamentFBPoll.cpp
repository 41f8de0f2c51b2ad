/*
 * Finds the tournament that is open for the current day or week, and keeps the wait between the
 * matches of a run. The settings come from a remote table or, without one, from a JSON resource.
 * The time since the start date is mapped onto a repeating calendar of numbered entries. A wait is
 * saved in the run as text, holding the server time in ticks at which the next match opens, and is
 * measured against the same clock.
 */
#include "modes/tournaments/TournamentFBPoll.h"

#include "core/timers/GlobalTimer.h"
#include "core/util/Dates.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/ui/JsonResource.h"
#include "modes/tournaments/TournamentPrefs.h"
#include "modes/tournaments/TournamentTags.h"
#include "user/remote/RemoteTable.h"

#include <fmt/format.h>

REFLECT(TournamentFBPoll::DayData)
{
    FIELD(Day);
    FIELD(TournamentID);
}

REFLECT(TournamentFBPoll::WeeklyData)
{
    FIELD(Week);
    FIELD(TournamentID);
}

REFLECT(TournamentFBPoll::CloudConfig)
{
    FIELD(StartDateText);
    FIELD(NextMatchDelayInMinutes);
    FIELD(DayDatas);
    FIELD(WeeklyDatas);
}

namespace TournamentFBPoll
{
namespace
{
constexpr std::int64_t DayTicks    = 24 * 3600 * TicksInASecond;
constexpr std::int64_t LongestWait = 7 * DayTicks;  // until the next week's tournament

// The calendar repeats after its highest number. Some numbers may have no entry: then no tournament is open.
template <class Entry>
int FindTag(const std::vector<Entry>& entries, int Entry::* number, std::string_view startDate, std::int64_t now,
            std::int64_t step)
{
    const std::optional<std::int64_t> start = Utility::StringToDateTime(startDate);
    const int                         last  = entries.empty() ? 0 : std::ranges::max(entries, {}, number).*number;
    if (!start || now < *start || last < 1)
        return -1;
    // Numbers start at 1 on the start date. Ten days later, in a calendar of seven days, 10 % 7 +
    // 1 gives entry 4. The check above rules out a negative time and a division by zero.
    const int  current = static_cast<int>((now - *start) / step % last) + 1;
    const auto found   = std::ranges::find(entries, current, number);
    return found == entries.end() || !FindTournamentTag(found->TournamentID) ? -1 : found->TournamentID;
}
}

CloudConfig GetConfig()
{
    if (std::optional<CloudConfig> fresh = ReadRemoteTable<CloudConfig>("tournament_fb_poll"))
        return std::move(*fresh);
    CloudConfig config;
    // A failed read may have filled part of the config, so a new one is returned instead.
    return ReadJsonResource("Settings/TournamentPoll.json", config) ? config : CloudConfig();
}

int GetTournamentDailyUnlockedID(const CloudConfig& config, std::int64_t utcTicks)
{
    return FindTag(config.DayDatas, &DayData::Day, config.StartDateText, utcTicks, DayTicks);
}

int GetTournamentWeeklyUnlockedID(const CloudConfig& config, std::int64_t utcTicks)
{
    // Weeks run from the start date, not from a fixed weekday: 16 days after it is week 3, if the
    // calendar is that long.
    return FindTag(config.WeeklyDatas, &WeeklyData::Week, config.StartDateText, utcTicks, 7 * DayTicks);
}

std::optional<TournamentType> FindTournament(int tag)
{
    const TournamentTag* found = FindTournamentTag(tag);
    // A tag can be known and still stand for no tournament, so both cases give an empty result.
    return found && found->tournament != TournamentType::NONE ? std::optional(found->tournament) : std::nullopt;
}

std::int64_t GetServerDateTime()
{
    return TimeWork::GlobalTimer::Instance().GetCurrentDateTime();
}

void SetNextMatchStartDate(TournamentPrefs& run)
{
    const std::int64_t minutes = GetConfig().NextMatchDelayInMinutes;
    const std::int64_t asked   = minutes * 60 * TicksInASecond;
    // A negative delay becomes no wait, and 14 days become 7. Only the second makes the wait
    // smaller than what was asked, so only that is logged.
    const std::int64_t wait    = std::clamp<std::int64_t>(asked, 0, LongestWait);
    if (wait < asked)
        Log::Warning(fmt::format("The poll asks for {} minutes between matches: the next one is open in a week.", minutes));
    // An empty text means that there is no wait, and GetSecondsToNextMatch returns 0 for it.
    run.NextMatchStartDate = wait > 0 ? std::to_string(GetServerDateTime() + wait) : "";
}

double GetSecondsToNextMatch(const TournamentPrefs& run)
{
    if (!run.IsActiveInFBPoll || run.NextMatchStartDate.empty())
        return 0;
    // Text that isn't a number reads as 0, a time long past, so the match is open. The result is
    // negative once the start has passed.
    const std::int64_t start = std::strtoll(run.NextMatchStartDate.c_str(), nullptr, 10);
    return static_cast<double>(start - GetServerDateTime()) / static_cast<double>(TicksInASecond);
}

bool LimitWait(TournamentPrefs& run)
{
    const double left = GetSecondsToNextMatch(run);
    if (left <= 0)
        return false;
    // The old start is kept because the next call overwrites it. With five hours left and a delay
    // that is now 60 minutes, the new wait stays and the result is true.
    const std::string start = run.NextMatchStartDate;
    SetNextMatchStartDate(run);
    if (GetSecondsToNextMatch(run) < left)
        return true;
    // With 30 minutes left, a new wait of 60 would be longer, so the old start returns: this call
    // can shorten a wait but never extend it.
    run.NextMatchStartDate = start;
    return false;
}
}
