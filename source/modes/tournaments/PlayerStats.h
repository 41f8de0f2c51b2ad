#pragma once

#include "match/statistics/StatisticsPrefs.h"
#include "modes/tournaments/TournamentPrefs.h"

#include <optional>
#include <span>

struct BatsmanStats;
struct BowlerStats;

// Figures of the players in the user's matches. In a Test, the second innings is added to a player's first.
namespace TournamentFactory
{
void setBatsmanStats(TournamentPrefs& run, std::size_t fixture, std::span<const BatsmanStats> batsmen, int team);
void setBowlerStats(TournamentPrefs& run, std::size_t fixture, std::span<const BowlerStats> bowlers, int team);
void setPartnerShipData(TournamentPrefs& run, std::size_t fixture, const Partnerships& partnerships);

// One record for each player, over all matches or those of one category (Match::iMatchCategory), in the order in which they
// first played.
std::vector<PlayerStat> mergePlayerStatsList(const TournamentPrefs& run, std::optional<int> category = {});
}
