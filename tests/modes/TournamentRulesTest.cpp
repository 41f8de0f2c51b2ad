#include "data/tables/TeamInfo.h"
#include "data/tables/TournamentData.h"
#include "engine/Random.h"
#include "match/batting/BatsmanStats.h"
#include "match/bowling/BowlerStats.h"
#include "modes/tournaments/FixtureTexts.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Leaders.h"
#include "modes/tournaments/OtherFixtures.h"
#include "modes/tournaments/PlayerStats.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/Standings.h"

#include <gtest/gtest.h>
#include <numeric>

namespace
{
namespace Rules = TournamentFactory;

struct TournamentShape
{
    TournamentFormat format;
    KnockoutType     knockouts;
    int              teams, groups, toSuperSeries, toKnockouts, knockoutMatches;
    bool             isHomeAway = false;
};

TournamentPrefs StartTournament(const TournamentShape& shape)
{
    TournamentConfig config{ .format                          = shape.format,
                             .knockType                       = shape.knockouts,
                             .teams                           = std::vector<int>(static_cast<std::size_t>(shape.teams)),
                             .noOfGroups                      = shape.groups,
                             .teamsFromEachGrouptoSuperSeries = shape.toSuperSeries,
                             .teamsFromEachGrouptoKnockout    = shape.toKnockouts,
                             .knockoutMatches                 = shape.knockoutMatches,
                             .isHomeAway                      = shape.isHomeAway };
    std::iota(config.teams.begin(), config.teams.end(), 0);
    TournamentPrefs run          = Rules::Initialize(config);
    run.userTeam                 = 0;
    run.tournamentSettings.overs = 20;
    Rules::MakeFixtures(run);
    return run;
}

// The lower id wins by 20 runs.
void PlayByRank(TournamentPrefs& run, std::size_t index)
{
    const Rules::Match& fixture = run.fixtures[index];
    ASSERT_TRUE(Rules::setMatchWinner(
        run, index,
        { { std::min(fixture.Team1, fixture.Team2), 160, 120 }, { std::max(fixture.Team1, fixture.Team2), 140, 120 } }));
}
}

TEST(TournamentRules, EveryFormatEndsAndItsTableAddsUp)
{
    using enum TournamentFormat;
    using enum KnockoutType;
    const std::pair<TournamentShape, std::size_t> cases[] = {
        { { League, Eliminator, 5, 1, 0, 0, 0 }, 10 },
        { { LeagueAndKnockuot, Eliminator, 14, 2, 0, 4, 7 }, 49 },
        { { LeagueAndKnockuot, Qualifier, 6, 1, 0, 4, 4, true }, 34 },
        { { LeagueAndKnockuot, Bottom_To_Top_Qualifier, 8, 1, 0, 4, 3 }, 31 },
        { { LeagueSuperAndKnockout, Eliminator, 9, 3, 1, 2, 1 }, 13 },
        { { Crusade, Eliminator, 6, 1, 0, 0, 0 }, 5 },
    };
    Random random(1);
    for (const auto& [shape, fixtureCount] : cases)
        for (int round = 0; round < 50; ++round)
        {
            SCOPED_TRACE(fixtureCount);
            TournamentPrefs run = StartTournament(shape);
            ASSERT_EQ(run.fixtures.size(), fixtureCount);
            while (Rules::decideNonUserWinner(run, {}, random) && !Rules::GetIsFinished(run))
            {
                const std::size_t    index = Rules::FindUserFixture(run).value();
                Rules::FixtureResult result{ { run.fixtures[index].Team1, 150, 100 },
                                             { run.fixtures[index].Team2, 149, 120 },
                                             random.Int(0, 4) == 0 };
                if (random.Int(0, 2) == 0)
                    std::swap(result.winner.team, result.loser.team);
                ASSERT_TRUE(Rules::setMatchWinner(run, index, result));
                ASSERT_FALSE(Rules::setMatchWinner(run, index, result)) << "a result counts once";
            }
            ASSERT_TRUE(Rules::GetIsFinished(run));
            EXPECT_TRUE(run.tournamentWinner >= 0 || shape.format == Crusade);

            int   points = 0;
            float rates  = 0;
            for (const Rules::TeamPerformance& row : run.standings)
                points += row.points, rates += row.NetRunRate;
            EXPECT_EQ(points, 2 * std::ranges::count(run.fixtures, Rules::TournamentStage::League, &Rules::Match::stage));
            EXPECT_NEAR(rates, 0, 0.001f);
        }
}

