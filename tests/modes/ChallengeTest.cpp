/*
 * Checks the challenges, from the scoring of a single ball up to the player's wallet and the
 * menus. The ball-by-ball tests use TestRun, which sets up a match in mid-play and reports scored
 * balls to an objective tracker, and BowlingFixture, which turns a batting challenge into one for
 * the bowling side. Tests that play through ChallengeMode prepare the match, score a ball before
 * they report it, ask Judge() and settle at the end. Others drive the running game with Play()
 * scripts, or call Restart() to see what the saved data brings back. Wallet, energy and clock are
 * shared state, so these tests set them before they measure.
 */
#include "data/tables/AesEncryptor.h"
#include "data/tables/GameDataReader.h"
#include "economy/match/MatchSettlement.h"
#include "engine/Random.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/reflection/Json.h"
#include "engine/time/Clock.h"
#include "engine/ui/Language.h"
#include "match/gameplay/BallOutcome.h"
#include "match/gameplay/CSimulator.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/Scoring.h"
#include "match/gameplay/Settlement.h"
#include "match/statistics/StatsManager.h"
#include "modes/challenges/ChallengeMode.h"
#include "modes/challenges/ChallengeStart.h"
#include "modes/challenges/ChallengeTexts.h"
#include "modes/challenges/UserChallengePrefs.h"
#include "tests/ExpectedError.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/ChallengeEnergy.h"
#include "user/profile/UserWallet.h"

#include <functional>

class Challenges : public GameTest
{
protected:
    // Gives a reference into the loaded tables, so a test that wants other goals has to change a
    // copy. The number must be one from the tables, as the result is dereferenced at once.
    static const ChallengeData& GetChallenge(int number)
    {
        return *GameDataReader::Instance().GetChallengeDataWithNumber(number);
    }
    static Squad GetSquadOf(int team) { return GameDataReader::Instance().LoadPlayerDetails(team, false); }
};

// A challenge of the player's own choice, ball by ball
class TestRun
{
public:
    // goals is copied here and not moved, because LoadChallengeMatch(goals) reads it in the same
    // argument list, and the order in which arguments are evaluated isn't fixed.
    explicit TestRun(ChallengeData goals)
        : TestRun(goals, LoadChallengeMatch(goals))
    {}
    // Takes the situation separately, so that a test can bring a changed one, as BowlingFixture
    // does. The tracker gets the members and not the parameters, which have been moved from by
    // then.
    TestRun(ChallengeData goals, ChallengeMatchData situation)
        : challenge(std::move(goals))
        , start(std::move(situation))
        , tracker(challenge, start, progress)
    {
        const auto getSquad = [](int team) { return GameDataReader::Instance().LoadPlayerDetails(team, false); };
        Random     random;
        match =
            MakeMatch(MakeMatchSetup(start, getSquad(start.settings.UserTeam), getSquad(start.settings.OpponenetTeam)), random);
        // MakeMatch alone gives a match at its very beginning. The score and the players in the
        // middle come from here, so this has to run before the first ball.
        PlaceChallenge(match, start, random);
        tracker.Begin();
    }

    // Runs and boundary are independent: Hit(4) leaves isBoundary false, so a test that needs a
    // four or a six in the count has to pass true as well.
    void Hit(int runs, bool isBoundary = false) { Bowl({ .isHit = true, .runs = runs, .isBoundary = isBoundary }); }
    void GetOut() { Bowl({ .outEvent = BattingStatus::kBowled }); }
    void GetAllOut()
    {
        // The wicket before the loop is for the batsman already in. After that each new man is
        // brought in and gets out at once, until GetNextBatsman() has nobody left and answers with
        // a negative number.
        for (GetOut(); GetNextBatsman(match) >= 0; GetOut())
            BringInBatsman(match, GetNextBatsman(match));
    }
    // The match has to be scored first, as the tracker is handed the match and not the ball.
    // Nobody is brought in after a wicket, so a test that bowls on must call BringInBatsman()
    // itself.
    void Bowl(const BallOutcome& ball)
    {
        ScoreBall(match, ball);
        tracker.OnBallScored(match);
    }

    // Members are built in the order of their declaration, so these three have to stay above the
    // tracker, whose constructor receives them. The tests read progress directly to see what the
    // tracker has counted.
    ChallengeData             challenge;
    ChallengeMatchData        start;
    ChallengeProgress         progress;
    ChallengeObjectiveTracker tracker;
    MatchInfo                 match;
};

// The shipped ones are all for batting. Here the sides of such a match are exchanged, so that the player bowls.
struct BowlingFixture
{
    // Takes over the number and the balls of the batting challenge but none of its batting goals,
    // which keep their defaults. The two wickets are the one thing to achieve.
    explicit BowlingFixture(const ChallengeData& batting)
        : goals{ .ChallengeNo      = batting.ChallengeNo,
                 .teamObjective    = "2 wickets in 8 balls",
                 .inBalls          = batting.inBalls,
                 .wickets          = 2,
                 .EntryFees_Energy = 1 }
        , start(LoadChallengeMatch(batting))
    {
        // The scorecards, the team numbers and the flag have to change together, or the match
        // would contradict itself. The innings stay in the order in which they were played, so
        // with challenge 1 the first innings now belongs to the player's side.
        std::swap(start.user, start.opponent);
        std::swap(start.settings.UserTeam, start.settings.OpponenetTeam);
        start.settings.isUserBatting = false;
    }

    ChallengeData      goals;
    ChallengeMatchData start;
};

TEST_F(Challenges, BeginInTheMiddleOfAMatchThatAddsUp)
{
    const TestRun    run(GetChallenge(1));
    const MatchInfo& match = run.match;
    EXPECT_EQ(match.currentInningsIndex, 1);
    EXPECT_TRUE(match.GetIsUserBatting());
    EXPECT_FALSE(match.GetIsUserBatting(0)) << "the first innings is the opponents'";
    // The chase is won with one run more than the first innings made. That total plus one, less
    // what the player's side already has, must be the target that the challenge announces.
    EXPECT_EQ(match.inningsData[0].TotalRuns + 1 - match.GetInnings().TotalRuns, run.challenge.teamTarget);
    ASSERT_TRUE(match.GetStriker() && match.GetNonStriker() && match.GetCurrentBowler());
    // The bowler's earlier overs are complete, so the remainder is what he has bowled of the
    // current one. It must match the innings, or the over would end at the wrong ball.
    EXPECT_EQ(match.GetCurrentBowler()->ballsBowled % BallsPerOver, match.GetInnings().TeamBallsFaced % BallsPerOver);
}

