#pragma once

#include "match/statistics/StatisticsPrefs.h"
#include "modes/tournaments/TournamentPrefs.h"

#include <optional>
#include <span>

struct BatsmanStats;
struct BowlerStats;

// What players did in the matches that the user played. A player who comes again, in a Test's second innings, adds to his record.
namespace TournamentFactory
{
void setBatsmanStats(TournamentPrefs& run, std::size_t fixture, std::span<const BatsmanStats> batsmen, int team);
void setBowlerStats(TournamentPrefs& run, std::size_t fixture, std::span<const BowlerStats> bowlers, int team);
void setPartnerShipData(TournamentPrefs& run, std::size_t fixture, const Partnerships& partnerships);

// One record a player, over all matches or those of one category (Match::iMatchCategory), in the order in which they first played.
std::vector<PlayerStat> mergePlayerStatsList(const TournamentPrefs& run, std::optional<int> category = {});
}
