#include "match/gameplay/GamePlayController.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/events/EventManager.h"
#include "economy/match/MatchSales.h"
#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/net/Network.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/GameSpeed.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/MatchSave.h"
#include "match/gameplay/Revive.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <gtest/gtest.h>
#include <map>

namespace
{
// Runs the game with a match scene without players.
struct MatchRun
{
    explicit MatchRun(const std::filesystem::path& folder)
        : game({ .dataFolder = folder })
    {}

    GamePlayController& OpenMatchScene()
    {
        GamePlayController& play = GameObject::Create("GamePlayController").Add<GamePlayController>();
        engine.RunFrame();
        return play;
    }

    // The saved match if there is one; otherwise a new one, in which the user bats first.
    GamePlayController& Open(int overs)
    {
        GameManager& manager = game.GetManager();
        if (!manager.GetMatchEntry().isMatchActive)
        {
            manager.SetUpQuickMatch();
            manager.SetMatchSettings({ .overs = overs, .difficulty = "MEDIUM" });
        }
        GamePlayController& play = OpenMatchScene();
        play.OnStadiumLoaded();
        return play;
    }

    void Bowl(const BallOutcome& ball) const
    {
        GamePlayController::Instance()->GetBallOutcome() = ball;
        GamePlayController::Instance()->ResetGamePlayCycle(true, true, false);
    }

    TestGame game;
    Engine&  engine = game.GetEngine();
};

constexpr BallOutcome Single{ .isHit = true, .runs = 1 };
constexpr BallOutcome Bowled{ .outEvent = BattingStatus::kBowled };
}

// Writes down what it is asked to show, and holds the match up until it is told to go on.
class NotingPresenter : public Component, public ScenePresenter, public ScreenPresenter
{
    REFLECTED(NotingPresenter);

public:
    void PlayScene(SceneCue cue, Resume done) override
    {
        Note(cue == SceneCue::Runs && hasMilestone ? "milestone" : GetName(cue), done);
    }
    void PlayTransition(TransitionCue cue, Resume done) override
    {
        Note(cue == TransitionCue::Logo ? "logo" : "free-hit", done);
    }
    void StopScene() override {}
    void ShowScoreCard(ScoreCardEvent, Resume done) override { Note("card", done); }
    void ShowSummary(Resume done) override { Note("summary", done); }
    void ShowSelection(Resume done) override { Note("selection", done); }
    void ShowPlay() override {}
    void ShowResult() override { m_Shown += "result "; }

    std::string WatchAll(Engine& engine)
    {
        for (; !waiting.GetIsCalled(); engine.RunFrame())
            waiting();
        return std::exchange(m_Shown, {});
    }

    Resume waiting;
    bool   hasMilestone = false;

private:
    static std::string GetName(SceneCue cue)
    {
        using enum SceneCue;
        const std::map<SceneCue, std::string> names{
            { InningsStart, "walk-out" }, { BatsmanWalkIn, "walk-in" }, { BowlingChange, "bowler" },      { Wicket, "wicket" },
            { TakingGuard, "guard" },     { FillUp, "fill-up" },        { PlayResumes, "resumed" },       { Drinks, "drinks" },
            { InningsEnd, "innings" },    { BattingTeamWin, "chased" }, { Presentation, "presentation" }, { Rain, "rain" }
        };
        return names.contains(cue) ? names.at(cue) : "";
    }

    void Note(const std::string& name, Resume done)
    {
        if (name.empty())
            return done();
        m_Shown += name + ' ';
        waiting = done;
    }

    std::string m_Shown;
};

REFLECT(NotingPresenter)
{}

namespace
{
// A match with its scenes and screens, from the first ball.
struct ShownMatch : MatchRun
{
    ShownMatch(const std::filesystem::path& folder, int overs)
        : MatchRun(folder)
        , play(Open(overs))
    {
        play.GetPresenters() = { .scenes = &show, .screens = &show };
        play.RestartMatch();
        opening = WatchAll();
    }

    std::string WatchAll() { return show.WatchAll(engine); }

    GamePlayController& play;
    NotingPresenter&    show = GameObject::Create("Show").Add<NotingPresenter>();
    std::string         opening;
};
}

