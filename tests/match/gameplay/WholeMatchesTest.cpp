/*
 * Simulates whole matches in several formats and checks their books, results, scores, rain rules
 * and saves. Begin builds a match from a seed, and PlayBall simulates one ball and sees to
 * whatever stopped play, until it returns false at the end of the match. CheckBook and CheckResult
 * then work out the figures again from separate totals. Other tests simulate long stretches in one
 * call, or set the fields of a match by hand to reach a rare moment directly.
 */
#include "core/defines/Constants.h"
#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/reflection/Json.h"
#include "match/batting/Dismissals.h"
#include "match/gameplay/CSimulator.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/MatchSave.h"
#include "match/gameplay/MatchSetup.h"
#include "match/gameplay/RainRules.h"
#include "tests/BakedResources.h"
#include "tests/ExpectedError.h"

#include <functional>
#include <gtest/gtest.h>
#include <map>

namespace
{
// CheckResult asks for the runs of each side by these ids, whichever of them batted first.
constexpr int UserTeam = 3, OpponentTeam = 8;

struct Format
{
    const char* name;
    bool        isTest;
    int         overs;
    bool        isSuperOver = false;
};
// Tests pick from this by index, so new formats belong at the end: 2 is five overs, 4 twenty, 5
// fifty, 6 the short Test and 7 the full one.
constexpr Format Formats[]{
    { "super over", false, 1, true }, { "2 overs", false, 2 },   { "5 overs", false, 5 },    { "10 overs", false, 10 },
    { "20 overs", false, 20 },        { "50 overs", false, 50 }, { "short Test", true, 30 }, { "Test", true, 90 },
};

std::vector<PlayerDetails> GetEleven(const std::string& squad)
{
    // This is a copy, so sorting and cutting it leaves the loaded table alone. An unknown squad
    // name makes at() throw.
    std::vector<PlayerDetails> players = GameDataReader::Instance().m_allPlayersDetailsDict.at(squad);
    // A stable sort keeps players of equal position in the order of the table, so the same eleven
    // is picked each time.
    std::ranges::stable_sort(players, {}, &PlayerDetails::ODIBattingPosition);
    players.resize(Defines::MAX_PLAYERS_SQUAD);
    return players;
}

// The member is a pointer to a field, which std::invoke reads from each record, so one function
// adds up runs, balls, wickets or extras.
int Sum(const auto& records, auto member)
{
    int sum = 0;
    for (const auto& record : records)
        sum += std::invoke(member, record);
    return sum;
}

// Plays as the screens will: whatever stops the match is seen to, then it goes on.
class WholeMatches : public testing::Test
{
protected:
    // The members are built before this body runs, so the engine with its resource folders is
    // there when the tables are loaded.
    WholeMatches()
    {
        (void)GameDataReader::Instance().LoadData();
        EXPECT_TRUE(GameDataReader::Instance().LoadDataBasedOnMatchType()) << "build everything first: this reads what ships";
    }

    // Equal arguments give an equal match: the toss, whatever MakeMatch draws and the rain all
    // come from one generator, in this order. An extra draw in between would change the matches of
    // all seeds.
    static MatchInfo Begin(const Format& format, std::uint64_t seed, const std::string& user = "India",
                           const std::string& opponent = "Australia", int rainPercent = 0)
    {
        Random     random(seed);
        MatchSetup setup;
        setup.laws.isTest            = format.isTest;
        setup.laws.isSuperOver       = format.isSuperOver;
        setup.laws.isTieBroken       = !format.isSuperOver;
        setup.laws.overs             = format.overs;
        setup.laws.maxOversPerBowler = GetOversPerBowler(format.overs);
        setup.laws.oversForNewBall   = format.isTest ? 80 : 0;
        setup.userTeam               = UserTeam;
        setup.opponentTeam           = OpponentTeam;
        // The Test squads have keys of their own, such as "India_Test".
        setup.userPlayerDetails      = GetEleven(user + (format.isTest ? "_Test" : ""));
        setup.opponentPlayerDetails  = GetEleven(opponent + (format.isTest ? "_Test" : ""));
        // The upper bound is exclusive, so this draws 0 or 1, and the user's side bats first in
        // about half of the matches.
        setup.isUserBatting          = random.Int(0, 2) == 0;
        MatchInfo match              = MakeMatch(std::move(setup), random);
        SetRainSchedule(match, rainPercent, random);
        return match;
    }

