/*
 * Checks tours, which are planned as series of Tests, one-day matches and T20s and then run as a
 * tournament of two teams. The plan tests work on a bare _Tour_Prefs and look at order, dates and
 * grounds. The others hand such a plan to TourManager, start it as CAMPAIGN_MODE with fixtures
 * made from it, and report results one by one. Plan and run are kept by two singletons, which have
 * to be set up and restored together.
 */
#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchSetup.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/tours/TourManager.h"
#include "modes/tours/TourPlan.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"

namespace
{
constexpr SeriesSequence Tests = SeriesSequence::Test, ODI = SeriesSequence::ODI, T20 = SeriesSequence::T20;

constexpr std::chrono::sys_days FirstOfMarch = std::chrono::year(2024) / 3 / 1;

// Formats are added in the order of AllSeries. counts is indexed by the value of the enum, so its
// entries have to keep to that: Test, ODI, T20. Teams 1 and 2 are the ones that TourRuns::Play
// reports.
_Tour_Prefs PlanTour(int tests, int oneDays, int twenties)
{
    _Tour_Prefs tour{ .userTeam = 1, .opponentTeam = 2 };
    const int   counts[]{ tests, oneDays, twenties };
    for (const SeriesSequence format : AllSeries)
        for (int match = 0; match < counts[static_cast<int>(format)]; ++match)
            AddMatch(tour, format);
    return tour;
}

class TourRuns : public GameTest
{
protected:
    // The teams are read before the tour is moved into TourManager. After that the fixtures have
    // to come from the manager's tour, as the parameter is used up.
    static void Begin(_Tour_Prefs tour)
    {
        Tournaments::Instance().setTournamentType(TournamentType::CAMPAIGN_MODE);
        Tournaments::Instance().ResetTournamentPrefs();
        TournamentPrefs& run              = *Tournaments::Instance().GetRun();
        run.userTeam                      = tour.userTeam;
        run.teamsInTournament             = { tour.userTeam, tour.opponentTeam };
        TourManager::Instance().GetTour() = std::move(tour);
        TourManager::Instance().saveData();
        EXPECT_TRUE(Tournaments::Instance().startTournament(MakeTourFixtures(TourManager::Instance().GetTour())));
    }

    // -1: the match ends level.
    int Play(int winner)
    {
        MatchInfo match;
        match.startTicks                    = ++m_Ticks;
        match.userTeam                      = 1;
        match.opponentTeam                  = 2;
        match.inningsData[0].teamId_Batting = 1;
        match.inningsData[1].teamId_Batting = 2;
        return Tournaments::Instance().RecordMatch(match, { winner < 0 ? Verdict::Tied : Verdict::WonByRuns, winner, 10 });
    }

    std::int64_t m_Ticks = 0;
};
}

TEST(TourPlan, DatesAndFixturesFollowTheChosenOrder)
{
    _Tour_Prefs tour = PlanTour(0, 2, 0);
    AddMatch(tour, Tests);
    tour.matchDates = MakeMatchDates(tour, FirstOfMarch);
    EXPECT_EQ(GetPlayingOrder(tour), (std::vector{ ODI, Tests }));
    EXPECT_EQ(GetMatchDate(tour, ODI, 1), "4-3-2024");
    EXPECT_EQ(GetMatchDate(tour, Tests, 0), "7-3-2024");

    ChoosePosition(tour, Tests, 0);
    // The dates are stored in the tour, so a change of order shows only once they are made again.
    // The Test now takes 1 March; with the ODIs still three days apart, they fall on the 10th and
    // the 13th.
    tour.matchDates = MakeMatchDates(tour, FirstOfMarch);
    EXPECT_EQ(GetMatchDate(tour, Tests, 0), "1-3-2024");
    EXPECT_EQ(GetMatchDate(tour, ODI, 1), "13-3-2024");
    const std::vector<TournamentFactory::Match> fixtures = MakeTourFixtures(tour);
    ASSERT_EQ(fixtures.size(), 3u);
    EXPECT_EQ(fixtures[0].matchType, Defines::MatchType::TEST_MATCH);
}

TEST(TourPlan, WhenAFormatIsRemovedTheOthersKeepTheirOrder)
{
    for (const SeriesSequence removed : AllSeries)
    {
        SCOPED_TRACE(GetLabel(removed));
        _Tour_Prefs                 tour  = PlanTour(1, 1, 1);
        std::vector<SeriesSequence> order = GetPlayingOrder(tour);
        RemoveMatch(tour, removed, 0);
        std::erase(order, removed);
        EXPECT_EQ(GetPlayingOrder(tour), order);
        // If two of the formats left shared a position, moving the last one to the front could not
        // be relied on to bring it there.
        ChoosePosition(tour, order.back(), 0);
        EXPECT_EQ(GetPlayingOrder(tour).front(), order.back()) << "each has a place of its own";
    }
}