TEST_F(Challenges, AnOverThatBeganWithRunsIsNoMaiden)
{
    TestRun            run(GetChallenge(1));
    // A reference into the match, so the counts below change as balls are bowled.
    const BowlerStats& bowler = *run.match.GetCurrentBowler();
    // Without runs in the part of the over that came before, the test would prove nothing, so it
    // stops here.
    ASSERT_GT(bowler.runsGiven, 0);
    const int maidens = bowler.maidenOver;
    // Dot balls up to the end of the over. All that the test itself sees of this over is without
    // runs, so the maiden can be ruled out only by what happened before the start.
    while (bowler.ballsBowled % BallsPerOver != 0)
        run.Hit(0);
    EXPECT_EQ(bowler.maidenOver, maidens);
}

TEST_F(Challenges, CountABatsmansLastBallAlsoWhenHeRunsASingle)
{
    // One run off one ball is the hard case: the single that reaches the goal also makes the
    // batsmen change ends. The ball must still count for the man who faced it, and not for the one
    // on strike afterwards.
    ChallengeData goals = GetChallenge(1);
    goals.player1_Runs  = 1;
    goals.player1_Balls = 1;
    TestRun run(goals);
    ASSERT_EQ(run.match.GetStriker()->ID, goals.player1_ID);
    run.Hit(1);
    EXPECT_TRUE(run.tracker.GetObjectives()[1].GetIsAchieved());
    EXPECT_EQ(run.progress.player2_BallsSinceChallengeStart, 0);
    // After the single the partner is on strike, so these four runs must leave the first batsman
    // at 1.
    run.Hit(4, true);
    EXPECT_EQ(run.progress.player1_RunsSinceChallengeStart, 1) << "his partner's runs are not his";
}

TEST_F(Challenges, EndWhenTheyAreDecided)
{
    struct Case
    {
        // The two flags give three outcomes: still open (false, false), won (true, true) and out
        // of reach (false, true).
        const char*                         name;
        std::function<void(ChallengeData&)> change;
        // Holds a lambda as well as &TestRun::GetOut, as std::function calls a member function on
        // the TestRun that it is given.
        std::function<void(TestRun&)>       play;
        bool                                isAchieved, isDecided;
    };
    // The plays are measured against nine runs off eight balls. 6 + 2 leaves one run to get, so
    // the four can still come, while 6 + 3 wins the match and ends the chance of it. With two
    // sixes wanted, a single leaves eight runs: one six makes it two, and there is room for the
    // second. After a four five are left, so the first six wins the match and the second can't
    // follow. The last case replaces the goals altogether, to have a first innings, where there is
    // no target to reach.
    const Case cases[]{
        { "runs without the four", [](ChallengeData& goals) { goals.teamFours = 1; },
          [](TestRun& run) { run.Hit(6, true), run.Hit(2); }, false, false },
        { "won without the four", [](ChallengeData& goals) { goals.teamFours = 1; },
          [](TestRun& run) { run.Hit(6, true), run.Hit(3); }, false, true },
        { "runs and the four", [](ChallengeData& goals) { goals.teamFours = 1; },
          [](TestRun& run) { run.Hit(4, true), run.Hit(6, true); }, true, true },
        { "no ball left", [](ChallengeData& goals) { goals.inBalls = 2; }, [](TestRun& run) { run.Hit(0), run.Hit(2); }, false,
          true },
        { "the last wicket allowed", [](ChallengeData& goals) { goals.wicketsLoseLimit = 1; }, &TestRun::GetOut, false, false },
        { "a wicket too many", [](ChallengeData& goals) { goals.wicketsLoseLimit       = 0; }, &TestRun::GetOut, false, true },
        { "a batsman out before he has his runs", [](ChallengeData& goals) { goals.player1_Runs = 5; }, &TestRun::GetOut, false,
          true },
        { "a batsman's last ball", [](ChallengeData& goals) { goals.player1_Runs = 5, goals.player1_Balls = 1; },
          [](TestRun& run) { run.Hit(4, true); }, false, true },
        { "a stand that is broken", [](ChallengeData& goals) { goals.partnershipRuns = 5; }, &TestRun::GetOut, false, true },
        { "a stand without balls", [](ChallengeData& goals) { goals.partnershipRuns = 5, goals.partnershipBalls = 1; },
          [](TestRun& run) { run.Hit(1); }, false, true },
        { "two sixes in a chase of nine", [](ChallengeData& goals) { goals.teamSix = 2; }, [](TestRun& run) { run.Hit(1); },
          false, false },
        { "two sixes in a chase of five", [](ChallengeData& goals) { goals.teamSix = 2; },
          [](TestRun& run) { run.Hit(4, true); }, false, true },
        { "all out in the first innings", [](ChallengeData& goals) { goals = GetChallenge(6); }, &TestRun::GetAllOut, false,
          true },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        // A fresh copy for each case, so that no change reaches the next one. It has to be changed
        // before TestRun is built, which keeps its own copy.
        ChallengeData goals = GetChallenge(1);  // nine runs off eight balls
        c.change(goals);
        TestRun run(goals);
        c.play(run);
        EXPECT_EQ(run.tracker.isCurrentObjectivesAchieved(), c.isAchieved);
        EXPECT_EQ(run.tracker.GetIsDecided(), c.isDecided);
    }
}

