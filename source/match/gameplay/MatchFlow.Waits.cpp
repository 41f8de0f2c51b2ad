#include "match/gameplay/MatchFlow.h"

#include "core/defines/Constants.h"
#include "core/defines/MatchTerms.h"
#include "engine/Log.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchProgress.h"
#include "match/umpiring/UmpireController.h"

// How MatchFlow is started, and how it waits.

namespace
{
template <class Presenter>
Routine AwaitPresenter(Resume done, Presenter* presenter)
{
    return WaitFor(done, dynamic_cast<Object*>(presenter));
}
}

void MatchFlow::Open(bool isResumed)
{
    m_ShowsTransition = false;
    Start(RunOpening(isResumed));
}

void MatchFlow::EndBall(float delay, bool isBowlerFielding)
{
    Start(RunDeadBall(delay, isBowlerFielding));
}

void MatchFlow::SkipToNextBall(bool isScored, bool showsTransition)
{
    if (ScenePresenter* scenes = m_Play.GetPresenters().scenes.Get(); scenes && m_Routine)
        scenes->StopScene();
    m_IsReplayDue     = false;
    m_ShowsTransition = isScored && showsTransition;
    if (!isScored)
    {
        // The match may have gone on by itself, to an interval or its result. Their scenes show the actors, who must look like
        // the players in the middle now.
        m_Play.StopBall();
        m_Play.PlaceActors();
    }
    // A ball is scored only once, even if it is ended several times.
    const bool isOpen = GetStoppage() == Stoppage::None && !m_IsBallScored;
    Start(isScored && isOpen ? RunDecidedBall() : RunNextBall());
}

void MatchFlow::DeclareDeadBall()
{
    m_IsReplayDue = false;
    Start(RunDeclaredDeadBall());
}

// One skip is enough for all scenes, replays and cards in a row, because the player wants to play. Online each scene is skipped by
// itself, because all players see the same, and so are those after the match: the trophy is shown even if the handshakes were skipped.
// While the scene of a new ball is shown, no routine runs: skipping it skips nothing else.
void MatchFlow::SkipShow()
{
    m_IsShowSkipped = m_Routine && !m_IsEnding && !m_Play.GetTerms().GetIsOnline();
}

void MatchFlow::EndSkip()
{
    m_IsShowSkipped = false;
}

void MatchFlow::Start(Routine routine)
{
    m_NextRoutine = std::move(routine);
    Advance();
}

void MatchFlow::Advance()
{
    // A step or a listener may start another routine while this one is running, which can't be destroyed until it waits.
    if (std::exchange(m_IsAdvancing, true))
        return;
    do
    {
        if (m_NextRoutine)
            m_Routine = std::exchange(m_NextRoutine, std::nullopt);
        try
        {
            if (m_Routine && !m_Routine->Resume())
                m_Routine.reset();
        }
        catch (const std::exception& error)
        {
            m_Routine.reset();
            Log::Error(std::string("The match stopped between two balls: ") + error.what());
        }
    } while (m_NextRoutine);
    m_IsAdvancing = false;
}

Routine MatchFlow::Run(Stage stage)
{
    return m_Play.GetStages().Run(stage);
}

// MatchFlow resumes its routine in every step, whatever it waits for. So a routine that waits for seconds must run on the
// scheduler.
Routine MatchFlow::RunAside(Routine routine)
{
    // MatchFlow continues in the same step, so that no frame is drawn in between.
    const auto run = [](Routine inner, MatchFlow* flow, Resume done) -> Routine {
        co_await std::move(inner);
        done();
        flow->Advance();
    };
    const Resume    done;
    const RoutineId id =
        Scheduler::Get().Start(run(std::move(routine), this, done),
                               { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &m_Play.GetGameObject() });
    while (!done.GetIsCalled() && Scheduler::Get().GetIsAlive(id))
        co_await NextPass();
}

Routine MatchFlow::ShowSignal(UmpireSignal signal)
{
    UmpireController* umpires = m_Play.GetUmpireController();
    if (!umpires)
        co_return;
    ShowPlay();
    Routine shown = umpires->Signal({ .signals = { signal } }, 0);
    co_await RunAside(std::move(shown));
}

Routine MatchFlow::ShowScene(SceneCue cue)
{
    // A milestone that is skipped with the umpire's signal would be celebrated after one of the next balls.
    const bool      isSkipped = m_IsShowSkipped && cue != SceneCue::Runs;
    ScenePresenter* scenes    = m_Play.GetPresenters().scenes.Get();
    if (!scenes || !GetFeatures().hasScenes || isSkipped)
        co_return;
    ShowPlay();
    const Resume done;
    scenes->PlayScene(cue, done);
    if (done.GetIsCalled())
        co_return;
    m_Interludes.ballsSinceScene = 0;
    m_ShowsTransition            = false;
    co_await AwaitPresenter(done, scenes);
}

Routine MatchFlow::ShowTransition(TransitionCue cue)
{
    ScenePresenter* scenes = m_Play.GetPresenters().scenes.Get();
    if (!scenes || m_IsShowSkipped)
        co_return;
    ShowPlay();
    const Resume done;
    scenes->PlayTransition(cue, done);
    co_await AwaitPresenter(done, scenes);
}

Routine MatchFlow::ShowReplay()
{
    ReplayPresenter* replays = m_Play.GetPresenters().replays.Get();
    if (!replays || m_IsShowSkipped)
        co_return;
    const Resume done;
    replays->ShowReplay(m_LastBall, done);
    co_await AwaitPresenter(done, replays);
    m_Play.StopRecord();
}

Routine MatchFlow::ShowScoreCard(ScoreCardEvent event)
{
    m_ScoreCardEvent       = event;
    const bool isInPassing = (event == ScoreCardEvent::kOverComplete || event == ScoreCardEvent::kWicketFallen) &&
                             GetStoppage() != Stoppage::StrategicTimeOut;
    if (!GetFeatures().hasScoreCards || !m_Play.GetPresenters().screens || (m_IsShowSkipped && isInPassing))
        co_return;
    m_IsShowSkipped = false;
    co_await Run(Stage::Statistics);
    if (ScreenPresenter* screens = m_Play.GetPresenters().screens.Get())
    {
        const Resume done;
        screens->ShowScoreCard(event, done);
        co_await AwaitPresenter(done, screens);
    }
    co_await Run(Stage::Interval);
}

Routine MatchFlow::ShowScreen(void (ScreenPresenter::*show)(Resume))
{
    ScreenPresenter* screens = m_Play.GetPresenters().screens.Get();
    if (!screens || (show == &ScreenPresenter::ShowSummary && !GetFeatures().hasScoreCards))
        co_return;
    m_IsShowSkipped = false;
    const Resume done;
    (screens->*show)(done);
    co_await AwaitPresenter(done, screens);
}

void MatchFlow::ShowPlay() const
{
    if (ScreenPresenter* screens = m_Play.GetPresenters().screens.Get())
        screens->ShowPlay();
}
