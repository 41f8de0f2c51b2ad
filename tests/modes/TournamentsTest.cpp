/*
 * Plays tournaments by reporting made-up matches, and checks the record each one leaves: fixtures,
 * winner, prize due, leaders and the waits of the poll. The runs live in the Tournaments
 * singleton. A test enters one, builds the user's next match from its fixtures, and hands match
 * and verdict to RecordMatch until isTournamentFinished is set. Enter has to come before MakeMatch
 * or Play, since both need the shown run. Restart, or a trip through the graph, stands where a
 * test asks what outlives the game.
 */
#include "modes/tournaments/Tournaments.h"
#include "core/logging/FileUtils.h"
#include "core/util/Dates.h"
#include "data/saves/GamePrefsManager.h"
#include "data/tables/AesEncryptor.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TournamentData.h"
#include "engine/Random.h"
#include "engine/files/Encoding.h"
#include "engine/files/Files.h"
#include "engine/reflection/Graph.h"
#include "engine/time/Clock.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchInfo.h"
#include "modes/auction/AuctionLeague.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Leaders.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/TournamentFBPoll.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserWallet.h"

#include <filesystem>

namespace
{
class TournamentRuns : public GameTest
{
protected:
    // The team is set before the start, since the user's fixtures are looked up by userTeam. The
    // index wraps round: with 10 teams, 12 picks team 2. The reference points into the Tournaments
    // singleton, so it must not be kept across a Restart.
    TournamentPrefs& Enter(TournamentType type, std::size_t team = 0)
    {
        if (type == AuctionLeague::Type)
            EXPECT_TRUE(AuctionLeague::Instance().Begin());
        else
        {
            Tournaments::Instance().setTournamentType(type);
            Tournaments::Instance().ResetTournamentPrefs();
        }
        TournamentPrefs& run         = *Tournaments::Instance().GetRun();
        run.userTeam                 = run.teamsInTournament[team % run.teamsInTournament.size()];
        run.tournamentSettings.overs = 20;
        EXPECT_TRUE(Tournaments::Instance().startTournament());
        return run;
    }

    // The player's next match, as it stands at its end.
    MatchInfo MakeMatch(int userRuns, int opponentRuns)
    {
        // Once the user has no match left, FindUserFixture gives nothing and value() throws, so
        // the tournament must still be on.
        const TournamentPrefs&          run     = GetShownRun();
        const TournamentFactory::Match& fixture = run.fixtures[TournamentFactory::FindUserFixture(run).value()];
        MatchInfo                       match;
        // A fresh number keeps two matches with equal scores apart, while one MatchInfo reported
        // twice carries the same number both times.
        match.startTicks          = ++m_Ticks;
        match.laws.overs          = 20;
        match.userTeam            = run.userTeam;
        match.opponentTeam        = fixture.Team1 == run.userTeam ? fixture.Team2 : fixture.Team1;
        // Index 1 is the second innings. The user bats first here, and 120 balls are the full 20
        // overs of six.
        match.currentInningsIndex = 1;
        match.inningsData[0]      = { .teamId_Batting = match.userTeam, .TotalRuns = userRuns, .TeamBallsFaced = 120 };
        match.inningsData[1]      = { .teamId_Batting = match.opponentTeam, .TotalRuns = opponentRuns, .TeamBallsFaced = 120 };
        return match;
    }

    // Goes by the scores alone: 200 against 100 is a win for the user by 100 runs, 10 against 11
    // one for the opponent by 1. This needs the user's innings to be the first; only for a tie,
    // which names no winner, may a test swap them.
    static FinalResult GetResult(const MatchInfo& match)
    {
        const int lead = match.inningsData[0].TotalRuns - match.inningsData[1].TotalRuns;
        if (lead == 0)
            return { Verdict::Tied };
        return { Verdict::WonByRuns, lead > 0 ? match.userTeam : match.opponentTeam, std::abs(lead) };
    }

    int Play(int userRuns, int opponentRuns)
    {
        const MatchInfo match = MakeMatch(userRuns, opponentRuns);
        return Tournaments::Instance().RecordMatch(match, GetResult(match));
    }