    // The next ball must only depend on the match and the seed, even if the match was saved and loaded in between.
    static bool PlayBall(MatchInfo& match, std::uint64_t seed)
    {
        // A wide or a no-ball doesn't raise the count of balls, so extras are added with a weight
        // of 1000 to give the next ball another seed. After 12 balls with 3 extras this is 3012; a
        // wide makes it 4012.
        const auto balls =
            static_cast<std::uint64_t>(match.getTotalBallsBowled() + 1000 * Sum(match.inningsData, &InningsData::Extras));
        // The large factor keeps the seeds of different matches apart: seed 2 at 3012 gives
        // 2003018, out of reach of what seed 1 gets in a match of normal length.
        Random random(seed * 1'000'003 + balls);
        CSimulator::SimulateNextBall(match, random);
        // A declaration is considered only when play has stopped for at least the end of an over.
        // It has to come before SeeToStoppages, which then finds the innings closed and changes
        // it.
        if (GetStoppage(match) >= Stoppage::Over && canAiDeclare(match, random.Part()))
            Declare(match);
        return SeeToStoppages(match, random);
    }

    static void Play(MatchInfo& match, std::uint64_t seed)
    {
        while (PlayBall(match, seed))
            ;
    }

    // What a side makes when it bats first.
    static double GetAverage(const Format& format, const std::string& user, const std::string& opponent)
    {
        double runs = 0, matches = 0;
        // Begin decides who bats first, so the seeds that send the user's side into the field are
        // left out of both sums.
        for (std::uint64_t seed = 0; seed < 400; ++seed)
            if (MatchInfo match = Begin(format, seed, user, opponent); match.GetIsUserBatting())
            {
                // PlayBall changes the innings itself, so the index leaves 0 as soon as the first
                // innings is over. It is tested first, so that no ball of the second is played.
                while (match.currentInningsIndex == 0 && PlayBall(match, seed))
                    ;
                runs += match.inningsData[0].TotalRuns;
                ++matches;
            }
        return runs / matches;
    }

