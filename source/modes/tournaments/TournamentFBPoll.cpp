#include "modes/tournaments/TournamentFBPoll.h"

#include "core/settings/StoredDates.h"
#include "core/timers/GlobalTimer.h"
#include "core/util/Dates.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/JsonResource.h"
#include "modes/tournaments/TournamentPrefs.h"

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
constexpr std::int64_t DayTicks        = 24 * 3600 * TicksInASecond;
constexpr int          LongestWaitDays = 1;  // whatever the configuration says

struct PolledTournament
{
    int            tag;
    TournamentType type;
};
constexpr PolledTournament PolledTournaments[] = {
    { 1, TournamentType::IPL_2023 },
    { 8, TournamentType::IPL_2022 },
    { 9, TournamentType::IPL_2021 },
    { 10, TournamentType::ASIA_CUP_2023 },
    { 11, TournamentType::LEGENDS_CUP },
    { 12, TournamentType::T20_WORLD_CUP_2022 },
    { 13, TournamentType::PAKISTAN_PREMIER_LEAGUE },
    { 14, TournamentType::WORLD_CUP_2023 },
    { 30, TournamentType::WORLD_CUP_2011 },
    { 31, TournamentType::WORLD_CUP_2015 },
    { 32, TournamentType::WORLD_CUP_2019 },
    { 42, TournamentType::IPL_2013 },
};

// From 1, in a calendar that begins anew after `length` entries. 0: it hasn't begun.
int GetNumber(const CloudConfig& config, std::int64_t now, std::int64_t step, std::size_t length)
{
    const std::optional<std::int64_t> start = Utility::StringToDateTime(config.StartDateText);
    if (!start || now < *start || length == 0)
        return 0;
    return static_cast<int>((now - *start) / step % static_cast<std::int64_t>(length)) + 1;
}

template <class Entry>
int FindTag(const std::vector<Entry>& entries, int Entry::* number, int wanted)
{
    constexpr int LastTag = 50;
    const auto    found   = std::ranges::find(entries, wanted, number);
    return wanted < 1 || found == entries.end() || found->TournamentID < 0 || found->TournamentID > LastTag
               ? -1
               : found->TournamentID;
}
}

const CloudConfig& GetConfig()
{
    static const CloudConfig s_Config = [] {
        CloudConfig config;
        if (!ReadJsonResource("Settings/TournamentPoll.json", config))
            config = {};
        return config;
    }();
    return s_Config;
}

int GetTournamentDailyUnlockedID(const CloudConfig& config, std::int64_t utcTicks)
{
    return FindTag(config.DayDatas, &DayData::Day, GetNumber(config, utcTicks, DayTicks, config.DayDatas.size()));
}

int GetTournamentWeeklyUnlockedID(const CloudConfig& config, std::int64_t utcTicks)
{
    return FindTag(config.WeeklyDatas, &WeeklyData::Week, GetNumber(config, utcTicks, 7 * DayTicks, config.WeeklyDatas.size()));
}

std::optional<TournamentType> FindTournament(int tag)
{
    const auto found = std::ranges::find(PolledTournaments, tag, &PolledTournament::tag);
    return found == std::end(PolledTournaments) ? std::nullopt : std::optional(found->type);
}

std::int64_t GetServerDateTime()
{
    return TimeWork::GlobalTimer::Instance().GetCurrentDateTime();
}

void SetNextMatchStartDate(TournamentPrefs& run)
{
    const std::int64_t wait =
        std::clamp<std::int64_t>(GetConfig().NextMatchDelayInMinutes * 60 * TicksInASecond, 0, LongestWaitDays * DayTicks);
    run.NextMatchStartDate = wait > 0 ? std::to_string(GetServerDateTime() + wait) : "";
}

double GetSecondsToNextMatch(const TournamentPrefs& run)
{
    if (!run.IsActiveInFBPoll || run.NextMatchStartDate.empty())
        return 0;
    const std::int64_t start = std::strtoll(run.NextMatchStartDate.c_str(), nullptr, 10);
    return static_cast<double>(start - GetServerDateTime()) / static_cast<double>(TicksInASecond);
}
}