    std::int64_t m_Ticks = 0;
};

// What would be there after the game was closed and opened again.
void SaveAndLoad(TournamentProgressionData& record)
{
    // The record is replaced by what was read back, so play goes on with nothing but what the
    // graph carries.
    std::string problem;
    record = ReadGraph<TournamentProgressionData>(*WriteGraph(record), problem).value();
}
}

// TOURNAMENT_RUNS=1000 for the long form.
TEST_F(TournamentRuns, EveryTournamentEndsWithAChampionThroughTiesAndRestarts)
{
    const char* wanted = std::getenv("TOURNAMENT_RUNS");
    const int   runs   = wanted ? std::atoi(wanted) : 5;
    // A row of the Tour format fails the inner condition at its first seed and is passed over. The
    // seed decides the user's team as well as the scores.
    for (const TournamentData& row : GameDataReader::Instance().GetTournamentData())
        for (int seed = 0; seed < runs && row.config.format != TournamentFormat::Tour; ++seed)
        {
            SCOPED_TRACE(row.config.name + ", seed " + std::to_string(seed));
            Random                     random(static_cast<std::uint64_t>(seed));
            TournamentProgressionData& record = Tournaments::Instance().Get(row.config.ID);
            Enter(row.config.ID, static_cast<std::size_t>(seed));
            for (std::size_t match = 0; !record.isTournamentFinished; ++match)
            {
                // Bounds the loop: the user can't have more matches than there are fixtures, so a
                // tournament that never ends fails here instead of running on.
                ASSERT_LT(match, record.tournamentPrefs->fixtures.size());
                const std::optional<std::size_t> next = TournamentFactory::FindUserFixture(*record.tournamentPrefs);
                ASSERT_TRUE(next);
                SaveAndLoad(record);
                ASSERT_EQ(TournamentFactory::FindUserFixture(*record.tournamentPrefs), next);
                // The user makes 150. A 0 from the first draw makes a tie; otherwise the opponent
                // ends between 120 and about 170, so wins and defeats can both come.
                Play(150, random.Int(0, 4) == 0 ? 150 : 150 + random.Int(-30, 21));
                SaveAndLoad(record);
            }

            const TournamentPrefs& run = *record.tournamentPrefs;
            // A crusade that the user loses ends without a winner. Any other end must name a
            // champion who is in the list of teams exactly once.
            const bool             isOut =
                row.config.format == TournamentFormat::Crusade && run.tournamentWinner == TournamentFactory::NOT_DECIDED;
            EXPECT_TRUE(isOut || std::ranges::count(run.teamsInTournament, run.tournamentWinner) == 1);
            EXPECT_FALSE(record.duePrize.empty());
            // What one side gains the other loses: 150 against 130 over 20 overs each is +1 and
            // -1. The table therefore sums to about 0, with 0.01 left for rounding.
            float rates = 0;
            for (const TournamentFactory::TeamPerformance& team : run.standings)
                rates += team.NetRunRate;
            EXPECT_NEAR(rates, 0, 0.01f);
        }
}

TEST_F(TournamentRuns, TheChampionsPrizeIsPaidOnceWheneverTheGameIsClosed)
{
    const TournamentType type   = TournamentType::ASIA_CUP_2023;
    const auto           record = [&]() -> TournamentProgressionData& { return Tournaments::Instance().Get(type); };
    Enter(type);
    // 200 against 100 wins each match, so the user has to be the champion. The initialiser plays
    // first, and only then is the record asked whether that was the final.
    while (!record().isTournamentFinished)
        if (const int champion = Play(200, 100); record().isTournamentFinished)
            EXPECT_EQ(champion, GetShownRun().userTeam) << "the presentation shows who lifts the cup";

    // Closed right after the final
    const int before = GetWallet().Get(Wallet::Coins);
    Restart();
    EXPECT_EQ(record().totalTournamentWon, 1);
    const auto coins = std::ranges::find(record().duePrize, "Coins", &ItemAttributes::subType);
    ASSERT_NE(coins, record().duePrize.end());
    const int due = coins->value;
    EXPECT_GT(due, 3500) << "the share of the last match, and what the card promises";

    // Killed after the profile was saved, and before the tournament was
    GamePrefsManager::Instance().WaitUntilSaved();
    // The copy keeps the prize as due while ClaimPrize pays it into the wallet. Putting the copy
    // back and saving it leaves what a kill between the two saves would: coins paid, prize still
    // owed. The second claim must notice this and pay nothing.
    const TournamentProgressionData unpaid = record();
    EXPECT_FALSE(Tournaments::Instance().ClaimPrize(type).empty());
    record() = unpaid;
    Tournaments::Instance().Save(type);
    Restart();
    EXPECT_TRUE(Tournaments::Instance().ClaimPrize(type).empty());
    EXPECT_TRUE(record().duePrize.empty());
    EXPECT_EQ(GetWallet().Get(Wallet::Coins), before + due);
}