    // Returns whether there is anything left to play. False comes only from the default branch,
    // once the match itself is over.
    static bool SeeToStoppages(MatchInfo& match, Random& random)
    {
        // This relies on the order of the enumerators: a mere end of an over ranks below Rain and
        // needs nothing done. The stoppage is asked for again after each one, because behind the
        // rain there may be the end of a session.
        for (Stoppage stoppage = GetStoppage(match); stoppage >= Stoppage::Rain; stoppage = GetStoppage(match))
            switch (stoppage)
            {
            case Stoppage::Rain:
                SuspendPlay(match);
                ResumePlay(match);
                break;
            case Stoppage::Session: match.changeSession(); break;
            // The follow-on is enforced whenever the laws allow it.
            case Stoppage::Innings: ChangeInnings(match, CanEnforceFollowOn(match), random); return true;
            default: return false;
            }
        return true;
    }

private:
    // The folder has to be declared before the engine, which takes its path; it is also removed
    // after the engine has gone.
    TemporaryFolder m_Folder;
    Engine          m_Engine{ EngineOptions{ .resourceFolders = { GetBakedResources() }, .dataFolder = m_Folder.GetPath() } };
};

// Holds at any moment of an innings, not only at its end, so it can also be called between two
// stretches.
void CheckBook(const MatchInfo& match, int index)
{
    const InningsData&               innings = match.inningsData[static_cast<std::size_t>(index)];
    const std::vector<BatsmanStats>& batsmen = match.GetBatsmen(index);
    const std::vector<BowlerStats>&  bowlers = match.GetBowlers(index);

    EXPECT_EQ(Sum(batsmen, &BatsmanStats::runScored) + innings.Extras, innings.TotalRuns);
    EXPECT_EQ(Sum(bowlers, &BowlerStats::ballsBowled), innings.TeamBallsFaced);
    // Byes and leg byes count for the side but not against the bowler. With a total of 150 and 10
    // extras, the bowlers together must have given between 140 and 150.
    EXPECT_LE(Sum(bowlers, &BowlerStats::runsGiven), innings.TotalRuns);
    EXPECT_GE(Sum(bowlers, &BowlerStats::runsGiven), innings.TotalRuns - innings.Extras);

    // FindDismissal returns null for a batsman who isn't out; he is never counted, whatever
    // isMeant would say.
    const auto countOut = [&](auto isMeant) {
        return std::ranges::count_if(batsmen, [&](const BatsmanStats& batsman) {
            const DismissalRule* rule = FindDismissal(batsman.batStatus);
            return rule && isMeant(*rule);
        });
    };
    EXPECT_EQ(countOut([](const DismissalRule&) { return true; }), innings.TeamWickets);
    // Run outs, for example, cost the side a wicket but aren't credited to a bowler, so this count
    // can be lower than the one above.
    EXPECT_EQ(countOut([](const DismissalRule& rule) { return rule.isBowlers; }), Sum(bowlers, &BowlerStats::wicketTaken));
    EXPECT_EQ(std::ranges::count_if(innings.FallOfWicket, [](int runs) { return runs >= 0; }), innings.TeamWickets);
    // Only the used entries are compared, since the -1 of the others would break the order. Equal
    // neighbours are fine: two wickets can fall at the same total.
    EXPECT_TRUE(std::ranges::is_sorted(innings.FallOfWicket.begin(), innings.FallOfWicket.begin() + innings.TeamWickets));

    // The limits below are for innings of limited overs.
    if (match.laws.isTest)
        return;
    const int overs = GetOversOfInnings(match, index);
    EXPECT_LE(innings.TeamBallsFaced, overs * BallsPerOver);
    // Bowlers may exceed the new limit if rain has shortened the innings afterwards.
    const int mostOvers = index == 0 ? match.laws.maxOversPerBowler : GetOversPerBowler(overs);
    for (const BowlerStats& bowler : bowlers)
    {
        EXPECT_LE(bowler.ballsBowled, mostOvers * BallsPerOver) << bowler.name;
        EXPECT_TRUE(bowler.ballsBowled == 0 || match.laws.isSuperOver || bowler.bowlingAIType != Defines::BowlingAIType::kNone)
            << bowler.name;
    }
}

// By the totals alone.
void CheckResult(const MatchInfo& match)
{
    const FinalResult  result = GetFinalResult(match);
    const InningsData& last   = match.GetInnings();
    // This needs a second innings to have begun, as the index must be at least 1.
    const int          before = match.inningsData[static_cast<std::size_t>(match.currentInningsIndex - 1)].TotalRuns;
    // A Test is compared over all innings of both sides, otherwise only the last two innings
    // count. If 150 is followed by 140, behind is 10, the margin in runs; it is negative once the
    // chasing side has gone past.
    const int          behind =
        match.laws.isTest ? std::abs(match.getTeamRuns(UserTeam) - match.getTeamRuns(OpponentTeam)) : before - last.TotalRuns;
    switch (result.verdict)
    {
    case Verdict::WonByWickets:
        EXPECT_EQ(result.winner, last.teamId_Batting);
        // A side that may lose ten wickets and has lost four wins by six.
        EXPECT_EQ(result.margin, GetWicketsOfInnings(match) - last.TeamWickets);
        EXPECT_GT(result.margin, 0);
        break;
    case Verdict::WonByRuns:
    case Verdict::WonByInnings:
        EXPECT_NE(result.winner, last.teamId_Batting);
        EXPECT_EQ(result.margin, behind);
        EXPECT_GT(result.margin, 0);
        break;
    // Both halves must agree: the side that batted last has won exactly if it made more than the
    // other.
    case Verdict::WonBySuperOver: EXPECT_EQ(result.winner == last.teamId_Batting, behind < 0); break;
    case Verdict::Tied: EXPECT_EQ(behind, 0); break;
    // A draw is only right when no overs are left to be bowled.
    case Verdict::Drawn: EXPECT_EQ(match.getTotalOversBowled(), match.laws.GetOversInAMatch()); break;
    case Verdict::Undecided: ADD_FAILURE() << "it has ended without a result";
    }
}
}

