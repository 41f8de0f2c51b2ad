#include "match/gameplay/MatchFlow.h"

#include "core/logging/LoggerUtil.h"
#include "match/batting/Dismissals.h"
#include "match/bowling/BowlerCandidates.h"
#include "match/gameplay/CSimulator.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/RainRules.h"
#include "match/umpiring/AfterSignals.h"
#include "match/umpiring/SignalChoice.h"
#include "match/umpiring/UmpireController.h"

// The course of a match. How it waits is in MatchFlow.Waits.cpp, what it saves in MatchFlow.Book.cpp.

namespace
{
// Seconds until a ball is over when there is nothing to signal.
constexpr float PauseWithBowler = 0.3f;
constexpr float PauseWithOthers = 2;

Routine PauseFor(float seconds)
{
    co_await Seconds(seconds);
}

bool GetIsOfExtra(UmpireSignal signal)
{
    return signal == UmpireSignal::kWideBall || signal == UmpireSignal::kNoBall || signal == UmpireSignal::kFreehit;
}

bool GetHasInningsBegun(const InningsData& innings)
{
    return innings.TeamBallsFaced > 0 || innings.TotalRuns > 0 || innings.TeamWickets > 0;
}

SceneCue GetResultCue(const MatchInfo& match, const FinalResult& result)
{
    if (result.winner < 0)
        return GetIsEndedByRain(match) ? SceneCue::Rain : SceneCue::InningsEnd;
    return result.winner == match.GetInnings().teamId_Batting ? SceneCue::BattingTeamWin : SceneCue::FieldingTeamWin;
}

// Domestic tournaments have no score card before the last five overs, unless rain has changed the match.
bool GetSkipsScoreCard(const MatchInfo& match)
{
    constexpr int OversBeforeFinish = 15;
    return match.laws.hasStrategicTimeOut && !match.isBowlerSelected &&
           match.GetInnings().TeamBallsFaced == OversBeforeFinish * BallsPerOver && match.rain.triggerRainEffectAtOver == 0 &&
           !match.rain.isDLInEffect;
}
}

Routine MatchFlow::RunOpening(bool isResumed)
{
    m_Play.GetRecorder().Begin({ .values = createRandomisers(Random::Play()) }, false);  // for the first cut scenes
    m_IsOpening = true;
    m_Play.StopBall();  // none is live, so each stage begins in the frame in which the last one ends
    co_await Run(Stage::Entry);
    if (!isResumed && GetFeatures().hasToss)
    {
        co_await Run(Stage::Details);
        co_await Run(Stage::Toss);
    }
    if (GetFeatures().hasElevens)
        co_await Run(Stage::Elevens);
    if (!isResumed)
        m_Play.OnTossCompleted();
    if (m_Play.GetMatchInfo())
        MatchEvents::Get().onMatchBegun.Call(GetMatch());
    const bool hasUnscoredBall = m_Play.GetMatchInfo() && GetMatch().unscoredBall;
    if (hasUnscoredBall || (m_Play.GetMatchInfo() && GetHasInningsBegun(GetMatch().GetInnings())))
        m_Play.PlaceActors();  // it may go on with the scene of an interval, which shows them
    if (hasUnscoredBall)
        co_await RunUnscoredBall();
    else
        co_await RunNextBall();
}

// The match was closed when this ball had ended, and before it was scored.
Routine MatchFlow::RunUnscoredBall()
{
    m_IsOpening             = false;
    const UnscoredBall ball = *std::exchange(GetMatch().unscoredBall, {});
    m_Play.GetRecorder().Begin({ .values  = ball.values,
                                 .book    = std::make_shared<const MatchInfo>(GetMatch()),
                                 .entries = ball.entries,
                                 .outcome = ball.outcome },
                               false);
    m_Play.GetBallOutcome() = ball.outcome;
    m_IsScoreDue            = true;
    co_await RunDecidedBall();
}

Routine MatchFlow::RunDeadBall(float delay, bool isBowlerFielding)
{
    m_IsScoreDue = true;
    SaveWithBall();
    co_await Run(Stage::Dead);
    co_await RunSignals(delay, isBowlerFielding);
    co_await RunDecidedBall();
}