TEST_F(TournamentRuns, TheFirstWinPaysMostHoweverOftenTheCupWasLost)
{
    for (const TournamentType type : { TournamentType::ASIA_CUP_2023, AuctionLeague::Type })
    {
        SCOPED_TRACE(ToText(type));
        // Against 150, a score of 100 loses each match and 200 wins each. The result is the number
        // of Gems entries due at the end.
        const auto finish = [&](int userRuns) {
            Enter(type);
            const TournamentProgressionData& record = Tournaments::Instance().GetCurrent();
            while (!record.isTournamentFinished)
                Play(userRuns, 150);
            return std::ranges::count(record.duePrize, "Gems", &ItemAttributes::subType);
        };
        // The order matters: a defeat, which must not use up the reward for a first win, then the
        // win that earns it, then one that no longer does.
        EXPECT_EQ(finish(100), 0);
        EXPECT_EQ(finish(200), 1);
        EXPECT_EQ(finish(200), 0);
    }
}

TEST_F(TournamentRuns, ADefeatEarnsAsMuchAsWasPlayed)
{
    // Coins follow the share of balls played: 12 of 120 is a tenth, and a tenth of 300 is 30.
    // Simulated balls don't count as played, yet a match simulated throughout still gives 1 and
    // not 0.
    struct
    {
        const char* match;
        int         balls, simulated, expected;
    } const Cases[]{ { "to its end", 120, 0, 300 }, { "thrown away", 12, 0, 30 }, { "left to auto-play", 120, 120, 1 } };
    for (const auto& [name, balls, simulated, expected] : Cases)
    {
        SCOPED_TRACE(name);
        Enter(TournamentType::WORLD_CUP_2015);
        MatchInfo match = MakeMatch(10, 11);
        for (InningsData& innings : std::span(match.inningsData).first(2))
            innings.TeamBallsFaced = balls, innings.ballsSimulated = simulated;
        Tournaments::Instance().RecordMatch(match, GetResult(match));
        const std::vector<ItemAttributes>& prize = Tournaments::Instance().GetCurrent().duePrize;
        const auto                         coins = std::ranges::find(prize, "Coins", &ItemAttributes::subType);
        ASSERT_NE(coins, prize.end());
        EXPECT_EQ(coins->value, expected);
    }
}

TEST_F(TournamentRuns, AMatchThatIsReportedAgainAfterAKillCountsOnce)
{
    const TournamentPrefs& run   = Enter(TournamentType::LEGENDS_CUP);
    MatchInfo              match = MakeMatch(180, 120);
    match.userBatsmenStats       = { { .ID = 7, .name = "A", .runScored = 101, .ballFaced = 60 },
                                     { .ID = 8, .name = "B", .runScored = 50, .ballFaced = 30, .batStatus = BattingStatus::kBowled },
                                     { .ID = 9, .name = "C" } };
    // Both reports carry the same startTicks. If the second counted too, there would be two
    // matches played and 202 runs for A. B's score of exactly 50 is a fifty already.
    for (int report = 0; report < 2; ++report)
        Tournaments::Instance().RecordMatch(match, GetResult(match));

    const TournamentFactory::TeamRecord record = TournamentFactory::GetTeamRecord(run, run.userTeam);
    EXPECT_EQ(std::pair(record.played, record.won), std::pair(1, 1));
    const auto leaders = TournamentFactory::GetLeaders(run, TournamentFactory::StatsSubCategories::MOST_RUNS);
    ASSERT_EQ(leaders.size(), 2) << "who faced no ball has no figures";
    EXPECT_EQ(leaders[0].runsScored, 101);
    EXPECT_EQ(std::pair(leaders[0].centuries, leaders[1].fifties), std::pair(1, 1));
}