TEST_F(Challenges, InWhichThePlayerBowlsAreWonWithWickets)
{
    // The numbers of the shipped challenges whose sides are exchanged: in the first the opponents
    // chase nine runs, in the other they bat first and have nothing to chase.
    constexpr int DefendNine = 1, FirstInnings = 6;
    const auto    dot = [](TestRun& run) { run.Bowl({}); };
    // Fills the gap after the wicket, so that the next ball finds a striker.
    const auto    out = [](TestRun& run) {
        run.GetOut();
        BringInBatsman(run.match, GetNextBatsman(run.match));
    };
    struct Case
    {
        const char*                   name;
        int                           situation;
        std::function<void(TestRun&)> play;
        bool                          isAchieved, isDecided;
    };
    // The goal is two wickets in eight balls, and in the chase the opponents must stay below nine
    // runs. 6 + 4 passes that with one wicket taken, so the challenge is lost. In the first
    // innings the same kind of six decides nothing, and the second wicket still wins.
    const Case cases[]{
        { "one of two wickets", DefendNine, [&](TestRun& run) { out(run), dot(run); }, false, false },
        { "both wickets", DefendNine, [&](TestRun& run) { out(run), dot(run), out(run); }, true, true },
        { "the opponents win", DefendNine, [&](TestRun& run) { out(run), run.Hit(6, true), run.Hit(4, true); }, false, true },
        { "a run-out after the winning run", DefendNine,
          [&](TestRun& run) {
              // Brings the opponents to eight runs, one short of winning.
              out(run), run.Hit(6, true), run.Hit(2);
              // The ninth run and the second wicket come with the same ball. The run ends the
              // match first, so the wicket must not turn the loss into a win.
              run.Bowl({ .isHit = true, .runs = 1, .outEvent = BattingStatus::kRunOut });
          },
          false, true },
        { "the second wicket with the last ball", DefendNine,
          [&](TestRun& run) {
              out(run);
              // One wicket and six dots make seven balls, so the second wicket falls with the
              // eighth and still counts.
              for (int ball = 0; ball < 6; ++ball)
                  dot(run);
              out(run);
          },
          true, true },
        { "no ball left", DefendNine,
          [&](TestRun& run) {
              for (int ball = 0; ball < 8; ++ball)
                  dot(run);
          },
          false, true },
        { "both wickets in the first innings", FirstInnings, [&](TestRun& run) { out(run), run.Hit(6, true), out(run); }, true,
          true },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        const BowlingFixture bowling(GetChallenge(c.situation));
        TestRun              run(bowling.goals, bowling.start);
        // Makes sure that the exchanged sides form a valid challenge. Otherwise a failure below
        // could come from the fixture and not from the tracker.
        ASSERT_EQ(FindFault(run.challenge, run.start, GetSquadOf(run.start.settings.UserTeam),
                            GetSquadOf(run.start.settings.OpponenetTeam)),
                  "");
        ASSERT_FALSE(run.match.GetIsUserBatting());
        c.play(run);
        EXPECT_EQ(run.tracker.isCurrentObjectivesAchieved(), c.isAchieved);
        EXPECT_EQ(run.tracker.GetIsDecided(), c.isDecided);
        EXPECT_EQ(run.progress.teamRunsSinceChallengeStart, 0) << "runs that are given away earn no stars";
    }
}

TEST_F(Challenges, TellHowCloseALostOneWas)
{
    // The four and the limit of one lost wicket are goals that the play fulfils, so they must be
    // missing from the text. The runs stay open at 4 + 3 = 7 of 9, and with them the balls, 2 of
    // 8.
    ChallengeData goals    = GetChallenge(1);
    goals.teamFours        = 1;
    goals.wicketsLoseLimit = 1;
    TestRun run(goals);
    run.Hit(4, true), run.Hit(3);
    EXPECT_EQ(GetShortfall(run.tracker.GetObjectives()), goals.teamObjective + "   RUNS 7 / 9   BALLS 2 / 8")
        << "only what stayed open";
}

// The build puts these words together, so its check for missing Hindi doesn't see them.
TEST_F(Challenges, TellTheirGoalsInHindiToo)
{
    ASSERT_TRUE(Language::Get().Choose("hi"));
    // A translation that equals its source counts as missing. Goals that a challenge doesn't have
    // are empty and are passed over.
    for (const ChallengeData& each : GameDataReader::Instance().GetChallengesData())
        for (const std::string& goal : { each.teamObjective, each.player1_objective, each.player2_objective,
                                         each.partnership_objective, each.wickets_objective })
            EXPECT_TRUE(goal.empty() || TranslateGoal(goal) != goal) << each.ChallengeNo << ": " << goal;
}

// Older versions went on after the player's innings, and saved that.
TEST_F(Challenges, BeginAgainWhenTheOpponentsHaveComeIn)
{
    // Challenge 6 is played in the first innings, so a change of innings puts the opponents in to
    // bat, which is the state to recover from.
    GetManager().SetMatchKind({ .gameMode = Defines::GameMode::CHALLENGE_MODE, .currentChallengeNumber = 6 });
    ChallengeMode mode;
    Random        random;
    MatchInfo     match = MakeMatch(mode.GetSetup(GetManager().GetMatchTerms()), random);
    mode.PrepareMatch(match);
    // The score at the start of the challenge, taken before anything changes, to compare with
    // after the restart.
    const int runs = match.GetInnings().TotalRuns;
    ChangeInnings(match, false, random);
    EXPECT_NE(mode.Judge(match).verdict, Verdict::Undecided);
    // Two steps are needed, in this order: RestartInnings() resets the innings, then
    // PrepareRestart() puts the challenge's own start back, with the player batting and the old
    // score.
    RestartInnings(match, random);
    mode.PrepareRestart(match);
    EXPECT_TRUE(match.GetIsUserBatting() && match.GetStriker());
    EXPECT_EQ(match.GetInnings().TotalRuns, runs);
    EXPECT_EQ(mode.Judge(match).verdict, Verdict::Undecided);
}

TEST_F(Challenges, BeginAgainWithTheGraphsOfTheirStart)
{
    StartChallenge(1, ChallengeStart::Anew);
    ASSERT_TRUE(Play("until ObjectivesButton NextButton 60"));
    GamePlayController& play     = *GamePlayController::Instance();
    // Asks for the current innings at each call, because the restart in between may replace what
    // was there.
    const auto          getOvers = [&play] {
        return StatsManager::Instance()->GetManhattan(play.GetMatchInfo()->currentInningsIndex).size();
    };
    const std::size_t overs = getOvers();
    // The challenge starts in mid-innings, so its graph already has several overs. With fewer than
    // two, a graph that was lost in the restart could hardly be told from a kept one.
    ASSERT_GT(overs, 1u);
    play.RestartMatch();
    EXPECT_EQ(getOvers(), overs);
}