// Online the third extra in a row is neither signalled nor announced: the players have read enough about them.
bool MatchFlow::GetIsWearyOfExtras(int extrasInARow) const
{
    constexpr int MostAnnounced = 2;

    const MatchInfo* match = m_Play.GetMatchInfo();
    return match && match->laws.isOnline && extrasInARow > MostAnnounced;
}

Routine MatchFlow::RunSignals(float delay, bool isBowlerFielding)
{
    const BallOutcome& ball = m_Play.GetBallOutcome();
    UmpireCall         call = ChooseSignals(ball, GetSignalSituation(m_Play.GetMatchInfo()));
    if (GetIsWearyOfExtras(m_Interludes.extrasInARow + 1) && call.outType == BattingStatus::kNone && !call.HasBoundary())
        std::erase_if(call.signals, &GetIsOfExtra);
    const AfterSignals after = GetAfterSignals(call, ball.appeal, {});
    m_IsReplayDue            = after.isReplayDue;
    m_ShowsTransition        = after.showsTransition;

    UmpireController* umpires = m_Play.GetUmpireController();
    if (!call.signals.empty())
    {
        // Named first: GCC 12 destroys the result of a ?: twice inside a co_await.
        Routine signals = umpires ? umpires->Signal(call, delay) : PauseFor(delay);
        co_await RunAside(std::move(signals));
        if (umpires && umpires->GetWasSkipped())
            m_ShowsTransition = GetAfterSignals(call, m_Play.GetBallOutcome().appeal, { .isSkipped = true }).showsTransition;
        co_return;
    }

    // Before the bowler holds his head, the ball is seen in the keeper's gloves.
    const bool isNearMiss = ball.isCloseToStumps && !ball.isHit && GetFeatures().hasScenes && m_Play.GetPresenters().scenes;
    co_await RunAside(PauseFor(isBowlerFielding || isNearMiss ? PauseWithBowler : PauseWithOthers));
    if (isNearMiss)
        co_await ShowScene(SceneCue::MissedStumps);
}

Routine MatchFlow::RunDecidedBall()
{
    BallOutcome& ball = m_Play.GetBallOutcome();
    m_Play.StopBall();
    co_await Run(Stage::Decision);
    const bool isStillReferred = ball.appeal.isReferred && !ball.appeal.isDecided;
    SettleAppeal(ball);
    if (ball.appeal.GetIsRaised())
        SaveWithBall();
    if (isStillReferred && !m_IsBallCancelled)
        co_await ShowSignal(FindDismissal(ball.outEvent) ? UmpireSignal::kOut : UmpireSignal::kNotOut);
    co_await Run(Stage::Agreement);
    m_IsReviveOpen = FindDismissal(ball.outEvent) != nullptr;
    if (GetIsReviveOpen())
        co_await Run(Stage::Revive);
    m_IsReviveOpen = false;

    if (m_Play.GetMatchInfo() && !m_IsBallCancelled)
    {
        Score();
        co_await Run(Stage::Score);
        co_await RunShow();
    }
    co_await RunNextBall();
}

Routine MatchFlow::RunDeclaredDeadBall()
{
    m_Play.StopBall();
    co_await ShowSignal(UmpireSignal::kDeadBall_ML);
    m_ShowsTransition = true;
    co_await RunNextBall();
}

Routine MatchFlow::RunShow()
{
    const BallOutcome& ball     = m_LastBall.outcome;
    const bool         isWicket = FindDismissal(ball.outEvent) != nullptr;
    const bool         hasScene = GetFeatures().hasWicketScenes || !(isWicket || ball.isBoundary);
    if (hasScene && isWicket)
        co_await ShowScene(SceneCue::Wicket);
    else if (hasScene && ball.isHit && ball.runs > 0)
        co_await ShowScene(SceneCue::Runs);

    // The end of a session or of an innings has its own scene, and no replay.
    if (m_IsReplayDue && GetFeatures().hasReplays && GetStoppage() < Stoppage::Rain)
        co_await ShowReplay();
    co_await Run(Stage::Show);
}