TEST(TournamentLeaders, TheEconomyRateIsThatOfTheScoreCard)
{
    // 11 balls are written as 1.5 overs but are 11/6 of an over: 10 * 6 / 11 = 5.45. Dividing by
    // 1.5 would give 6.67.
    const TournamentFactory::PlayerStat bowler{ .ballsBowled = 11, .runsGiven = 10 };
    EXPECT_EQ(TournamentFactory::GetValueText(TournamentFactory::StatsSubCategories::BEST_ECONOMY_RATE, bowler), "5.45");
}

TEST_F(TournamentRuns, ANewRunKeepsWhatWasWon)
{
    Enter(TournamentType::ASIA_CUP_2023);
    while (!Tournaments::Instance().GetCurrent().isTournamentFinished)
        Play(200, 100);
    GetManager().SetMatchType(Defines::MatchType::TEST_MATCH);  // left over from a tour
    Tournaments::Instance().GetRun()->IsActiveInFBPoll = true;
    EXPECT_FALSE(Enter(TournamentType::ASIA_CUP_2023).IsActiveInFBPoll) << "its pauses were for the run that the poll opened";
    Restart();
    const TournamentProgressionData& record = Tournaments::Instance().Get(TournamentType::ASIA_CUP_2023);
    EXPECT_TRUE(record.isTrophyUnlocked && record.isReplay && record.isStarted);
    EXPECT_TRUE(record.duePrize.empty()) << "the first run's prize went to the player before its record did";
}

TEST_F(TournamentRuns, WhoTurnsBackFromThePollEntersAsUsual)
{
    Tournaments& tournaments = Tournaments::Instance();
    tournaments.setTournamentType(TournamentType::TEST_CHAMPIONSHIP);
    tournaments.GetRun()->IsActiveInFBPoll = true;
    tournaments.setTournamentType(TournamentType::TEST_CHAMPIONSHIP);  // its card on the home screen
    EXPECT_FALSE(tournaments.GetRun()->IsActiveInFBPoll);
}

TEST_F(TournamentRuns, AClockThatIsSetBackDoesntLengthenTheWaitOfThePoll)
{
    Enter(TournamentType::IPL_2023);
    TournamentPrefs& run = *Tournaments::Instance().GetRun();
    run.IsActiveInFBPoll = true;
    Play(200, 100);
    const double wait = TournamentFBPoll::GetSecondsToNextMatch(run);
    ASSERT_GT(wait, 0);

    // The date is text that holds ticks. Moving it 8 days on looks to the game like a clock set 8
    // days back, and startTournament has to cut the wait to the length measured above. The 1
    // second allows for time that passes meanwhile.
    constexpr std::int64_t Days = 8 * 24 * 3600 * TicksInASecond;
    run.NextMatchStartDate      = std::to_string(std::stoll(run.NextMatchStartDate) + Days);
    Tournaments::Instance().startTournament();
    EXPECT_NEAR(TournamentFBPoll::GetSecondsToNextMatch(run), wait, 1);
}