TEST_F(Challenges, BeginAlthoughASavedTestMatchWasLookedAt)
{
    // Leaves the match type on test match, which the challenge must replace with its own settings
    // when it starts.
    GetManager().SetMatchKind({ .matchType = Defines::MatchType::TEST_MATCH });
    EXPECT_TRUE(StartChallenge(1, ChallengeStart::Anew));
    EXPECT_TRUE(Play("until ObjectivesButton NextButton 60"));
}

TEST_F(Challenges, OfNineOversTakeNineBowlers)
{
    // Nine overs are set in a copy of the shipped match. PlaceChallenge() is left out, so the
    // first innings is bowled from its first ball.
    ChallengeMatchData start = LoadChallengeMatch(GetChallenge(1));
    start.settings.overs     = 9;
    Random    random;
    MatchInfo match =
        MakeMatch(MakeMatchSetup(start, GetSquadOf(start.settings.UserTeam), GetSquadOf(start.settings.OpponenetTeam)), random);
    for (int ball = 0; ball < start.settings.overs * BallsPerOver; ++ball)
    {
        // Has to come before each ball: it fills the places that are empty at the start and again
        // when an over ends.
        CSimulator::SendInWhoIsMissing(match, random);
        ScoreBall(match, {});
    }
    for (const BowlerStats& bowler : match.GetBowlers(0))
    {
        // With one over at most for each man, the nine overs need nine different bowlers. Those
        // who bowled must also have an action, while the others may lack one.
        EXPECT_LE(bowler.ballsBowled, BallsPerOver) << bowler.name;
        EXPECT_TRUE(bowler.ballsBowled == 0 || bowler.type != Defines::BowlerType::kNone) << bowler.name << " has no action";
    }
}

TEST_F(Challenges, ThatDontAddUpAreRefused)
{
    const ChallengeData      good  = GetChallenge(1);
    const ChallengeMatchData match = LoadChallengeMatch(good);
    // Takes the squads from the intact match and not from data, since the first fault empties data
    // and with it the team numbers.
    const auto               find  = [&](const ChallengeData& challenge, const ChallengeMatchData& data) {
        return FindFault(challenge, data, GetSquadOf(match.settings.UserTeam), GetSquadOf(match.settings.OpponenetTeam));
    };
    ASSERT_EQ(find(good, match), "");

    // Each entry breaks one thing in a challenge that is valid otherwise. Some numbers are just
    // past the edge: the target is nine, so 10 contradicts the score, and three sixes can't be
    // hit, as the second already brings 12 runs.
    const std::function<void(ChallengeData&, ChallengeMatchData&)> faults[]{
        [](ChallengeData&, ChallengeMatchData& data) { data                    = {}; },
        [](ChallengeData&, ChallengeMatchData& data) { data.user.batsmen[4].ID = 99999; },
        [](ChallengeData&, ChallengeMatchData& data) { data.opponent.batsmen.pop_back(); },
        [](ChallengeData&, ChallengeMatchData& data) { ++data.innings.back().TotalRuns; },
        [](ChallengeData&, ChallengeMatchData& data) { data.currBowlerID               = 0; },
        [](ChallengeData&, ChallengeMatchData& data) { data.settings.overs             = 11; },
        [](ChallengeData& challenge, ChallengeMatchData&) { challenge.inBalls          = 0; },
        [](ChallengeData& challenge, ChallengeMatchData&) { challenge.teamTarget       = 10; },
        [](ChallengeData& challenge, ChallengeMatchData&) { challenge.teamSix          = 3; },
        [](ChallengeData& challenge, ChallengeMatchData&) { challenge.EntryFees_Energy = 0; },
    };
    for (std::size_t i = 0; i < std::size(faults); ++i)
    {
        // Both are copied anew, so that a fault is judged alone and can't hide behind the one
        // before.
        ChallengeData      challenge = good;
        ChallengeMatchData data      = match;
        faults[i](challenge, data);
        EXPECT_NE(find(challenge, data), "") << "fault " << i;
    }
}

TEST_F(Challenges, InWhichThePlayerCantWinByBowlingAreRefused)
{
    const BowlingFixture                                           good(GetChallenge(1));
    // Goals that belong to batting, or that can't be reached. Ten wickets end an innings, so 11
    // less those that have fallen is one more than can still fall. One ball is too few for two
    // wickets.
    const std::function<void(ChallengeData&, ChallengeMatchData&)> faults[]{
        [](ChallengeData& goals, ChallengeMatchData&) { goals.wickets          = 0; },
        [](ChallengeData& goals, ChallengeMatchData&) { goals.teamTarget       = 5; },
        [](ChallengeData& goals, ChallengeMatchData&) { goals.player2_Sixes    = 1; },
        [](ChallengeData& goals, ChallengeMatchData&) { goals.wicketsLoseLimit = 2; },
        [](ChallengeData& goals, ChallengeMatchData& data) { goals.wickets     = 11 - data.GetCurrentInnings().TeamWickets; },
        [](ChallengeData& goals, ChallengeMatchData&) { goals.inBalls          = 1; },
        [](ChallengeData&, ChallengeMatchData& data) {  // the chase is over
            // Nine runs fewer leave the opponents with nothing to chase. A batsman's score goes
            // down by the same nine, so that the scorecard still adds up and the finished chase is
            // the one fault left.
            data.innings.front().TotalRuns -= 9;
            data.user.batsmen.front().runsScored -= 9;
        },
        [](ChallengeData&, ChallengeMatchData& data) {  // another bowler than the one whose over it is
            const int                                              current = data.currBowlerID;
            // Picks a bowler who is in the side, so that the ID itself is valid and just the
            // unfinished over speaks against him.
            data.currBowlerID = std::ranges::find_if(data.user.bowlers, [current](const Match_Bowler_Stats& row) {
                                    return row.ID != current;
                                })->ID;
        },
    };
    for (std::size_t i = 0; i < std::size(faults); ++i)
    {
        ChallengeData      goals = good.goals;
        ChallengeMatchData data  = good.start;
        faults[i](goals, data);
        EXPECT_NE(FindFault(goals, data, GetSquadOf(data.settings.UserTeam), GetSquadOf(data.settings.OpponenetTeam)), "")
            << "fault " << i;
    }
}