TEST(GamePlayController, AMatchThatWasLeftGoesOnToItsEnd)
{
    const TemporaryFolder folder;
    std::string           left;
    {
        MatchRun     run(folder.GetPath());
        GameManager& game = *GameManager::Instance();
        game.SetMatchEntry(
            { .userTeam = 0, .opponentTeam = 1, .matchSettings = MatchSettings{ .overs = 2 }, .isUserBatting = true });
        run.OpenMatchScene().OnTossCompleted();
        run.Bowl({});  // without batsmen, no ball can start
        for (int ball = 0; ball < 8; ++ball)
            run.Bowl({ .isHit = true, .runs = 1 });
        left = WriteJson<InGameDataPrefs>(*GamePlayController::Instance()->GetMatchInfo());
    }

    MatchRun            run(folder.GetPath());
    GamePlayController& play  = run.OpenMatchScene();
    MatchInfo&          match = *play.GetMatchInfo();
    EXPECT_EQ(WriteJson<InGameDataPrefs>(match), left);
    EXPECT_EQ(match.GetInnings().TotalRuns, 8);

    int ends = 0;
    struct Listener
    {
        int& ends;
        void OnEnd() { ++ends; }
    } listener{ ends };
    EventManager::StartListening(GameEvents::ON_MATCH_ENDED, &listener, &Listener::OnEnd);
    for (int ball = 0; ball < 4; ++ball)
        run.Bowl({ .isHit = true, .runs = 1 });
    EXPECT_EQ(match.currentInningsIndex, 1);
    EXPECT_FALSE(play.GetIsUserBatting());
    EXPECT_FALSE(GameManager::Instance()->GetMatchEntry().isUserBatting);
    run.Bowl({ .isHit = true, .runs = 6 });
    run.Bowl({ .isHit = true, .runs = 6 });
    EXPECT_EQ(ends, 0);
    run.Bowl({ .isHit = true, .runs = 1 });
    EXPECT_EQ(ends, 1);
    EventManager::StopListening(GameEvents::ON_MATCH_ENDED, &listener, &Listener::OnEnd);
    EXPECT_EQ(ToText(GetFinalResult(match), "ENGLAND"), "ENGLAND WON BY 10 WICKETS");
}

TEST(GamePlayController, ScenesAndScreensComeInTheOrderOfABroadcast)
{
    const TemporaryFolder folder;
    ShownMatch            run(folder.GetPath(), 5);
    EXPECT_EQ(run.opening, "selection walk-out bowler guard ");

    struct Case
    {
        int         dotsBefore;
        BallOutcome ball;
        const char* shown;
    };
    const Case cases[]{
        { 0, {}, "logo " },
        { 0, { .isNoBall = true }, "free-hit " },
        { 1, {}, "fill-up " },
        { 0, Bowled, "wicket card selection walk-in guard " },
        { 1, {}, "card bowler guard " },
        { 11, Bowled, "wicket drinks card selection walk-in bowler " },
        { 11, {}, "innings card summary selection walk-out bowler guard " },
        { 0, { .isHit = true, .runs = 2 }, "chased card summary presentation result " },
    };
    for (const Case& c : cases)
    {
        for (int dot = 0; dot < c.dotsBefore; ++dot)
        {
            run.Bowl({});
            run.WatchAll();
        }
        run.Bowl(c.ball);
        EXPECT_EQ(run.WatchAll(), c.shown) << "case " << &c - cases;
    }
}

TEST(GamePlayController, OneSkipLeadsToTheNextBallOrTheNextChoice)
{
    const TemporaryFolder folder;
    ShownMatch            run(folder.GetPath(), 5);

    std::string shown;
    for (int ball = 1; ball <= 2 * BallsPerOver; ++ball)
    {
        run.play.GetFlow().SkipShow();  // the scene of the new ball, while the next delivery is awaited
        run.Bowl(ball == BallsPerOver + 1 ? Bowled : BallOutcome());
        EXPECT_FALSE(run.play.GetFlow().GetIsShowSkipped());
        run.play.GetFlow().SkipShow();
        shown += run.WatchAll();
    }
    // What showed when the player skipped, and whatever can't be skipped: the next choice, with the new batsman's arrival.
    EXPECT_EQ(shown, "logo logo fill-up logo logo card wicket selection walk-in guard logo logo fill-up logo card ");

    while (run.play.GetMatchInfo()->currentInningsIndex == 0)
    {
        run.Bowl({});
        run.WatchAll();
    }
    run.play.GetFlow().SkipShow();
    run.Bowl(Single);
    run.play.GetFlow().SkipShow();
    EXPECT_FALSE(run.play.GetFlow().GetIsShowSkipped());  // it would take the trophy with it
    EXPECT_EQ(run.WatchAll(), "chased card summary presentation result ");
}