TEST(TourPlan, TheMatchThatIsRemovedTakesItsGroundAlong)
{
    _Tour_Prefs tour       = PlanTour(0, 3, 0);
    tour.Get(ODI).stadiums = { 4, 5, 6 };
    RemoveMatch(tour, ODI, 0);
    EXPECT_EQ(tour.Get(ODI).matches, 2);
    EXPECT_EQ(tour.Get(ODI).stadiums[0], 5);
    EXPECT_EQ(tour.Get(ODI).stadiums[1], 6);
}

TEST_F(TourRuns, ASeriesGoesToWhoWinsMoreOfIt)
{
    struct
    {
        // Three Tests come before one T20. Two wins in a row decide a series of three, yet -1 is
        // expected until the third match has been played. One win each and a tie stays at -1.
        std::array<int, 3> winners;
        int                expected;
    } const Cases[]{ { { 1, 2, 1 }, 1 }, { { 2, 2, -1 }, 2 }, { { 1, 2, -1 }, -1 }, { { 2, 2, 1 }, 2 } };
    for (const auto& [winners, expected] : Cases)
    {
        Begin(PlanTour(3, 0, 1));
        EXPECT_EQ(Play(winners[0]), -1);
        EXPECT_EQ(Play(winners[1]), -1);
        EXPECT_EQ(Play(winners[2]), expected);
        EXPECT_EQ(GetCurrentMatchFormate(), T20);
    }
}

TEST_F(TourRuns, ALongerTourEarnsMore)
{
    struct
    {
        const char* tour;
        int         tests, oneDays, twenties, overs;
    } const Cases[]{ { "one match of five overs", 0, 0, 1, 5 },
                     { "one of twenty", 0, 0, 1, 20 },
                     { "three of twenty", 0, 0, 3, 20 },
                     { "three Tests", 3, 0, 0, 90 } };
    // Each case must earn more than the one before it, so the order of Cases counts.
    int least = 0;
    for (const auto& [name, tests, oneDays, twenties, overs] : Cases)
    {
        _Tour_Prefs tour = PlanTour(tests, oneDays, twenties);
        for (TourSeries& series : tour.series)
            series.overs = overs;
        Begin(std::move(tour));
        // A trophy from the case before would take the reward of a first win from this one, and
        // the sums could not be compared.
        Tournaments::Instance().GetCurrent().isTrophyUnlocked = false;
        for (int match = 0; match < tests + oneDays + twenties; ++match)
            Play(1);
        const std::vector<ItemAttributes>& prize = Tournaments::Instance().GetCurrent().duePrize;
        const auto                         coins = std::ranges::find(prize, "Coins", &ItemAttributes::subType);
        ASSERT_NE(coins, prize.end()) << name;
        EXPECT_GT(coins->value, least) << name;
        least = coins->value;
    }
}

TEST_F(TourRuns, ASquadPickedByHandBatsInOrder)
{
    _Tour_Prefs                tour  = PlanTour(0, 1, 0);
    std::vector<PlayerDetails> squad = GameDataReader::Instance().LoadPlayerDetails(tour.userTeam, false);
    // The squad goes in from last to first, so the rising order checked below can't come from the
    // input.
    std::ranges::sort(squad, std::greater(), &PlayerDetails::ODIBattingPosition);
    tour.Get(ODI).squad = squad;
    Begin(std::move(tour));
    EXPECT_TRUE(
        std::ranges::is_sorted(GetSquad(GetManager().GetMatchTerms(), 1, true), {}, &PlayerDetails::ODIBattingPosition));
}

TEST_F(TourRuns, ATourWaitsBeforeItsTestWhenTheGameIsClosed)
{
    _Tour_Prefs tour = PlanTour(1, 1, 0);
    ChoosePosition(tour, ODI, 0);
    tour.Get(ODI).squad.resize(16);
    Begin(std::move(tour));
    Play(1);
    GetManager().SetMatchType(Defines::MatchType::TEST_MATCH);  // as the choice of the squad leaves it

    // With both singletons gone, the next calls have to build them from what was saved. The ODI
    // was put first, so its winner is at the front and the Test comes next. The 16 picked for the
    // ODI must not turn up as the squad of the Test.
    Tournaments::Instance().DestroyInstance();
    TourManager::Instance().DestroyInstance();
    Tournaments::Instance().setTournamentType(TournamentType::CAMPAIGN_MODE);
    EXPECT_EQ(GetShownRun().fixtures.front().winner, 1);
    EXPECT_EQ(GetCurrentMatchFormate(), Tests);
    EXPECT_EQ(TourManager::Instance().GetTour().Get(ODI).squad.size(), 16u);
    EXPECT_TRUE(TourManager::Instance().GetTour().Get(Tests).squad.empty());
}