TEST_F(WholeMatches, TheLawsHoldInThousandsOfThem)
{
    std::map<Verdict, int> verdicts;
    int                    followOns  = 0;
    int                    superOvers = 0;
    for (const Format& format : Formats)
        for (std::uint64_t seed = 0; seed < 1000; ++seed)
        {
            SCOPED_TRACE(testing::Message() << format.name << ", seed " << seed);
            MatchInfo match = Begin(format, seed);
            while (PlayBall(match, seed))
            {
                const BowlerStats* bowler = match.GetCurrentBowler();
                // The current bowler can be null, and then there is nobody to compare.
                EXPECT_FALSE(bowler && bowler->ID == match.previousBowlerID) << "he bowls twice in a row";
            }

            for (int innings = 0; innings <= match.currentInningsIndex; ++innings)
                CheckBook(match, innings);
            CheckResult(match);
            ++verdicts[GetFinalResult(match).verdict];
            superOvers += match.isSuperOverInProgress ? 1 : 0;
            // The same side bats second and third only when it has followed on.
            followOns +=
                match.laws.isTest && match.inningsData[1].teamId_Batting == match.inningsData[2].teamId_Batting ? 1 : 0;
            // Stops at the first match that fails, so its format and seed aren't buried under
            // thousands of others.
            ASSERT_FALSE(HasFailure());
        }
    // Without all these verdicts, the test would prove little.
    for (const Verdict verdict : { Verdict::WonByWickets, Verdict::WonByRuns, Verdict::WonByInnings, Verdict::WonBySuperOver,
                                   Verdict::Tied, Verdict::Drawn })
        EXPECT_GT(verdicts[verdict], 5) << static_cast<int>(verdict);
    EXPECT_GT(followOns, 20);
    EXPECT_GT(superOvers, 100);
}

TEST_F(WholeMatches, NobodyBowlsAllDayFromOneEnd)
{
    constexpr int LongestSpell = 14;  // the usual eight, and more while wickets fall

    for (std::uint64_t seed = 0; seed < 50; ++seed)
    {
        SCOPED_TRACE(seed);
        MatchInfo          match = Begin(Formats[7], seed);
        std::array<int, 2> bowlers{}, spells{};  // at each end
        while (PlayBall(match, seed) && match.currentInningsIndex == 0)
        {
            const BowlerStats* bowler = match.GetCurrentBowler();
            // The bowler counts as selected until his over is complete, so this lets each over
            // through once.
            if (match.isBowlerSelected || !bowler)
                continue;
            // Even and odd overs come from different ends. The ball count has already reached the
            // next over here, but that is so for both ends, so they still stay apart.
            const auto end = static_cast<std::size_t>(match.GetInnings().TeamBallsFaced / BallsPerOver % 2);
            // The exchange notes the new bowler and returns the one before him at this end.
            // Bowlers 4, 4 and 7 give spells of 1, 2 and 1.
            spells[end]    = std::exchange(bowlers[end], bowler->ID) == bowler->ID ? spells[end] + 1 : 1;
            EXPECT_LE(spells[end], LongestSpell) << bowler->name;
        }
    }
}

TEST_F(WholeMatches, TheOpeningBowlersShareTheNewBall)
{
    int newBalls = 0, shared = 0;
    for (std::uint64_t seed = 0; seed < 200; ++seed)
    {
        MatchInfo          match = Begin(Formats[7], seed);
        std::array<int, 2> opened{}, taken{};
        while (PlayBall(match, seed) && match.currentInningsIndex == 0)
        {
            const auto over = static_cast<std::size_t>(match.getOversWithCurrentBall());
            EXPECT_LE(over, match.laws.oversForNewBall) << "whether the player's side bowls or the computer's";
            // Each ball overwrites the entry of its over. The first two overs of the innings go to
            // opened, the first two with a later new ball to taken.
            if (const BowlerStats* bowler = match.GetCurrentBowler(); over < 2 && bowler)
                (match.GetInnings().ballAtNewBallTaken > 0 ? taken : opened)[over] = bowler->ID;
        }
        // The innings ended before a second over was bowled with another new ball, so there is no
        // pair to compare.
        if (taken[1] == 0)
            continue;
        ++newBalls;
        // Sorted, so that the same two bowlers count as a match even if they have changed ends.
        std::ranges::sort(opened);
        std::ranges::sort(taken);
        shared += taken == opened ? 1 : 0;
    }
    EXPECT_GT(newBalls, 30);
    // More than three quarters must be shared: of 40 new balls, at least 31.
    EXPECT_GT(shared * 4, newBalls * 3);  // the others are in the middle of a good spell
}