TEST(GamePlayController, AMilestoneIsCelebratedAtOnceThoughTheUmpiresSignalWasSkipped)
{
    const TemporaryFolder folder;
    ShownMatch            run(folder.GetPath(), 5);
    run.show.hasMilestone = true;
    run.play.GetStages().Add(Stage::Score, run.play, [&run](Resume resume) {
        run.play.GetFlow().SkipShow();
        resume();
    });
    run.Bowl({ .isHit = true, .runs = 4, .isBoundary = true });
    EXPECT_EQ(run.WatchAll(), "milestone ");
}

TEST(GamePlayController, ADomesticTournamentGoesStraightOnAfterFifteenOvers)
{
    const TemporaryFolder folder;
    ShownMatch            run(folder.GetPath(), 20);

    run.play.GetMatchInfo()->rain                     = {};
    run.play.GetMatchInfo()->laws.hasStrategicTimeOut = true;
    std::vector<int> oversWithoutCard;
    for (int ball = 1; ball <= 16 * BallsPerOver; ++ball)
    {
        run.Bowl({});
        const std::string shown = run.WatchAll();
        if (ball % BallsPerOver == 0 && shown.find("card") == std::string::npos)
            oversWithoutCard.push_back(ball / BallsPerOver);
    }
    EXPECT_EQ(oversWithoutCard, std::vector{ 15 });
}

TEST(GamePlayController, ASkippedSceneStillLeadsToTheStrategicTimeOut)
{
    constexpr int         BallsBeforeTimeOut = 6 * BallsPerOver;
    const TemporaryFolder folder;
    ShownMatch            run(folder.GetPath(), 20);

    run.play.GetMatchInfo()->rain                     = {};
    run.play.GetMatchInfo()->laws.hasStrategicTimeOut = true;
    for (int ball = 1; ball < BallsBeforeTimeOut; ++ball)
    {
        run.Bowl({});
        run.WatchAll();
    }
    run.Bowl(Bowled);
    run.play.GetFlow().SkipShow();
    EXPECT_EQ(run.WatchAll(), "wicket card selection walk-in bowler ");
}

TEST(GamePlayController, AfterRainTheSidesWalkOutAgain)
{
    const TemporaryFolder folder;
    ShownMatch            run(folder.GetPath(), 5);

    constexpr int BallsBeforeRain = 2 * BallsPerOver;  // the second over in the rain
    run.play.GetMatchInfo()->rain = { .DLSuspensionType        = DLSuspensionTypes::kSuspensionDuringMidFirstInning,
                                      .triggerRainEffectAtOver = 1 };
    std::string shown;
    for (int ball = 0; ball < BallsBeforeRain; ++ball)
    {
        run.Bowl({});
        shown = run.WatchAll();
    }
    EXPECT_EQ(shown, "rain card summary resumed bowler ");
}

TEST(GamePlayController, RainThatEndsTheSessionOrTheInningsIsOneBreak)
{
    constexpr int         BallsOfSession = 28 * BallsPerOver + 1;
    const TemporaryFolder folder;
    ShownMatch            run(folder.GetPath(), 5);
    MatchInfo&            match = *run.play.GetMatchInfo();
    match.laws.isTest           = true;
    match.laws.overs            = 90;
    match.ballsAtSessionChanged = 1;  // so the rain comes in the middle of an over
    match.rain                  = { .DLSuspensionType         = DLSuspensionTypes::kSuspensionDuringTestMatch,
                                    .triggerRainEffectAtOver  = 27,
                                    .oversToReduceInTestMatch = 10 };

    match.GetInnings().TeamBallsFaced = BallsOfSession - 1;
    run.Bowl({});
    EXPECT_EQ(run.WatchAll(), "rain card summary resumed ");
    EXPECT_EQ(match.sessionCount, 1);

    match.rain.triggerRainEffectAtOver         = 1;
    match.rain.triggerRainInTestMatchAtSession = 1;
    match.GetInnings().TeamWickets             = 9;
    match.GetInnings().TeamBallsFaced += BallsPerOver;
    run.Bowl(Bowled);
    EXPECT_EQ(run.WatchAll(), "wicket innings card summary selection walk-out bowler guard ");

    match.laws.isTest         = false;
    match.laws.overs          = 5;
    match.currentInningsIndex = 0;
    match.rain = { .DLSuspensionType = DLSuspensionTypes::kDelayToStartSecondInning, .triggerRainEffectAtOver = 4 };
    match.GetInnings().TeamWickets    = 0;
    match.GetInnings().TeamBallsFaced = 5 * BallsPerOver - 1;
    run.Bowl({});
    EXPECT_EQ(run.WatchAll(), "innings card summary selection walk-out bowler ");
}

