#include "modes/tournaments/Prizes.h"

#include "core/defines/ManagerTypes.h"
#include "data/tables/RewardTables.h"
#include "data/tables/TournamentData.h"
#include "economy/items/MatchRewards.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/TournamentProgressionData.h"

namespace
{
using namespace TournamentFactory;

MatchResult GetResultFor(int winner, int team)
{
    return winner == MATCH_TIE ? MatchResult::Draw : winner == team ? MatchResult::Won : MatchResult::Lose;
}

MatchResult GetLastResult(const TournamentPrefs& run)
{
    for (auto match = run.fixtures.rbegin(); match != run.fixtures.rend(); ++match)
        if (match->winner != NOT_DECIDED && GetIsPlaying(*match, run.userTeam))
            return GetResultFor(match->winner, run.userTeam);
    return MatchResult::Lose;
}
}

std::vector<ItemAttributes> GetChampionsPrize(const TournamentData& row, bool hasWonBefore)
{
    constexpr int HotPercent = 50;

    std::vector<ItemAttributes> prize = hasWonBefore ? row.replayRewardList : row.oneTimeRewardList;
    const auto                  coins = std::ranges::find(prize, "VQTCoins", &ItemAttributes::subType);
    if (row.isWhatsHot && coins != prize.end())
        coins->value += coins->value * HotPercent / 100;
    return prize;
}

std::vector<ItemAttributes> GetPrizeOfRun(const TournamentProgressionData& record, const TournamentData* row,
                                          const SingleMatchRewardData& table)
{
    const TournamentPrefs& run        = *record.tournamentPrefs;
    const MatchResult      result     = GetResultFor(run.tournamentWinner, run.userTeam);
    const auto             difficulty = static_cast<GameDifficulty>(run.tournamentSettings.getDifficultyIndex());

    std::vector<ItemAttributes> prize;
    for (const ItemAttributes& item :
         GetRewardsForSingleMatch(table, GetLastResult(run), run.tournamentSettings.overs, difficulty, result))
        AddReward(prize, item);
    if (row && result == MatchResult::Won)
        for (const ItemAttributes& item : GetChampionsPrize(*row, record.isTrophyUnlocked))
            AddReward(prize, item);
    return prize;
}