TEST_F(WholeMatches, ASavedOneEndsLikeOneThatWasNeverLeft)
{
    for (const Format& format : { Formats[2], Formats[6] })
        for (const std::uint64_t seed : { 5u, 6u })
        {
            SCOPED_TRACE(testing::Message() << format.name << ", seed " << seed);
            // Rain is asked for at 100 percent, so that the saves also have to carry its schedule
            // and effects.
            MatchInfo whole = Begin(format, seed, "India", "Australia", 100);
            Play(whole, seed);

            MatchInfo interrupted = Begin(format, seed, "India", "Australia", 100);
            int       balls       = 0;
            while (PlayBall(interrupted, seed))
            {
                // A disk takes its time: a Test is left less often.
                if (++balls % (format.isTest ? 20 : 1) != 0)
                    continue;
                ASSERT_TRUE(SaveMatch(interrupted));
                std::optional<MatchInfo> saved = LoadMatch();
                ASSERT_TRUE(saved);
                // Play goes on with the loaded match, so a value lost on the way can also show in
                // the balls that follow, not just in the comparison at the end.
                interrupted = std::move(*saved);
            }
            EXPECT_EQ(WriteJson<InGameDataPrefs>(interrupted), WriteJson<InGameDataPrefs>(whole));
        }
}

TEST_F(WholeMatches, OneThatCantBeGoneOnWithIsRefused)
{
    // Each one leaves a match that can still be written, but whose parts don't fit together. Index
    // 11, for example, is one past the last of eleven batsmen.
    const std::function<void(MatchInfo&)> damages[]{
        [](MatchInfo& match) { match.currentInningsIndex = 4; },
        [](MatchInfo& match) { match.currentInningsIndex = 2; },  // without figures
        [](MatchInfo& match) { match.batsmenInTheMiddle[1] = 11; },
        [](MatchInfo& match) { match.userteamBattingOrder.fill(3); },
        [](MatchInfo& match) { match.opponentBowlerStats.pop_back(); },
    };
    for (const auto& damage : damages)
    {
        MatchInfo match = Begin(Formats[4], 1);
        // The sound match has to load first; otherwise a refusal below could have another cause
        // than the damage.
        ASSERT_TRUE(SaveMatch(match) && LoadMatch());
        damage(match);
        ASSERT_TRUE(SaveMatch(match));
        // Refusing logs an error, which has to be announced before LoadMatch is called.
        const ExpectedError error("saved match is incomplete");
        EXPECT_FALSE(LoadMatch());
    }
}

TEST_F(WholeMatches, ScoresAreThoseOfRealCricketAndOfTheSides)
{
    struct Case
    {
        Format format;
        double least, most;  // of two strong sides
    };
    const Case cases[]{ { Formats[2], 45, 62 }, { Formats[4], 150, 180 }, { Formats[5], 250, 310 }, { Formats[7], 270, 360 } };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.format.name);
        const double even = GetAverage(c.format, "India", "Australia");
        EXPECT_GT(even, c.least);
        EXPECT_LT(even, c.most);
        // The gap must be more than 5 percent each way: if two strong sides average 160, it takes
        // over 168 against the weak one and under 152 for it.
        EXPECT_GT(GetAverage(c.format, "India", "Zimbabwe"), even * 1.05);
        EXPECT_LT(GetAverage(c.format, "Zimbabwe", "India"), even * 0.95);
    }
}

TEST_F(WholeMatches, RainShortensTheChaseAndTheTargetFollows)
{
    int shortened = 0;
    for (std::uint64_t seed = 0; seed < 300; ++seed)
    {
        SCOPED_TRACE(seed);
        MatchInfo match = Begin(Formats[4], seed, "India", "Australia", 100);
        // The result of PlayBall can be ignored here: the end of the first innings changes the
        // index, and that ends the loop.
        while (match.currentInningsIndex == 0)
            PlayBall(match, seed);
        if (!match.rain.isDLInEffect)
            continue;  // all out before the first drops

        ++shortened;
        const int  first   = match.inningsData[0].TotalRuns;
        const int  overs   = GetOversOfInnings(match, 1);
        const bool isDelay = match.rain.DLSuspensionType == DLSuspensionTypes::kDelayToStartSecondInning;
        EXPECT_LT(overs, 20);
        // If only the chase lost overs, because its start was delayed, the par score must be below
        // the first total. In the other cases it must be at least as high.
        EXPECT_TRUE(isDelay ? GetParScore(match) < first : GetParScore(match) >= first);
        while (match.currentInningsIndex == 1 && PlayBall(match, seed))
            ;
        EXPECT_LE(match.inningsData[1].TeamBallsFaced, overs * BallsPerOver);
        CheckBook(match, 0);
        CheckBook(match, 1);
    }
    EXPECT_GT(shortened, 250);

    // The table that the game's scorers use.
    EXPECT_NEAR(GetDLResourcePercentage(50, 0), 100, 0.01);
    // The arguments are the overs left and the wickets lost: with twenty overs to go, losing five
    // wickets lowers the resources from 56.6 to 38.6 percent.
    EXPECT_NEAR(GetDLResourcePercentage(20, 0), 56.6, 0.3);
    EXPECT_NEAR(GetDLResourcePercentage(20, 5), 38.6, 0.3);
    EXPECT_NEAR(GetDLResourcePercentage(5, 9), 4.6, 0.3);
}