TEST(GamePlayController, RainThatEndsTheMatchIsShown)
{
    const TemporaryFolder folder;
    ShownMatch            run(folder.GetPath(), 5);
    MatchInfo&            match       = *run.play.GetMatchInfo();
    match.laws.isTest                 = true;
    match.laws.overs                  = 30;
    match.sessionCount                = 13;
    match.ballsAtSessionChanged       = 130 * BallsPerOver;
    match.GetInnings().TeamBallsFaced = 137 * BallsPerOver - 1;
    match.rain                        = { .DLSuspensionType                = DLSuspensionTypes::kSuspensionDuringTestMatch,
                                          .triggerRainEffectAtOver         = 6,
                                          .triggerRainInTestMatchAtSession = 13,
                                          .oversToReduceInTestMatch        = 30 };
    run.Bowl({});
    EXPECT_EQ(run.WatchAll(), "rain card summary presentation result ");
    EXPECT_EQ(match.rain.oversToReduceInTestMatch, 13);
}

TEST(GamePlayController, ABallIsScoredOnceHoweverOftenItIsEndedOrResumed)
{
    const TemporaryFolder folder;
    MatchRun              run(folder.GetPath());
    GamePlayController&   play    = run.Open(5);
    const InningsData&    innings = play.GetMatchInfo()->GetInnings();
    std::vector<Resume>   held;
    for (const Stage stage : { Stage::Decision, Stage::Show })
        play.GetStages().Add(stage, play, [&held](Resume resume) { held.push_back(resume); });

    run.Bowl(Single);
    run.engine.RunFrame();
    EXPECT_EQ(innings.TotalRuns, 0) << "while the decision is open";
    for (int again = 0; again < 3; ++again, run.engine.RunFrame())
        held.front()();
    EXPECT_EQ(held.size(), 2u);
    play.ResetGamePlayCycle(true, true, false);
    EXPECT_EQ(innings.TotalRuns, 1);

    run.Bowl(Single);
    play.RestartMatch();
    held.back()();
    run.engine.RunFrame();
    EXPECT_EQ(innings.TeamBallsFaced, 0) << "a ball from before the restart";
}

TEST(GamePlayController, OnlyTheDriverOfARoleMayChooseAndOnlyLawfully)
{
    const TemporaryFolder folder;
    MatchRun              run(folder.GetPath());
    GamePlayController&   play  = run.Open(5);
    const MatchInfo&      match = *play.GetMatchInfo();
    play.GetStages().Add(Stage::Show, play, [](Resume) {});
    run.Bowl(Bowled);

    CommandQueue& commands = play.GetCommands();
    commands.Push(SelectBatsmanCommand{ 5 }, Driver::Remote);
    for (const int place : { -1, 0, 1, 11 })
        commands.Push(SelectBatsmanCommand{ place });
    commands.Push(DeclareCommand{});
    run.engine.RunFrame();
    EXPECT_EQ(GetStoppage(match), Stoppage::Selection);

    commands.Push(SelectBatsmanCommand{ 7 });
    commands.Push(SelectBatsmanCommand{ 8 });
    run.engine.RunFrame();
    EXPECT_EQ(match.GetStriker()->ID, match.userPlayerDetails[7].ID);
}

TEST(GamePlayController, KilledAfterAnyBallItResumesAsItWas)
{
    const TemporaryFolder folder;
    std::string           left;
    for (const BallOutcome& ball : { Single, { .isNoBall = true }, { .isWideBall = true }, {}, Bowled, Single, {}, Single, {} })
    {
        MatchRun         run(folder.GetPath());
        const MatchInfo& match = *run.Open(5).GetMatchInfo();
        EXPECT_TRUE(left.empty() || left == WriteJson<InGameDataPrefs>(match));
        run.Bowl(ball);
        left = WriteJson<InGameDataPrefs>(match);
    }
}