Routine MatchFlow::RunNextBall()
{
    m_Play.StopBall();
    m_IsOpening    = false;
    m_IsReviveOpen = false;
    m_IsScoreDue   = false;
    // One stoppage may lead to the next: rain ends a session, and the new session needs a bowler.
    while (m_Play.GetMatchInfo())
    {
        MatchEvents::Get().onBookChanged.Call(GetMatch());
        const Stoppage stoppage = GetStoppage();
        if (stoppage == Stoppage::None)
        {
            co_await RunInterludes();
            break;
        }
        if (stoppage == Stoppage::Match)
        {
            co_await RunMatchEnd();
            co_return;
        }
        co_await RunStoppage(stoppage);
        SaveOrSettle();
    }

    m_ScoreCardEvent  = ScoreCardEvent::kNone;
    m_IsBallCancelled = false;
    m_IsBallScored    = false;
    m_IsShowSkipped   = false;
    ShowPlay();
    m_Play.BeginBall();
    co_await Run(Stage::Arm);
    m_Play.ArmBall();
}

Routine MatchFlow::RunStoppage(Stoppage stoppage)
{
    MatchInfo& match  = GetMatch();
    m_ShowsTransition = false;
    if (stoppage == Stoppage::Rain)
        co_await RunRain();
    else if (stoppage == Stoppage::Session)
    {
        co_await ShowScene(SceneCue::SessionEnd);
        co_await ShowScoreCard(ScoreCardEvent::kInningComplete);
        co_await ShowScreen(&ScreenPresenter::ShowSummary);
        match.changeSession();
    }
    else if (stoppage == Stoppage::Innings)
        co_await RunInningsEnd();
    else
    {
        if (GetHasInningsBegun(match.GetInnings()) && m_ScoreCardEvent == ScoreCardEvent::kNone)
            co_await RunBreak(stoppage);
        co_await RunSelection();
    }
}

// Rain may also end the innings or the session. That is one break, with one score card and one summary.
Routine MatchFlow::RunRain()
{
    MatchInfo& match = GetMatch();
    SuspendPlay(match);
    if (GetStoppage() == Stoppage::Match)  // no time is left
        co_return;
    if (isInningsCompleted(match))
        co_return co_await RunInningsEnd();

    co_await ShowScene(SceneCue::Rain);
    co_await ShowScoreCard(ScoreCardEvent::kRainInterruption);
    co_await ShowScreen(&ScreenPresenter::ShowSummary);
    ResumePlay(match);
    if (match.laws.isTest && match.GetIsSessionOver())  // also in the middle of an over
        match.changeSession();
}

// After a wicket or an over
Routine MatchFlow::RunBreak(Stoppage stoppage)
{
    if (stoppage == Stoppage::StrategicTimeOut)
        co_await ShowSignal(UmpireSignal::KStrategicTimeOut);
    if (stoppage == Stoppage::Drinks && GetFeatures().hasDrinks)
        co_await ShowScene(SceneCue::Drinks);
    // If the player has lost a wicket with the last ball of an over, he chooses a batsman at once, without the over's graph.
    const MatchInfo& match       = GetMatch();
    const bool       isOverShown = !match.isBowlerSelected && (match.isBatsmanSelected || !match.GetIsUserBatting());
    if (!GetSkipsScoreCard(match))
        co_await ShowScoreCard(isOverShown ? ScoreCardEvent::kOverComplete : ScoreCardEvent::kWicketFallen);
}