TEST_F(Challenges, EachStarPaysOnceAndTheNextChallengeOpens)
{
    GetManager().SetMatchKind({ .gameMode = Defines::GameMode::CHALLENGE_MODE, .currentChallengeNumber = 1 });
    // Numbers the matches, so that each win counts as a match of its own. With equal startTicks a
    // later win could be taken for the one already settled.
    std::int64_t began = 0;
    // Kept outside the lambda, because the last win is settled a second time further down.
    MatchInfo    match;
    // Plays a whole challenge, with the given number of dot balls before the fours, and returns
    // its stars and the coins it brought. The dots use up balls and so lower the stars.
    const auto   win = [&](int dots) {
        ChallengeMode mode;
        Random        random;
        match            = MakeMatch(mode.GetSetup(GetManager().GetMatchTerms()), random);
        match.startTicks = ++began;
        mode.PrepareMatch(match);
        const auto bowl = [&](const BallOutcome& ball) {
            ScoreBall(match, ball);
            mode.OnBallScored(match, ball);
        };
        for (int i = 0; i < dots; ++i)
            bowl({});
        // Three fours make 12 runs and pass the nine needed. After five dots that takes the eighth
        // and last ball, so a greater number of dots would lose the challenge.
        while (mode.Judge(match).verdict == Verdict::Undecided)
            bowl({ .isHit = true, .runs = 4, .isBoundary = true });
        // Read right before the settlement, so that the difference contains nothing else.
        const int before = GetWallet().Get(Wallet::Coins);
        SettleMatch(GetManager(), match, mode);
        return std::pair(mode.GetStars(), GetWallet().Get(Wallet::Coins) - before);
    };
    const auto [late, lateCoins] = win(5);
    EXPECT_LT(late, 3);
    EXPECT_GT(lateCoins, 0);
    const auto [early, earlyCoins] = win(0);
    EXPECT_EQ(early, 3);
    // The second win pays just what was missing for the third star, so both together give the full
    // reward once. A repeat at three stars pays nothing.
    EXPECT_EQ(lateCoins + earlyCoins, GetChallenge(1).Star_3_Reward_Coins);
    EXPECT_EQ(win(0).second, 0);
    EXPECT_TRUE(GetChallengeRewards(GetChallenge(1), 3).empty()) << "the challenge promises them no more";

    // As if the game had been killed between the profile and the challenge's progress.
    const int coins = GetWallet().Get(Wallet::Coins);
    // Wipes the progress but leaves the profile, then settles the same match with a new mode. The
    // coins must stay as they are, while the stars and the next challenge have to be written
    // again.
    SaveChallengePrefs({});
    ChallengeMode resumed;
    SettleMatch(GetManager(), match, resumed);
    EXPECT_EQ(GetWallet().Get(Wallet::Coins), coins);

    const UserChallengePrefs prefs = LoadChallengePrefs();
    EXPECT_EQ(prefs.currentChallengeNo, 2);
    EXPECT_EQ(prefs.totalStarsEarned, 3);
}

// As an operator publishes one.
TEST(BowlingChallenge, CanBeBegunAgainAndEarnsItsStars)
{
    // Declared before the game, so that it is destroyed after it and the files outlast their user.
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder / "content/Data/ChallengeMatchesData");
    TestGame   game({ .dataFolder = folder / "player", .content = folder / "content" });
    // Writes a table in the form the game reads: rows as JSON, then encrypted. It returns whether
    // that worked, so the calls can be joined in one assertion.
    const auto write = [&folder](const std::string& table, const auto& rows) {
        return WriteFile(folder / "content/Data" / (table + ".table"), AesEncryptor::Encrypt(AsBytes(WriteJson(rows))));
    };
    // Puts both sides into one table, with a mark on the first row of each to show where it
    // begins. The lists come in by value, so the fixture's own rows stay without marks.
    const auto join = [](auto users, auto opponents) {
        users.front().Team     = "U";
        opponents.front().Team = "O";
        users.insert(users.end(), opponents.begin(), opponents.end());
        return users;
    };
    // Holds copies of the shipped challenge and its match, so it remains valid when the game is
    // restarted with other tables.
    BowlingFixture    bowling(*GameDataReader::Instance().GetChallengeDataWithNumber(1));
    ChallengeData&    goals     = bowling.goals;
    const auto&       start     = bowling.start;
    const std::string files     = "ChallengeMatchesData/";
    goals.matchSettingsFileName = "Settings", goals.inningsDataFileName = "Innings";
    goals.battingStatsFileName = "Batting", goals.bowlingStatsFileName = "Bowling";
    goals.stars_2_Points = 1, goals.stars_3_Points = 12, goals.Star_3_Reward_Coins = 150;
    ASSERT_TRUE(write("ChallengesData", std::vector{ goals }) && write(files + "Settings", std::vector{ start.settings }) &&
                write(files + "Innings", start.innings) &&
                write(files + "Batting", join(start.user.batsmen, start.opponent.batsmen)) &&
                write(files + "Bowling", join(start.user.bowlers, start.opponent.bowlers)));
    // The tables were written while the game was running, so it has to start again to work with
    // them.
    game.Restart();

    game.GetManager().SetMatchKind({ .gameMode = Defines::GameMode::CHALLENGE_MODE, .currentChallengeNumber = 1 });
    ChallengeMode mode;
    Random        random;
    MatchInfo     match = MakeMatch(mode.GetSetup(game.GetManager().GetMatchTerms()), random);
    mode.PrepareMatch(match);
    const auto takeWicket = [&] {
        const BallOutcome out{ .outEvent = BattingStatus::kBowled };
        ScoreBall(match, out);
        mode.OnBallScored(match, out);
        BringInBatsman(match, GetNextBatsman(match));
    };
    // This wicket is taken before the restart and must be forgotten. If it still counted, the
    // first wicket afterwards would already win.
    takeWicket();
    RestartInnings(match, random);
    mode.PrepareRestart(match);
    EXPECT_FALSE(match.GetIsUserBatting());
    EXPECT_EQ(match.GetInnings().TeamWickets, start.GetCurrentInnings().TeamWickets);
    EXPECT_EQ(match.GetCurrentBowler()->ID, start.currBowlerID);

    takeWicket();
    EXPECT_EQ(mode.Judge(match).verdict, Verdict::Undecided);
    // The second wicket since the restart, with the second ball. Six of the eight balls are left
    // over, which has to be enough for the twelve points of the third star.
    takeWicket();
    EXPECT_EQ(mode.Judge(match).winner, match.userTeam);
    const int coins = game.GetWallet().Get(Wallet::Coins);
    SettleMatch(game.GetManager(), match, mode);
    EXPECT_EQ(mode.GetStars(), 3) << "six balls are left";
    EXPECT_EQ(game.GetWallet().Get(Wallet::Coins), coins + goals.Star_3_Reward_Coins);
}