TEST(TournamentRules, TheTopTwoGetASecondChanceAndATiedFinalGoesToTheBetterRunRate)
{
    TournamentPrefs run = StartTournament({ TournamentFormat::LeagueAndKnockuot, KnockoutType::Qualifier, 4, 1, 0, 4, 4 });
    Random          random(1);
    for (std::size_t index = 0; index < 6; ++index)
        PlayByRank(run, index);
    ASSERT_TRUE(Rules::decideNonUserWinner(run, {}, random));

    ASSERT_TRUE(Rules::setMatchWinner(run, 6, { { 1, 160, 120 }, { 0, 140, 120 } }));
    PlayByRank(run, 7);
    ASSERT_TRUE(Rules::decideNonUserWinner(run, {}, random));
    EXPECT_EQ(std::pair(run.fixtures[8].Team1, run.fixtures[8].Team2), std::pair(0, 2));

    PlayByRank(run, 8);
    ASSERT_TRUE(Rules::decideNonUserWinner(run, {}, random));
    ASSERT_TRUE(Rules::setMatchWinner(run, 9, { { 1, 150, 120 }, { 0, 150, 120 }, true }));
    EXPECT_EQ(std::pair(run.tournamentWinner, run.tournamentRunnerUp), std::pair(0, 1));
}

TEST(TournamentRules, ALevelKnockoutShowsWhoWentOnAndWhatDecidedIt)
{
    TournamentPrefs run = StartTournament({ TournamentFormat::LeagueAndKnockuot, KnockoutType::Qualifier, 4, 1, 0, 4, 4 });
    run.userTeam        = 1;
    Random random(1);
    for (std::size_t index = 0; index < 6; ++index)
        PlayByRank(run, index);
    ASSERT_TRUE(Rules::decideNonUserWinner(run, {}, random));

    ASSERT_TRUE(Rules::setMatchWinner(run, 6, { { 1, 150, 120 }, { 0, 150, 120 }, true }));
    ASSERT_TRUE(Rules::decideNonUserWinner(run, {}, random));
    ASSERT_EQ(Rules::FindUserFixture(run), 8) << "the second chance";
    EXPECT_EQ(Rules::FindWhoWentOn(run, 6), 0);

    PlayByRank(run, 8);
    ASSERT_TRUE(Rules::decideNonUserWinner(run, {}, random));
    EXPECT_EQ(Rules::FindWhoWentOn(run, 6), 0);
    ASSERT_TRUE(Rules::setMatchWinner(run, 9, { { 1, 150, 120 }, { 0, 150, 120 }, true }));
    EXPECT_EQ(Rules::FindWhoWentOn(run, 9), 0);
    EXPECT_EQ(Rules::GetExitText(run), "Your last match was level: run rate decided");
}

TEST(TournamentRules, ATestsFiguresAreOfEachInningsAndItsWicketsCount)
{
    constexpr int   Batsman = 7, Bowler = 8;
    TournamentPrefs run = StartTournament({ TournamentFormat::League, KnockoutType::Eliminator, 2, 1, 0, 0, 0 });
    for (const int runs : { 44, 176, 12 })
        Rules::setBatsmanStats(run, 0, std::array{ BatsmanStats{ .ID = Batsman, .runScored = runs, .ballFaced = 90 } }, 0);
    for (const int wickets : { 4, 6 })
        Rules::setBowlerStats(run, 0, std::array{ BowlerStats{ .ID = Bowler, .ballsBowled = 90, .wicketTaken = wickets } }, 0);
    PlayByRank(run, 0);  // without wickets, as a Test is reported

    const auto getBest = [&run] {
        const auto list = Rules::StatsSubCategories::HIGHEST_INDIVIDUAL_SCORE;
        return Rules::GetValueText(list, Rules::GetLeaders(run, list).front());
    };
    EXPECT_EQ(getBest(), "176");
    EXPECT_EQ(Rules::GetUserRecords(run).totalWickets, 10);
    run.userStats[0].front().bestScore = 0;
    EXPECT_EQ(getBest(), "232") << "older versions kept only the sum";
}