// Whoever closes the game between a ball's end and its score finds the ball as he has left it.
TEST(GamePlayController, ClosingTheGameUndoesNoBall)
{
    struct Case
    {
        const char* name;
        BallOutcome ball;
        Stage       closedAt;
        int         runs, wickets, offers;
        bool        isRevived = false;
    };
    constexpr Appeal      Plumb{ .kind = BattingStatus::kLBW, .isGivenOut = true, .isReviewable = true };
    constexpr Appeal      Close{ .kind = BattingStatus::kStumped, .isReallyOut = true, .isReferred = true };
    constexpr BallOutcome Six{ .isHit = true, .runs = 6, .isBoundary = true };
    const Case            cases[] = {
        { "during the umpire's signal", Bowled, Stage::Dead, 0, 1, 1 },
        { "a six", Six, Stage::Dead, 6, 0, 0 },
        { "while the batsman may ask for a review", { .appeal = Plumb }, Stage::Decision, 0, 1, 1 },
        { "while the third umpire looks at it", { .appeal = Close }, Stage::Decision, 0, 1, 1 },
        { "while the revive is offered", { .appeal = Plumb }, Stage::Revive, 0, 1, 1 },
        { "right after the revive was paid", Bowled, Stage::Revive, 0, 0, 0, true },
        { "after the score", Bowled, Stage::Score, 0, 1, 0 },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        const TemporaryFolder folder;
        {
            MatchRun            run(folder.GetPath());
            GamePlayController& play = run.Open(5);
            play.GetStages().Add(c.closedAt, play, [&](Resume) {
                if (c.isRevived)
                    EXPECT_TRUE(BuyRevive(play, RevivePayment::Video));
            });
            play.GetBallOutcome() = c.ball;
            play.ShowUmpireSignalOnBallCollection(0, true);
            run.game.RunSeconds(1);
        }
        for (int offers = c.offers; const char* again : { "resumed", "resumed again" })
        {
            SCOPED_TRACE(again);
            MatchRun            run(folder.GetPath());
            GamePlayController& play = run.OpenMatchScene();
            play.GetStages().Add(Stage::Revive, play, [&offers](Resume resume) {
                --offers;
                resume();
            });
            play.OnStadiumLoaded();
            run.game.RunSeconds(1);
            const InningsData& innings = play.GetMatchInfo()->GetInnings();
            EXPECT_EQ(std::tuple(innings.TotalRuns, innings.TeamWickets, innings.TeamBallsFaced, offers),
                      std::tuple(c.runs, c.wickets, c.isRevived ? 0 : 1, 0));
        }
    }
}

// A captain waits for a hundred, and declares while the umpire still signals the six.
TEST(GamePlayController, TheLastBallBeforeADeclarationCounts)
{
    const TemporaryFolder folder;
    MatchRun              run(folder.GetPath());
    GamePlayController&   play       = run.Open(5);
    play.GetMatchInfo()->laws.isTest = true;
    play.GetStages().Add(Stage::Dead, play, [](Resume) {});
    play.GetBallOutcome() = { .isHit = true, .runs = 6, .isBoundary = true };
    play.ShowUmpireSignalOnBallCollection(0, true);
    play.GetCommands().Push(DeclareCommand{});
    run.engine.RunFrame();
    const InningsData& innings = play.GetMatchInfo()->inningsData[0];
    EXPECT_TRUE(innings.isDeclared);
    EXPECT_EQ(innings.TotalRuns, 6);
}