Routine MatchFlow::RunSelection()
{
    MatchInfo& match = GetMatch();
    m_Arrivals       = { !GetHasInningsBegun(match.GetInnings()), !match.isBatsmanSelected, !match.isBowlerSelected };

    const auto getIsAwaited = [this, &match](Driver driver) {
        const Drivers drivers = m_Play.GetDrivers();
        return (!match.isBatsmanSelected && drivers.striker == driver) || (!match.isBowlerSelected && drivers.field == driver);
    };
    // Also when the player of another device will choose: without this, that choice could be refused here.
    if (!match.isBowlerSelected && m_Play.GetDrivers().field != Driver::Computer && GetFeatures().hasSelections)
        EnsureBowlerToChoose(match);
    if (getIsAwaited(Driver::Local) && GetFeatures().hasSelections)
    {
        co_await ShowScreen(&ScreenPresenter::ShowSelection);
        // The screen would go on asking, with its time still running, until the other player has chosen too.
        if (getIsAwaited(Driver::Remote))
            ShowPlay();
    }
    // The field is visible while another player chooses, so the actors need the kits of this innings now.
    if (m_Arrivals.isInningsStart && getIsAwaited(Driver::Remote) && m_Play.GetDrivers().field != Driver::Computer)
        m_Play.PlaceActors();
    while (getIsAwaited(Driver::Remote))
        co_await NextPass();
    CSimulator::SendInWhoIsMissing(match, Random::Play());
    if (m_Arrivals.isInningsStart)
        MatchEvents::Get().onInningsBegun.Call(match);
}

Routine MatchFlow::RunInningsEnd()
{
    LoggerUtil::Log("InnigsCompleted");
    m_IsFollowOn = CanEnforceFollowOn(GetMatch());  // the computer always enforces it; the user decides in the summary
    co_await ShowScene(SceneCue::InningsEnd);
    const bool isRaining = GetWeather(GetMatch()) == Weather::Suspension;
    if (isRaining)
        ResumePlay(GetMatch());
    co_await ShowScoreCard(isRaining ? ScoreCardEvent::kRainInterruption : ScoreCardEvent::kInningComplete);
    co_await ShowScreen(&ScreenPresenter::ShowSummary);
    co_await Run(Stage::InningsEnd);
    ChangeInnings();
}

Routine MatchFlow::RunMatchEnd()
{
    m_IsEnding      = true;
    m_IsShowSkipped = false;
    SaveOrSettle();
    co_await ShowScene(GetResultCue(GetMatch(), m_Settlement->result));
    co_await ShowScoreCard(ScoreCardEvent::kInningComplete);
    co_await ShowScreen(&ScreenPresenter::ShowSummary);
    co_await ShowScene(SceneCue::Presentation);
    co_await Run(Stage::MatchEnd);
    if (ScreenPresenter* screens = m_Play.GetPresenters().screens.Get(); screens && GetFeatures().hasResultScreen)
        screens->ShowResult();
}

Routine MatchFlow::RunInterludes()
{
    const Arrivals arrivals = std::exchange(m_Arrivals, {});
    // The scenes show the actors on the field, so the models must have the new players' looks first.
    if ((arrivals.hasBatsman || arrivals.hasBowler) && m_Play.GetPresenters().scenes)
        m_Play.PlaceActors();
    const bool isAfterBreak = !arrivals.isInningsStart && (m_ScoreCardEvent == ScoreCardEvent::kRainInterruption ||
                                                           m_ScoreCardEvent == ScoreCardEvent::kInningComplete);
    if (arrivals.isInningsStart)
        co_await ShowScene(SceneCue::InningsStart);
    else if (isAfterBreak)
        co_await ShowScene(SceneCue::PlayResumes);
    else if (arrivals.hasBatsman)
        co_await ShowScene(SceneCue::BatsmanWalkIn);
    if (arrivals.hasBowler && GetFeatures().hasScoreCards)
        co_await ShowScene(SceneCue::BowlingChange);
    else if (arrivals.hasBowler)  // in these modes only the logo comes between two overs
        m_ShowsTransition = true;

    m_Interludes.hasFieldChanged = std::exchange(m_Play.hasFieldChanged, false);
    while (const std::optional<SceneCue> cue = TakeInterlude(GetMatch(), GetFeatures(), m_Interludes))
        co_await ShowScene(*cue);

    const bool isFreeHit = GetMatch().isFreehit;
    const bool isLogoDue =
        GetFeatures().isGuidedTour ? GetMatch().getTotalBallsBowled() > 0 : m_ShowsTransition && GetFeatures().hasTransitions;
    if (isFreeHit && !GetIsWearyOfExtras(m_Interludes.extrasInARow))
        co_await ShowTransition(TransitionCue::FreeHit);
    else if (isFreeHit || isLogoDue)
        co_await ShowTransition(TransitionCue::Logo);
}