TEST_F(WholeMatches, UnplayedOversEndWhereTheyWereAskedTo)
{
    constexpr std::uint64_t Seed  = 5;
    MatchInfo               match = Begin(Formats[4], Seed);
    while (match.GetInnings().TeamBallsFaced < 8)
        PlayBall(match, Seed);
    Random random(Seed);
    // The over that has begun counts as the first of the five: from 8 balls, play goes on to 36,
    // not to 38.
    CSimulator::Simulate(match, SimulationType::SIMULATE_FIVE_OVERS, random);
    EXPECT_EQ(match.GetInnings().TeamBallsFaced, 6 * BallsPerOver);  // the rest of one, and four more
    // Rain due in the ninth over mustn't leave the simulation standing there; it has to reach the
    // end of the innings.
    match.rain.triggerRainEffectAtOver = 9;
    CSimulator::Simulate(match, SimulationType::SIMULATE_FULL_INNINGS, random);
    EXPECT_EQ(GetStoppage(match), Stoppage::Innings);
    match.numOfAutoplayDone = 2;
    RestartInnings(match, random);
    EXPECT_EQ(match.numOfAutoplayDone, 0) << "what is played again by hand pays in full";

    MatchInfo test = Begin(Formats[7], Seed);
    CSimulator::Simulate(test, SimulationType::SIMULATE_END_OF_SESSION, random);
    EXPECT_EQ(GetStoppage(test), Stoppage::Session);
    EXPECT_EQ(test.getTotalOversBowled(), 30);
    test.changeSession();
    // Rain in the second session mustn't end the simulated day early either: the total still has
    // to come to 90 overs.
    test.rain = { .triggerRainEffectAtOver = 12, .triggerRainInTestMatchAtSession = 1 };
    CSimulator::Simulate(test, SimulationType::SIMULATE_END_OF_DAY, random);
    EXPECT_EQ(GetStoppage(test), Stoppage::Session);
    EXPECT_EQ(test.getTotalOversBowled(), 90);
    EXPECT_EQ(test.testDayAndSessionText(test.sessionCount), "DAY 1 SESSION 3");

    MatchInfo declared                   = Begin(Formats[7], Seed);
    // The broken over counts as a whole one, so the first innings takes 46 of the day's 90 overs
    // and leaves 44 for the next.
    declared.GetInnings().TeamBallsFaced = 45 * BallsPerOver + 2;
    Declare(declared);
    ChangeInnings(declared, false, random);
    CSimulator::Simulate(declared, SimulationType::SIMULATE_END_OF_DAY, random);
    EXPECT_EQ(GetStoppage(declared), Stoppage::Session);
    EXPECT_EQ(declared.GetInnings().TeamBallsFaced, 44 * BallsPerOver) << "the next over would run past stumps";

    MatchInfo last                   = Begin(Formats[7], Seed);
    // Sessions are counted from 0, so this is the last one of the match.
    last.sessionCount                = Defines::testDays * Defines::testSessionsInADay - 1;
    last.GetInnings().TeamBallsFaced = 440 * BallsPerOver + 2;
    Declare(last);
    ChangeInnings(last, false, random);
    CSimulator::Simulate(last, SimulationType::SIMULATE_END_OF_DAY, random);
    EXPECT_EQ(GetStoppage(last), Stoppage::Match) << "the last over is shorter";
}

