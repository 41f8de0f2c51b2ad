/*
 * Gathers the figures of the user's matches in the run, one list for each fixture, and sums those
 * lists into one record per player. Both setters find a player's record by his id, so someone who
 * bats and bowls in a match has a single record there. They add to what is already saved, so each
 * innings must be passed just once, while partnerships are replaced at every call. The fixture
 * index must be valid in run.fixtures and in the run's lists of figures.
 */
#include "modes/tournaments/PlayerStats.h"

#include "match/batting/BatsmanStats.h"
#include "match/bowling/BowlerStats.h"

namespace TournamentFactory
{
namespace
{
constexpr int RunsForCentury = 100, RunsForFifty = 50, WicketsForFiver = 5;

bool GetIsDismissed(BattingStatus status)
{
    using enum BattingStatus;
    // Every status outside this list counts as a dismissal, so a new status for a batsman who is
    // still in must be added here, or it would raise wicketLostCount.
    constexpr std::array NotOut{
        kOnStrikerEnd, kOnNonStrikerEnd, kYetToBat, kNotOutLBW, kNotOutAfterLBWDRS, kNotOutAfterEdgeDRS
    };
    return std::ranges::count(NotOut, status) == 0;
}

PlayerStat& FindOrAdd(std::vector<PlayerStat>& players, int id, int team)
{
    // The returned reference points into the vector and can dangle after the next insertion, so
    // finish with one player before looking for another.
    const auto found = std::ranges::find(players, id, &PlayerStat::playerId);
    return found != players.end() ? *found : players.emplace_back(PlayerStat{ .playerId = id, .teamId = team });
}

// A batsman's record has no bowling yet, so his first figures are his best: 0/25, not 0/0.
void KeepBestBowling(PlayerStat& player, int wickets, int runs, bool isFirst)
{
    // With 3/20 saved, 3/15 replaces it and 2/5 doesn't: wickets come first, and fewer runs decide
    // between equal wickets.
    if (isFirst || wickets > player.wicketsBestBowling ||
        (wickets == player.wicketsBestBowling && runs < player.runsBestBowling))
        player.wicketsBestBowling = wickets, player.runsBestBowling = runs;
}

void Add(PlayerStat& sum, const PlayerStat& match)
{
    // A match without a ball bowled has no figures to compare. The test for the first bowling
    // reads sum.ballsBowled, so it must run before the loop below raises that count.
    if (match.ballsBowled > 0)
        KeepBestBowling(sum, match.wicketsBestBowling, match.runsBestBowling, sum.ballsBowled == 0);
    sum.bestScore = std::max(sum.bestScore, match.bestScore);
    for (int PlayerStat::* count : { &PlayerStat::runsScored, &PlayerStat::ballsConsumed, &PlayerStat::wicketLostCount,
                                     &PlayerStat::wicketsTaken, &PlayerStat::ballsBowled, &PlayerStat::runsGiven,
                                     &PlayerStat::centuries, &PlayerStat::fifties, &PlayerStat::Fivefers })
        sum.*count += match.*count;
    // The latest match decides the team of a player who has changed sides.
    sum.teamId = match.teamId;
}
}

void setBatsmanStats(TournamentPrefs& run, std::size_t fixture, std::span<const BatsmanStats> batsmen, int team)
{
    for (const BatsmanStats& batsman : batsmen)
    {
        if (batsman.ballFaced < 1)
            continue;
        PlayerStat& player   = FindOrAdd(run.userStats[fixture], batsman.ID, team);
        player.name          = batsman.name;
        player.playInFormate = run.fixtures[fixture].iMatchCategory;
        player.runsScored += batsman.runScored;
        // Each innings is judged alone: 40 and 70 in a Test give 110 runs, a best score of 70 and
        // one fifty, but no century.
        player.bestScore = std::max(player.bestScore, batsman.runScored);
        player.ballsConsumed += batsman.ballFaced;
        player.wicketLostCount += GetIsDismissed(batsman.batStatus);
        player.centuries += batsman.runScored >= RunsForCentury;
        player.fifties += batsman.runScored >= RunsForFifty && batsman.runScored < RunsForCentury;
    }
}

void setBowlerStats(TournamentPrefs& run, std::size_t fixture, std::span<const BowlerStats> bowlers, int team)
{
    for (const BowlerStats& bowler : bowlers)
    {
        if (bowler.ballsBowled < 1)
            continue;
        PlayerStat& player   = FindOrAdd(run.userStats[fixture], bowler.ID, team);
        player.name          = bowler.name;
        player.playInFormate = run.fixtures[fixture].iMatchCategory;
        // Must stay above the line that raises ballsBowled, since zero balls marks the first
        // bowling.
        KeepBestBowling(player, bowler.wicketTaken, bowler.runsGiven, player.ballsBowled == 0);
        player.wicketsTaken += bowler.wicketTaken;
        player.ballsBowled += bowler.ballsBowled;
        player.runsGiven += bowler.runsGiven;
        player.Fivefers += bowler.wicketTaken >= WicketsForFiver;
    }
}

void setPartnerShipData(TournamentPrefs& run, std::size_t fixture, const Partnerships& partnerships)
{
    run.partnershipData[fixture].clear();
    for (const partnerShipData& pair : partnerships)
    {
        if (pair.firstPlayerName.empty())
            break;  // a pair that was parted by a wide has no balls, and more pairs may follow
        run.partnershipData[fixture].push_back({ pair.partnershipRuns, pair.partnershipBalls });
    }
}

std::vector<PlayerStat> mergePlayerStatsList(const TournamentPrefs& run, std::optional<int> category)
{
    std::vector<PlayerStat> players;
    for (const std::vector<PlayerStat>& match : run.userStats)
        for (const PlayerStat& player : match)
        {
            if (category && player.playInFormate != *category)
                continue;
            PlayerStat& sum = FindOrAdd(players, player.playerId, player.teamId);
            // Only a new record has no name yet, so the name and category come from the first
            // match that is counted.
            if (sum.name.empty())
                sum.name = player.name, sum.playInFormate = player.playInFormate;
            Add(sum, player);
        }
    return players;
}
}