TEST_F(Challenges, AFinishedTierStaysOpenWhenItIsLookedAtAgain)
{
    constexpr int      LastOfTier = 10;
    UserChallengePrefs prefs;
    // Fills the progress as ten won challenges would, with the stars set before the win is
    // recorded.
    for (int number = 1; number <= LastOfTier; ++number)
    {
        prefs.SetStarsAchieved(number, 3);
        prefs.OnChallengeWon(number);
    }
    SaveChallengePrefs(prefs);
    SetMarkedChallenge(LastOfTier);  // as the match leaves it
    // The second wait gives the screen time to move on by itself. C1 must still be there after it,
    // and not just at the first look.
    EXPECT_TRUE(Play("scene UI_ChallengeMode\ntap OK\ntap Tier1\nwait C1\nwait 4\nexpect C1"));
}

TEST_F(Challenges, AFreeRestartComesOnceHoweverOftenTheMatchIsLeft)
{
    Random     random;
    // Builds a new mode and a new match each time, as when the player leaves and returns. What one
    // call passes on to the next can therefore come just from saved data.
    const auto begin = [&](const std::function<void(ChallengeMode&, MatchInfo&)>& act, int number = 1) {
        GetManager().SetMatchKind({ .gameMode = Defines::GameMode::CHALLENGE_MODE, .currentChallengeNumber = number });
        ChallengeMode mode;
        MatchInfo     match = MakeMatch(mode.GetSetup(GetManager().GetMatchTerms()), random);
        act(mode, match);
        return mode.GetIsRestartForVideo();
    };
    // A new start opens the offer, and a restart uses it up.
    EXPECT_TRUE(begin([](ChallengeMode& mode, MatchInfo& match) { mode.PrepareMatch(match); }));
    EXPECT_FALSE(begin([](ChallengeMode& mode, MatchInfo& match) {
        mode.PrepareMatch(match);
        mode.PrepareRestart(match);
    }));
    // Nothing is prepared here, so the mode goes by what was saved: the offer is still used up.
    // Challenge 2 then gets its own, and must not renew the one of challenge 1.
    EXPECT_FALSE(begin([](ChallengeMode&, MatchInfo&) {})) << "gone on with";
    EXPECT_TRUE(begin([](ChallengeMode& mode, MatchInfo& match) { mode.PrepareMatch(match); }, 2));
    EXPECT_FALSE(begin([](ChallengeMode&, MatchInfo&) {})) << "after another challenge";
}

TEST_F(Challenges, TakeTheirFeeOnceAndGoOnForFree)
{
    constexpr int Paid = 11;  // of the second tier, so that it costs coins too
    GetWallet().Set(Wallet::Coins, 1000);
    StartChallenge(Paid, ChallengeStart::Anew);
    const int coins = 1000 - GetChallenge(Paid).EntryFees_Coins;
    EXPECT_EQ(GetWallet().Get(Wallet::Coins), coins);
    ASSERT_TRUE(Play("until ObjectivesButton NextButton 60"));
    // Lower than the maximum, so the start has taken energy. This is the amount that must not fall
    // again.
    const int energy = ChallengeEnergy::Instance().GetCount();
    EXPECT_LT(energy, Protocol::Energy::Most);

    Restart();
    EXPECT_TRUE(GetCanGoOn(Paid));
    StartChallenge(Paid, ChallengeStart::GoOn);
    ASSERT_TRUE(Play("until ObjectivesButton NextButton 60"));
    // Compared with at least, not equal, as energy comes back with time while the test runs.
    EXPECT_GE(ChallengeEnergy::Instance().GetCount(), energy);
    EXPECT_EQ(GetWallet().Get(Wallet::Coins), coins);

    // An update has changed the score at its start, which older versions didn't save.
    const auto getRuns = [] { return GamePlayController::Instance()->GetMatchInfo()->GetInnings().TotalRuns; };
    const int  start   = getRuns();
    // Rounds 0 and 1 have a current save, 2 and 3 an old one. In the odd rounds the start is off
    // by one run.
    for (const int round : { 0, 1, 2, 3 })
    {
        const bool isOldSave                                                   = round >= 2;
        const int  change                                                      = round % 2;
        GamePlayController::Instance()->GetMatchInfo()->GetInnings().TotalRuns = start + 4;
        GamePlayController::Instance()->GetFlow().Save();
        ChallengeProgress progress           = LoadChallengeProgress(Paid);
        // The two numbers add up to the score in each round, for example (start + 1) + 3 = start +
        // 4. The save therefore agrees with itself, and just a comparison with the challenge's own
        // start shows the change.
        progress.runsAtStart                 = start + change;
        progress.teamRunsSinceChallengeStart = 4 - change;
        // Here -1 stands for a start that was not saved.
        if (isOldSave)
            progress.ballsAtStart = -1;
        SaveChallengeProgress(Paid, progress);
        Restart();
        StartChallenge(Paid, ChallengeStart::GoOn);
        ASSERT_TRUE(Play("until ObjectivesButton NextButton 60"));
        // With an unchanged start the match goes on with its four runs. With a changed one it
        // begins anew at the challenge's score, and as the checks below show, without a second
        // fee.
        EXPECT_EQ(getRuns(), change == 0 ? start + 4 : start);
    }
    EXPECT_GE(ChallengeEnergy::Instance().GetCount(), energy);
    EXPECT_EQ(GetWallet().Get(Wallet::Coins), coins);
}