TEST_F(WholeMatches, NobodyComesOutForAnIntervalThatHasPassed)
{
    Random    random(1);
    MatchInfo washedOut                   = Begin(Formats[6], 1);
    // Four of the day's 30 overs are bowled and the rain takes 30 more, so the rest of the day is
    // gone and play resumes on the second morning.
    washedOut.GetInnings().TeamBallsFaced = 4 * BallsPerOver;
    washedOut.rain = { .isDLInEffect = true, .oversToReduceInTestMatch = 30 };  // more than is left of the day
    washedOut.changeSession();
    EXPECT_EQ(washedOut.testDayAndSessionText(washedOut.sessionCount), "DAY 2 SESSION 1");

    const int session = Begin(Formats[6], 1).laws.GetOversInASession() * BallsPerOver;
    // One ball decides: with 29 left in the session, the change of innings runs into the interval
    // and the next side starts in session 2; with 30 it still starts in session 1.
    for (const auto& [ballsLeft, text] : { std::pair(29, "DAY 1 SESSION 2"), std::pair(30, "DAY 1 SESSION 1") })
    {
        MatchInfo declared                   = Begin(Formats[6], 1);
        declared.GetInnings().TeamBallsFaced = session - ballsLeft;
        Declare(declared);
        ChangeInnings(declared, false, random);
        EXPECT_EQ(declared.testDayAndSessionText(declared.sessionCount), text);
    }
}

TEST_F(WholeMatches, AStretchComesToExactlyWhatWasPlanned)
{
    using enum SimulationType;
    for (const Format& format : Formats)
        for (std::uint64_t seed = 0; seed < 60; ++seed)
        {
            SCOPED_TRACE(testing::Message() << format.name << ", seed " << seed);
            MatchInfo match = Begin(format, seed);
            Random    random(seed);
            do
            {
                // Five overs are listed twice, so they are drawn about two times in three.
                const std::array  types  = format.isTest
                                               ? std::array{ SIMULATE_TEN_OVERS, SIMULATE_END_OF_DAY, SIMULATE_FULL_INNINGS_TEST }
                                               : std::array{ SIMULATE_FIVE_OVERS, SIMULATE_FIVE_OVERS, SIMULATE_FULL_INNINGS };
                const auto        type   = types[static_cast<std::size_t>(random.Int(0, 3))];
                // This has to be a copy, since Simulate changes the innings in place.
                const InningsData before = match.GetInnings();
                // Planning with a copy of the generator gives the same draws that Simulate will
                // make, and leaves the original where it was.
                Random            same   = random;
                const Stretch     plan   = PlanStretch(match, type, 0, ForcedResult::None, same);
                CSimulator::Simulate(match, type, random);

                const InningsData& after = match.GetInnings();
                CheckBook(match, match.currentInningsIndex);
                // An innings that was declared is exempt from the comparison with the plan.
                ASSERT_TRUE(after.isDeclared ||
                            std::tuple(plan.runs, plan.balls, plan.wickets) ==
                                std::tuple(after.TotalRuns - before.TotalRuns, after.TeamBallsFaced - before.TeamBallsFaced,
                                           after.TeamWickets - before.TeamWickets));
            } while (SeeToStoppages(match, random));
            CheckResult(match);
        }
}

TEST_F(WholeMatches, TheLastPairDoesntBatLongestWhenAnInningsIsSimulated)
{
    int opening = 0, last = 0;  // runs of these two stands, in all innings
    for (std::uint64_t seed = 0; seed < 200; ++seed)
    {
        MatchInfo match = Begin(Formats[7], seed);
        Random    random(seed);
        CSimulator::Simulate(match, SimulationType::SIMULATE_FULL_INNINGS_TEST, random);
        const auto& falls = match.GetInnings().FallOfWicket;
        opening += falls.front();
        // The last stand is what was added between the ninth and the tenth wicket: 310 after 290
        // gives 20. A negative last entry means the side wasn't all out, and nothing is added.
        last += falls.back() < 0 ? 0 : falls.back() - falls[8];
    }
    // Together the two bounds put the last stand between a fifth and three fifths of the opening
    // one.
    EXPECT_LT(last * 5, opening * 3);
    EXPECT_GT(last * 5, opening);
}

TEST_F(WholeMatches, AWetEveningCostsWhatWasLeftOfIt)
{
    MatchInfo match = Begin(Formats[7], 1);
    // The rain would take 25 overs, but after 78 only 12 are left of the day, so the total must
    // stop at 90 instead of reaching 103.
    match.rain      = { .triggerRainEffectAtOver = 17, .triggerRainInTestMatchAtSession = 2, .oversToReduceInTestMatch = 25 };
    match.sessionCount                = 2;
    match.ballsAtSessionChanged       = 60 * BallsPerOver;
    match.GetInnings().TeamBallsFaced = 78 * BallsPerOver;
    SuspendPlay(match);
    EXPECT_EQ(match.getTotalOversBowled(), 90);
}
