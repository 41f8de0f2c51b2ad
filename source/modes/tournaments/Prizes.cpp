/*
 * Works out what a finished run pays, without changing the run or its record. The user's last
 * match and the result of the tournament choose the rewards from the single match table, and a
 * champion gets a second list on top. Both lists go through one helper that scales and rounds each
 * item before adding it to the prize.
 */
#include "modes/tournaments/Prizes.h"

#include "core/defines/ManagerTypes.h"
#include "core/logging/LoggerUtil.h"
#include "data/tables/RewardTables.h"
#include "data/tables/TournamentData.h"
#include "economy/items/MatchRewards.h"
#include "engine/reflection/Reflect.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/TournamentProgressionData.h"

#include <fmt/format.h>

#include <cmath>

namespace
{
using namespace TournamentFactory;

// Tours are measured and paid in one-day matches.
constexpr int OneDayOvers = 50;

// The tie must be tested first: MATCH_TIE isn't the user's team, so it would otherwise read as a
// defeat.
MatchResult GetResultFor(int winner, int team)
{
    return winner == MATCH_TIE ? MatchResult::Draw : winner == team ? MatchResult::Won : MatchResult::Lose;
}

MatchResult GetLastResult(const TournamentPrefs& run)
{
    // Searches from the end, because a user who was knocked out early didn't play in the last
    // fixtures. Without any decided match the result is a defeat.
    for (auto match = run.fixtures.rbegin(); match != run.fixtures.rend(); ++match)
        if (match->winner != NOT_DECIDED && GetIsPlaying(*match, run.userTeam))
            return GetResultFor(match->winner, run.userTeam);
    return MatchResult::Lose;
}

// A player can plan a short tour, so only one as long as six one-day matches earns the whole prize.
float GetPartOfPrize(const TournamentPrefs& run, const RewardMultipliers& table)
{
    constexpr int MatchesOfWholeTour = 6;
    if (run.tournamentFormat != TournamentFormat::Tour)
        return 1;
    float length = 0;
    for (const Match& match : run.fixtures)
        length += GetLengthFactor(table, match.matchType == Defines::MatchType::TEST_MATCH ? 0 : match.overs);
    // Three one-day matches give 3 / 6 = 0.5 of the prize; six or more give all of it, as the
    // share is capped at 1.
    return std::min(length / (MatchesOfWholeTour * GetLengthFactor(table, OneDayOvers)), 1.0f);
}
}

std::vector<ItemAttributes> GetChampionsPrize(const TournamentData& row, bool hasWonBefore)
{
    constexpr int HotPercent = 50;

    // A copy, so that the extra coins below stay out of the table's row.
    std::vector<ItemAttributes> prize = hasWonBefore ? row.replayRewardList : row.oneTimeRewardList;
    const auto                  coins = std::ranges::find(prize, "VQTCoins", &ItemAttributes::subType);
    // Multiplying before dividing keeps the half in whole numbers: 500 coins become 750, and 5
    // become 7.
    if (row.isWhatsHot && coins != prize.end())
        coins->value += coins->value * HotPercent / 100;
    return prize;
}

std::vector<ItemAttributes> GetPrizeOfRun(const TournamentProgressionData& record, const TournamentData* row,
                                          const SingleMatchRewardData& table, float playedPart)
{
    const TournamentPrefs& run        = *record.tournamentPrefs;
    const MatchResult      result     = GetResultFor(run.tournamentWinner, run.userTeam);
    const auto             difficulty = static_cast<GameDifficulty>(run.tournamentSettings.getDifficultyIndex());
    const bool             isTour     = run.tournamentFormat == TournamentFormat::Tour;
    const int              overs      = isTour ? OneDayOvers : run.tournamentSettings.overs;
    const float            part       = GetPartOfPrize(run, table);

    LoggerUtil::Log(fmt::format("TournamentResult :: lastTournamentMatchResult :: {}   tournamentResult :: {}",
                                ToText(GetLastResult(run)), ToText(result)));

    // Never nothing at all: the result opens by itself only while a prize waits.
    std::vector<ItemAttributes> prize;
    const auto                  add = [&prize](ItemAttributes item, float share) {
        // A small reward survives the scaling: 3 at a share of 0.1 rounds to 0 and is raised to 1.
        // Items without a positive value pass unscaled.
        if (item.value > 0)
            item.value = std::max(static_cast<int>(std::lround(static_cast<float>(item.value) * share)), 1);
        AddReward(prize, item);
    };
    // Only this share shrinks with the played part; the champion's prize below depends on the
    // tour's length alone.
    for (const ItemAttributes& item : GetRewardsForSingleMatch(table, GetLastResult(run), overs, difficulty, result))
        add(item, part * playedPart);
    // The trophy flag must still be the one from before this win, or a first title would be paid
    // as a repeat.
    if (result == MatchResult::Won)
        for (const ItemAttributes& item : row                       ? GetChampionsPrize(*row, record.isTrophyUnlocked)
                                          : record.isTrophyUnlocked ? table.replayRewardList
                                                                    : table.oneTimeRewardList)
            add(item, part);
    return prize;
}