TEST(GamePlayController, AWinIsPaidAndCountedOnceBeforeAnyScreenShowsIt)
{
    const TemporaryFolder folder;
    MatchInfo             finished;
    int                   coins = 0;
    {
        MatchRun            run(folder.GetPath());
        GamePlayController& play   = run.Open(2);
        const int           before = GameManager::Instance()->GetUserWallet().Get(Wallet::Coins);
        run.Bowl(Single);
        play.RestartMatch();  // the single doesn't count for the career any more
        for (int ball = 0; ball < 4 * BallsPerOver; ++ball)
            run.Bowl(play.GetIsUserBatting() ? Single : BallOutcome());
        finished = *play.GetMatchInfo();
        coins    = GameManager::Instance()->GetUserWallet().Get(Wallet::Coins);
        EXPECT_GT(coins, before);
    }

    MatchRun     run(folder.GetPath());
    GameManager& game = *GameManager::Instance();
    EXPECT_FALSE(game.GetMatchEntry().isMatchActive || LoadMatch());

    // As if the game had been killed between paying and deleting.
    game.SetUpQuickMatch();
    game.SetIsMatchActive(SaveMatch(finished));
    EXPECT_TRUE(run.Open(2).GetFlow().GetSettlement());

    const SinglePlayerStats& career = game.GetUserProfile().userStatsManager.GetSinglePlayerStats();
    EXPECT_EQ(game.GetUserWallet().Get(Wallet::Coins), coins);
    EXPECT_EQ(std::tuple(career.totalMatchesPlayed, career.totalMatchesWon, career.totalRunsMade, career.totalBallsBowled),
              std::tuple(1, 1, 12, 12));
}

TEST(GamePlayController, RevivesCostGemsUnlessPaidOtherwiseAndRunOut)
{
    const TemporaryFolder folder;
    MatchRun              run(folder.GetPath());
    GamePlayController&   play   = run.Open(5);
    UserWallet&           wallet = GameManager::Instance()->GetUserWallet();
    RevivePayment         payment{};
    wallet.Set(Wallet::Gems, 5);
    play.GetStages().Add(Stage::Revive, play, [&](Resume resume) {
        EXPECT_FALSE(BuyRevive(play, payment) && BuyRevive(play, payment)) << "a second tap";
        resume();
    });

    struct Case
    {
        RevivePayment payment;
        int           wickets;
    };
    using enum RevivePayment;
    for (const Case& c : { Case{ Gems, 0 }, Case{ Gems, 1 }, Case{ Video, 1 }, Case{ Video, 1 }, Case{ Video, 2 } })
    {
        payment = c.payment;
        run.Bowl(Bowled);
        EXPECT_EQ(play.GetMatchInfo()->GetInnings().TeamWickets, c.wickets);
        EXPECT_EQ(play.GetMatchInfo()->GetInnings().TeamBallsFaced, c.wickets);
        EXPECT_EQ(wallet.Get(Wallet::Gems), 3);
    }
    EXPECT_EQ(LoadMatch().value().revives, 3) << "a killed game makes none of them cheap again";
}

TEST(GamePlayController, NobodyIsAskedToPayForAChaseThatIsLost)
{
    const TemporaryFolder folder;
    MatchRun              run(folder.GetPath());
    MatchInfo&            match       = *run.Open(5).GetMatchInfo();
    match.currentInningsIndex         = 1;
    match.inningsData[0].TotalRuns    = 6;
    match.GetInnings().TeamBallsFaced = GetBallsLeft(match) - 1;
    EXPECT_TRUE(GetUsualReviveOffer(GamePlayController::Instance()->GetTerms())) << "a six levels the scores";

    ++match.inningsData[0].TotalRuns;
    EXPECT_FALSE(GetUsualReviveOffer(GamePlayController::Instance()->GetTerms()));
}

TEST(GamePlayController, APauseOrALostConnectionGivesBackTheSlowMotionThatItInterrupted)
{
    const TemporaryFolder folder;
    MatchRun              run(folder.GetPath());
    GamePlayController&   play = run.Open(2);
    GameManager&          game = *GameManager::Instance();
    GameSpeed::Get().SetTimeScale(0.85f);
    for (const bool isPaused : { true, true, false })
        play.SetGamePaused(isPaused, true);
    EXPECT_EQ(Clock::Get().GetScale(), 0.85f);

    for (const Defines::MatchType type : { Defines::MatchType::NORMAL, Defines::MatchType::MULTIPLAYER })
    {
        game.SetMatchType(type);
        Network::Get().Pretend(Reachability::Local);
        Network::Get().Pretend(Reachability::None);
        EXPECT_EQ(Clock::Get().GetScale(), game.IsSinglePlayer() ? 0.85f : 0);
        Network::Get().Pretend(Reachability::Mobile);
        EXPECT_EQ(Clock::Get().GetScale(), 0.85f);
    }

    // The player is signed out meanwhile.
    Network::Get().Pretend(Reachability::None);
    game.DestroyInstance();
    run.engine.RunFrame(0);
    EXPECT_EQ(Clock::Get().GetScale(), 0.85f);
}
