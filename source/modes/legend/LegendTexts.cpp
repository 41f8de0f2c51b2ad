/*
 * Turns values of the legend's tables into texts and pictures for the screens. The teams are
 * looked up by id for each call, and a value that can't be found or read gives a plain result
 * instead of an error.
 */
#include "modes/legend/LegendTexts.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/LegendaryCampaign.h"
#include "engine/Words.h"
#include "match/cast/MatchTeams.h"
#include "match/cast/PlayerLook.h"
#include "match/cast/PlayerPortrait.h"
#include "presentation/scoreboard/TeamSign.h"

#include <fmt/format.h>

std::string FormatMatchDate(const std::string& date)
{
    constexpr std::array Months{ "Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec" };

    // Without any dash, first is npos and first + 1 wraps round to 0. The second search then finds
    // nothing either, so one check covers both cases.
    const std::size_t first = date.find('-'), second = date.find('-', first + 1);
    if (second == std::string::npos)
        return date;
    // A month that isn't a number becomes 0 and fails the range check below, which returns the
    // text unchanged. Reading the day as a number drops its leading zero.
    const int month = ReadNumber<int>(date.substr(first + 1, second - first - 1)).value_or(0);
    const int day   = ReadNumber<int>(date.substr(second + 1)).value_or(0);
    if (month < 1 || month > std::ssize(Months))
        return date;
    return fmt::format("{} {},{}", day, Months[static_cast<std::size_t>(month - 1)], date.substr(0, first));
}

std::string FormatTeams(const LegendaryMatchInfo& scenario)
{
    const GameDataReader&    tables   = GameDataReader::Instance();
    const LegendaryTeamInfo* own      = tables.GetLegendaryTeamInfo(scenario.playerTeamId);
    const LegendaryTeamInfo* opponent = tables.GetLegendaryTeamInfo(scenario.opponentTeamId);
    // Empty if either team is missing from the table.
    return own && opponent ? fmt::format("{} vs {}", own->abv, opponent->abv) : "";
}

void ShowLegendCrest(const Handle<Crest>& crest, int team)
{
    // For an unknown id the crest keeps what it showed before.
    if (const std::optional<TeamInfo> info = FindLegendaryTeam(team))
        ShowCrest(crest, *info);
}

void ShowLegend(const Handle<PlayerPortrait>& portrait, const LegendaryMatchInfo& scenario)
{
    if (const std::optional<TeamInfo> team = FindLegendaryTeam(scenario.playerTeamId))
        portrait.Get()->Show(GetLegendAt(scenario.elvaneModelType), *team, scenario.GetIsTest());
}