TEST_F(Challenges, WithoutEnergyNothingBeginsUntilItComes)
{
    ASSERT_TRUE(ChallengeEnergy::Instance().Change(-Protocol::Energy::Most));
    GetWallet().Set(Wallet::Coins, 1000);
    ASSERT_TRUE(Play("scene UI_ChallengeMode\ntap OK\ntap Tier1\ntap C1\ntap EnterChallengeButton\n"
                     "wait 1\ntap Later\nwait \"Not enough energy\""));
    // A refused start must leave nothing behind: no match to go on with, and no coins taken.
    EXPECT_FALSE(GetCanGoOn(1));
    EXPECT_EQ(GetWallet().Get(Wallet::Coins), 1000);

    // One energy is enough for this start and is used up by it, which is why the fresh start
    // further down is refused again.
    ASSERT_TRUE(ChallengeEnergy::Instance().Change(1));
    ASSERT_TRUE(Play("gone \"Not enough energy\"\ntap EnterChallengeButton\nuntil ObjectivesButton NextButton 60"));
    EXPECT_TRUE(GetCanGoOn(1));

    // To go on costs nothing, so that works also after a new start was refused.
    ASSERT_TRUE(Play("tap PauseButton\ntap Exit\ntap Yes\ntap Tier1\ntap C1\ntap FreshStartButton\n"
                     "wait 1\ntap Later\nwait \"Not enough energy\"\n"
                     "tap EnterChallengeButton\nuntil ObjectivesButton NextButton 60"));
}

TEST_F(Challenges, EnergyOfOnePlayerIsNeitherChargedNorGivenToTheNext)
{
    // Refers to the live state, so the checks below see each change of player without asking
    // again.
    const ChallengeEnergy::State& state  = ChallengeEnergy::Instance().GetState();
    const auto                    signIn = [](Account account) {
        // MeetPlayer() takes no argument, so the account has to be in place before it is called.
        Accounts::Instance().Update(std::move(account));
        ChallengeEnergy::Instance().MeetPlayer();
    };
    const Account asha{ .id = "1", .login = "asha" }, bela{ .id = "2", .login = "bela" };
    signIn(asha);
    ASSERT_TRUE(ChallengeEnergy::Instance().Change(-2));
    ChallengeEnergy::Instance().Subscribe(3);
    // The same player again: this must not count as a change, so the spent energy is still to be
    // reported.
    signIn(asha);
    EXPECT_EQ(state.unreportedChange, -2);
    // Remembered to compare later. The report may have arrived without an answer, so it must go
    // out again under the same request, or it could be counted twice.
    const std::string request = ChallengeEnergy::Instance().BeginReport().request;
    signIn(bela);
    EXPECT_EQ(state.unreportedChange, 0);
    EXPECT_EQ(state.unreportedDays, 0);
    ChallengeEnergy::Instance().Forget();  // he deletes his account
    signIn(asha);
    EXPECT_EQ(state.unreportedDays, 3) << "bought, so it waits for her";
    EXPECT_EQ(ChallengeEnergy::Instance().BeginReport().request, request) << "the server may have counted it already";

    // A guest is the same player when the server gives him an id.
    Accounts::Instance().Forget();
    ChallengeEnergy::Instance().Subscribe(1);
    signIn(bela);
    // No login, just an id from the server, so this is still the guest. The day he bought must be
    // there, although bela was signed in between.
    signIn({ .id = "3" });
    EXPECT_EQ(state.unreportedDays, 1);
}

TEST_F(Challenges, EnergyIsReportedAgainUntilTheServerAnswers)
{
    ASSERT_TRUE(ChallengeEnergy::Instance().Change(-1));
    const ChallengeEnergy::Report first = ChallengeEnergy::Instance().BeginReport();
    EXPECT_EQ(first.change, -1);
    // Spent while the first report is unanswered. It must not be mixed into the repeated one,
    // which stays at -1, but has to wait for a request of its own.
    ASSERT_TRUE(ChallengeEnergy::Instance().Change(-2));
    Restart();
    const ChallengeEnergy::Report repeated = ChallengeEnergy::Instance().BeginReport();
    EXPECT_EQ(std::tie(repeated.request, repeated.change), std::tie(first.request, first.change));

    // The answer closes the first report. What is left is the -2, under a new request.
    ChallengeEnergy::Instance().TakeFromServer(Protocol::Energy());
    const ChallengeEnergy::Report next = ChallengeEnergy::Instance().BeginReport();
    EXPECT_NE(next.request, first.request);
    EXPECT_EQ(next.change, -2);
}

TEST_F(Challenges, EnergyThatHasComeBackIsNoLongerReported)
{
    // In ticks of 100 nanoseconds. The extra second makes sure that the hour is really over when
    // the energy is counted.
    constexpr std::int64_t AnHour = 3601ll * 10'000'000;  // and a second
    const auto             wait   = [](int hours) { Clock::Get().SetUtcTicks(Clock::Get().GetUtcTicks() + hours * AnHour); };
    for (const bool isFirstUnanswered : { false, true })
    {
        SCOPED_TRACE(isFirstUnanswered);
        ASSERT_TRUE(ChallengeEnergy::Instance().Change(-1));
        // In the second round one energy is already in a report without an answer when the other
        // two are spent. The sums must come out the same either way.
        if (isFirstUnanswered)
            EXPECT_EQ(ChallengeEnergy::Instance().BeginReport().change, -1);
        ASSERT_TRUE(ChallengeEnergy::Instance().Change(-2));
        // Three were spent and one comes back each hour. After two hours one is still to be
        // reported, after the third none, which also leaves the second round with a clean start.
        wait(2);
        EXPECT_EQ(ChallengeEnergy::Instance().BeginReport().change, -1);
        wait(1);
        EXPECT_EQ(ChallengeEnergy::Instance().BeginReport().change, 0);
    }
}