TEST(TournamentRules, AMatchWithoutBowlingKeepsTheBestFigures)
{
    constexpr int   Player = 7;
    TournamentPrefs run    = StartTournament({ TournamentFormat::League, KnockoutType::Eliminator, 4, 1, 0, 0, 0 });
    Rules::setBowlerStats(run, 0, std::array{ BowlerStats{ .ID = Player, .ballsBowled = 12, .runsGiven = 30 } }, 0);
    Rules::setBatsmanStats(run, 1, std::array{ BatsmanStats{ .ID = Player, .runScored = 5, .ballFaced = 4 } }, 0);
    const auto list = Rules::StatsSubCategories::BEST_BOWLING_FIGURE;
    EXPECT_EQ(Rules::GetValueText(list, Rules::GetLeaders(run, list).front()), "0/30");
}

TEST(TournamentRules, AFractionOfARunDecidesBetweenAverages)
{
    TournamentPrefs run = StartTournament({ TournamentFormat::League, KnockoutType::Eliminator, 2, 1, 0, 0, 0 });
    for (const int runs : { 40, 41 })
        for (const int score : { runs, 0 })
            Rules::setBatsmanStats(run, 0,
                                   std::array{ BatsmanStats{
                                       .ID = runs, .runScored = score, .ballFaced = 30, .batStatus = BattingStatus::kBowled } },
                                   0);
    for (const int runs : { 15, 14 })
        Rules::setBowlerStats(
            run, 0, std::array{ BowlerStats{ .ID = runs, .ballsBowled = 12, .runsGiven = runs, .wicketTaken = 2 } }, 0);
    for (const auto& [list, first] : { std::pair(Rules::StatsSubCategories::HIGHEST_BATTING_AVERAGE, "20.50"),
                                       std::pair(Rules::StatsSubCategories::BEST_BOWLING_AVERAGE, "7.00") })
        EXPECT_EQ(Rules::GetValueText(list, Rules::GetLeaders(run, list).front()), first);
}

TEST(TournamentRules, APairThatIsPartedByAWideDoesntHideTheLaterOnes)
{
    TournamentPrefs run = StartTournament({ TournamentFormat::League, KnockoutType::Eliminator, 2, 1, 0, 0, 0 });
    Partnerships    pairs;
    pairs[0] = { .firstPlayerName = "A", .partnershipRuns = 1, .partnershipExtras = 1 };
    pairs[1] = { .firstPlayerName = "B", .partnershipRuns = 64, .partnershipBalls = 40 };
    Rules::setPartnerShipData(run, 0, pairs);
    EXPECT_EQ(run.partnershipData[0].size(), 2u);
    EXPECT_EQ(Rules::GetUserRecords(run).bestPartnerShip, 64);
}

TEST(TournamentRules, ASideThatIsBowledOutCountsAllItsOvers)
{
    TournamentPrefs run = StartTournament({ TournamentFormat::League, KnockoutType::Eliminator, 2, 1, 0, 0, 0 });
    ASSERT_TRUE(Rules::setMatchWinner(run, 0, { { 1, 121, 66, 2 }, { 0, 120, 92, 10 } }));
    EXPECT_FLOAT_EQ(Rules::FindRow(run, Rules::TournamentStage::League, 1)->NetRunRate, 11 - 6);
}

TEST(TournamentRules, StagesThatDontFitAreReportedInsteadOfLooping)
{
    // Two qualifiers from each group leave the fixtures between them unfilled.
    TournamentPrefs run =
        StartTournament({ TournamentFormat::LeagueSuperAndKnockout, KnockoutType::Eliminator, 6, 2, 2, 2, 1 });
    run.userTeam = Rules::NOT_DECIDED;
    Random random(1);
    EXPECT_FALSE(Rules::decideNonUserWinner(run, {}, random));
}
