/*
 * Invents match results and plays them through the rules of the ranked tiers. Simulate makes sure
 * that the tables are there, plays one career until the points reach the top, and then reports the
 * scores of made-up players. Those scores come from the other SimulateProgression, which plays a
 * given number of matches and adds up wickets and runs. Both overloads take their results from
 * GetDummyMPMatchResult and tally them in Counts.
 */
#include "tools/ranked/PlayerProgressionSimulator.h"

#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "tools/menu/ReportPanel.h"

#include <fmt/format.h>

REFLECT(PlayerProgressionSimulator)
{
    FIELD(m_StartPoints);
    FIELD(m_StartRank);
    FIELD(m_DummyPlayers);
    METHOD(Simulate);
}

using enum RankedResult;

namespace
{
// Tally of results. A NO_RESULT counts only as played, so the other four numbers can add up to
// less than played.
struct Counts
{
    int played = 0, won = 0, lost = 0, tied = 0, disconnected = 0;

    void Add(RankedResult result)
    {
        ++played;
        switch (result)
        {
        case WON_BY_WICKETS:
        case WON_BY_RUNS: ++won; break;
        case LOST_BY_WICKETS:
        case LOST_BY_RUNS: ++lost; break;
        case TIE: ++tied; break;
        case PLAYER_DISCONNECT:
        case OPP_DISSCONNECT: ++disconnected; break;
        case NO_RESULT: break;
        }
    }

    std::string GetText() const
    {
        // The arguments follow the text, where disconnected comes before tied, unlike in the
        // fields.
        return fmt::format("Final stats: \nmatchesPlayed{}\nmatchesWon   {}\nmatchesLost  {}\nmatchesDCed  {}\nmatchesTied  {}",
                           played, won, lost, disconnected, tied);
    }
};
}

void PlayerProgressionSimulator::Simulate()
{
    GameDataReader& tables = GameDataReader::Instance();
    // Loads only while the tier table is empty. If loading fails, nothing is simulated or
    // reported.
    if (tables.GetPlayerTierData().playerTierDictionary.empty() && !tables.LoadData())
        return;
    SimulateProgression(Random::Other());
    for (int i = 0; i < m_DummyPlayers; ++i)
        ReportPanel::Write(fmt::format("A made-up player scores {}.", GetDummyScore(Random::Other())));
}

DummyMatchResult PlayerProgressionSimulator::GetDummyMPMatchResult(Random& random)
{
    constexpr float PlayedToTheEnd = 0.8f;

    DummyMatchResult match;
    // The bounds are numeric values of RankedResult, so a new order of that enum changes what is
    // drawn. About four matches in five take the first range.
    match.matchResult      = static_cast<RankedResult>(random.Part() < PlayedToTheEnd ? random.Int(0, 3) : random.Int(4, 6));
    const bool isByWickets = match.matchResult == WON_BY_WICKETS || match.matchResult == LOST_BY_WICKETS;
    // A result by wickets needs a difference of at least 1.
    match.wicketDifference = random.Int(isByWickets ? 1 : 0, 10);
    match.runDifference    = match.matchResult == TIE ? 0 : random.Int(match.matchResult == WON_BY_RUNS ? 1 : 0, 60);
    return match;
}

void PlayerProgressionSimulator::SimulateProgression(Random& random)
{
    constexpr int TopPoints = 3900, MostMatches = 100000;

    const PlayerTierData& table = GameDataReader::Instance().GetPlayerTierData();
    PlayerTierStatus      status{ m_StartPoints, m_StartRank };  // each time anew, so that runs can be compared
    Counts                counts;
    // The limit on matches ends the loop when losses keep the points from reaching the top.
    while (status.exp < TopPoints && counts.played < MostMatches)
    {
        const DummyMatchResult match = GetDummyMPMatchResult(random);
        counts.Add(match.matchResult);
        Log::Info(fmt::format("---------------Dummy Match Results---------------\n"
                              "Match Result:{}\nWicket Difference: {}\nRun Difference{}",
                              ToText(match.matchResult), match.wicketDifference, match.runDifference));
        // Results by runs are rated with the run difference; all others, ties and disconnections
        // too, pass the wicket difference.
        const bool isRuns = match.matchResult == WON_BY_RUNS || match.matchResult == LOST_BY_RUNS;
        const int  before = RankedTiers::GetTier(table, status);
        status.exp        = RankedTiers::GetResultingExp(table, status, match.matchResult,
                                                  isRuns ? match.runDifference : match.wicketDifference);
        const int after   = RankedTiers::GetTier(table, status);
        // Compared once per match, so listeners get one call even when a match crosses several
        // tiers.
        if (after != before)
        {
            // Tiers are numbered from the lowest.
            ReportPanel::Write(fmt::format("Ranked {} from {} to {}", after > before ? "up" : "down", before, after));
            (after > before ? OnRankedUp : OnRankedDown).Call();
        }
    }
    Log::Info(counts.GetText());
    ReportPanel::Write(fmt::format("{} points after {} matches", status.exp, counts.played));
}

LeaderBoardStats PlayerProgressionSimulator::SimulateProgression(int matches, Random& random)
{
    constexpr int MostWickets = 10, MostRuns = 25;

    // exp stays at the start value in this overload. A negative number of matches counts as 0, and
    // the loop then doesn't run.
    LeaderBoardStats stats{ .exp = m_StartPoints, .matchesPlayed = std::max(matches, 0) };
    Counts           counts;
    for (int i = 0; i < matches; ++i)
    {
        const RankedResult result = GetDummyMPMatchResult(random).matchResult;
        counts.Add(result);
        // A disconnected match still counts as played, but brings no wickets or runs.
        if (result == PLAYER_DISCONNECT || result == OPP_DISSCONNECT)
            continue;
        const bool isWon = result == WON_BY_WICKETS || result == WON_BY_RUNS;
        // Wickets and runs are drawn anew; of the invented match only the result is used. A winner
        // has at least one run.
        stats.wicketsTaken += random.Int(0, MostWickets);
        stats.runsScored += random.Int(isWon ? 1 : 0, MostRuns);
    }
    stats.matchesWon = counts.won;
    Log::Info(fmt::format("{}\nrunsScored {}\nwicketsTaken {}", counts.GetText(), stats.runsScored, stats.wicketsTaken));
    return stats;
}

int PlayerProgressionSimulator::GetDummyScore(Random& random)
{
    // One generator first draws the number of matches and then plays them.
    constexpr int MostMatches = 600;
    return SimulateProgression(random.Int(0, MostMatches), random).GetScore();
}