TEST_F(Challenges, EnergySpentWithAClockThatWasAheadComesBackInTime)
{
    constexpr std::int64_t Second = 10'000'000, Hour = 3600 * Second, Year = 365 * 24 * Hour;
    const std::int64_t     now = Clock::Get().GetUtcTicks();
    // The energy is spent at a time that is a year ahead. Counted from there, it would take a year
    // and some hours to return.
    Clock::Get().SetUtcTicks(now + Year);
    ASSERT_TRUE(ChallengeEnergy::Instance().Change(-Protocol::Energy::Most));
    Restart();
    Clock::Get().SetUtcTicks(now);
    EXPECT_EQ(ChallengeEnergy::Instance().GetCount(), 0);
    Restart();
    // Three hours after the clock was put right three must be back, so the waiting has to run from
    // the corrected time, also across a restart.
    Clock::Get().SetUtcTicks(now + 3 * Hour + Second);
    EXPECT_EQ(ChallengeEnergy::Instance().GetCount(), 3);
}

TEST_F(Challenges, SettingTheClockBackTakesNoEnergy)
{
    constexpr std::int64_t Second = 10'000'000, Hour = 3600 * Second;
    const std::int64_t     now = Clock::Get().GetUtcTicks();
    ASSERT_TRUE(ChallengeEnergy::Instance().Change(-2));
    const int left = ChallengeEnergy::Instance().GetCount();
    for (const int hours : { 1, 10 })
    {
        Clock::Get().SetUtcTicks(now - hours * Hour);
        EXPECT_EQ(ChallengeEnergy::Instance().GetCount(), left);
        // The count must hold in the running game and when it is read from the save. The clock is
        // set again after the restart, so that both are asked at the same time.
        Restart();
        Clock::Get().SetUtcTicks(now - hours * Hour);
        EXPECT_EQ(ChallengeEnergy::Instance().GetCount(), left);
    }
    // The last reading was at ten hours back, so this is one hour and one second later. The
    // waiting starts from the earlier time and not from the moment when the energy was spent.
    Clock::Get().SetUtcTicks(now - 9 * Hour + Second);  // an hour later it still comes back
    EXPECT_GT(ChallengeEnergy::Instance().GetCount(), left);
}

TEST_F(Challenges, AClockThatWasAheadAtOneStartTakesNothingOfTheDaysBought)
{
    constexpr std::int64_t Second = 10'000'000, Hour = 3600 * Second, Bought = 3 * 24 * 3600;
    const std::int64_t     now = Clock::Get().GetUtcTicks();
    ChallengeEnergy::Instance().Subscribe(3);
    // The clock jumps ahead and back twice. At six hours ahead 259200 - 21600 = 237600 seconds are
    // left, and back at zero the full three days must return. The tolerance of five seconds covers
    // the time that the test itself takes.
    for (const int hours : { 6, 0, 6, 0 })
    {
        Restart();
        Clock::Get().SetUtcTicks(now + hours * Hour);
        EXPECT_NEAR(static_cast<double>(ChallengeEnergy::Instance().GetUnlimitedSeconds()), Bought - hours * 3600, 5);
    }
    // Two days before the purchase, a plain difference would give five days. No more than the
    // three bought may be shown.
    Clock::Get().SetUtcTicks(now - 48 * Hour);
    EXPECT_LE(ChallengeEnergy::Instance().GetUnlimitedSeconds(), Bought);
}

TEST_F(Challenges, TakeEnergyThatThePlayerOwns)
{
    GetWallet().Set(Wallet::Gems, 6);
    // Bought energy goes into the wallet as a reserve, and is separate from the count that
    // ChallengeEnergy keeps and that a start uses up.
    ASSERT_TRUE(Play("scene Main_Menu\ntap Store\ntap Energy\ntap Buy_energy_3\ntap Buy\ntap OK"));
    ASSERT_EQ(GetWallet().Get(Wallet::Energy), 3);

    // Also after a match was left, whose windows have gone with it.
    ASSERT_TRUE(Play(
        "scene UI_ChallengeMode\ntap OK\ntap Tier1\ntap C1\ntap EnterChallengeButton\nuntil ObjectivesButton NextButton 60\n"
        "tap PauseButton\ntap Exit\ntap Yes\ntap Tier1"));
    ASSERT_TRUE(Play("tap AddEnergyButton\nwait 1\ntap Reserve\ngone Reserve"));
    // One unit of the reserve fills the energy up to its maximum, so the wallet goes from 3 to 2.
    EXPECT_EQ(ChallengeEnergy::Instance().GetCount(), Protocol::Energy::Most);
    EXPECT_EQ(GetWallet().Get(Wallet::Energy), 2);

    // The clock fills it while the window is open: nothing is paid for what there is no room for.
    ASSERT_TRUE(ChallengeEnergy::Instance().Change(-1));
    ASSERT_TRUE(Play("tap AddEnergyButton\nwait Reserve"));
    // Full again before the tap, so the window offers something that has no use any more. The
    // reserve must stay at 2.
    ASSERT_TRUE(ChallengeEnergy::Instance().Change(1));
    ASSERT_TRUE(Play("tap Reserve\ngone Reserve"));
    EXPECT_EQ(GetWallet().Get(Wallet::Energy), 2);
}

TEST_F(Challenges, OneThatIsGoneLeadsBackToTheOthers)
{
    // Declared before the scene is loaded, so that they are in place when the messages come.
    const ExpectedError missing("There is no challenge 99"), noMatch("there is no match");
    GetManager().SetMatchKind({ .gameMode = Defines::GameMode::CHALLENGE_MODE, .currentChallengeNumber = 99 });
    GetManager().LoadLevelAsync(Defines::SceneID::GAMEPLAY);
    EXPECT_TRUE(Play("wait Tier1 30"));
}