TEST_F(TournamentRuns, ARematchTakesBackTheDefeatThatEndedACrusade)
{
    const TournamentType             type              = TournamentType::WORLD_CUP_2015;
    const TournamentPrefs&           run               = Enter(type);
    const TournamentProgressionData& record            = Tournaments::Instance().Get(type);
    Tournaments::Instance().GetRun()->IsActiveInFBPoll = true;
    Play(200, 100);
    EXPECT_NE(run.NextMatchStartDate, "");
    EXPECT_FALSE(Tournaments::Instance().Rematch_Crusade()) << "a win stays";
    MatchInfo tied = MakeMatch(150, 150);
    std::swap(tied.inningsData[0], tied.inningsData[1]);
    Tournaments::Instance().RecordMatch(tied, GetResult(tied));
    EXPECT_FALSE(record.isTournamentFinished) << "a tie is no defeat, whoever batted first";
    // A date left by an earlier match could still be here after the defeat, so it is cleared to
    // show that the defeat sets none.
    Tournaments::Instance().GetRun()->NextMatchStartDate.clear();
    Play(100, 200);
    ASSERT_TRUE(record.isTournamentFinished);
    EXPECT_EQ(run.NextMatchStartDate, "") << "the poll asks for no wait before a rematch";

    TournamentFBPoll::SetNextMatchStartDate(*Tournaments::Instance().GetRun());  // as older versions did
    EXPECT_TRUE(Tournaments::Instance().Rematch_Crusade());
    EXPECT_LE(TournamentFBPoll::GetSecondsToNextMatch(run), 0);
    // Fixture 0 was won and fixture 1 tied, so the defeat was in fixture 2, which the rematch has
    // opened again.
    EXPECT_EQ(TournamentFactory::FindUserFixture(run), 2u) << "the lost match, not the one before or after it";
    while (!record.isTournamentFinished)
        Play(200, 100);
    EXPECT_EQ(run.tournamentWinner, run.userTeam);
    EXPECT_FALSE(Tournaments::Instance().ClaimPrize(type).empty()) << "what the defeat had earned was another prize";
}

TEST(TournamentPoll, DaysWithoutACupKeepTheirPlaceInTheCalendar)
{
    using namespace TournamentFBPoll;
    constexpr std::int64_t Day = 24 * 3600 * TicksInASecond;

    // Day 1 has tag 34 and day 4 has tag 10; days 2 and 3 give -1. The last entry sets the length,
    // so day 5 starts over with 34.
    const CloudConfig  config{ .StartDateText = "2026-01-01T00:00:00Z", .DayDatas = { { 1, 34 }, { 4, 10 } } };
    const std::int64_t start  = Utility::StringToDateTime(config.StartDateText).value();
    const int          tags[] = { 34, -1, -1, 10, 34 };
    for (int day = 0; day < std::ssize(tags); ++day)
        EXPECT_EQ(GetTournamentDailyUnlockedID(config, start + day * Day), tags[day]) << "day " << day + 1;
    // One tick before the start. Integer division rounds -1 / Day to 0, which would be the first
    // day, so earlier times need an answer of their own.
    EXPECT_EQ(GetTournamentDailyUnlockedID(config, start - 1), -1);
}

TEST(TournamentPoll, TheServersCalendarReplacesOurs)
{
    using namespace TournamentFBPoll;
    TestGame                    game;
    const std::filesystem::path answer   = FileUtils::GetPersistentPath() / "RemoteConfig.json";
    // The calendar is JSON, encrypted and then turned into Base64, so that it fits as a text value
    // into the JSON of the answer.
    const std::string           calendar = ToBase64(AesEncryptor::Encrypt(AsBytes(
        R"({ "StartDateText": "2026-01-01T00:00:00Z", "NextMatchDelayInMinutes": 5, "DayDatas": [{ "Day": 1, "TournamentID": 34 }] })")));
    EXPECT_NE(GetConfig().NextMatchDelayInMinutes, 5);

    game.Quit();
    ASSERT_TRUE(WriteFile(answer, R"({ "keys": { "tournament_fb_poll": ")" + calendar + R"(" } })"));
    game.Restart();
    EXPECT_EQ(GetConfig().NextMatchDelayInMinutes, 5);
    // A calendar of one day repeats daily, so tag 34 is found on whatever date the test runs, once
    // the start has passed.
    EXPECT_EQ(FindTournament(GetTournamentDailyUnlockedID(GetConfig(), GetServerDateTime())),
              TournamentType::TEST_CHAMPIONSHIP);
}
