/*
 * Runs one cut scene at a time between a request and the callback that lets the match go on. Show
 * stores the callback and the awaited id, BeginAwaited waits for mayBegin, and PlayChain tries one
 * scene after the other until Begin succeeds. The director's end, Skip and signals only set
 * m_IsEndDue; OnStep sees it, or the time limit, and OnAnimationFinished clears the stage and
 * continues the chain. StopScene cuts all this short. State is reset before any callback runs,
 * because a callback may request the next scene.
 */
#include "presentation/cutscenes/CutScenesController.h"

#include "core/sound/SoundManager.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/ShowTables.h"
#include "engine/Log.h"
#include "engine/animation/Director.h"
#include "engine/app/Application.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/ball/Stumps.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/cutscenes/CutSceneCatalogue.h"
#include "presentation/cutscenes/TimeLineManager.h"
#include "presentation/cutscenes/TimelineObjects.h"
#include "presentation/screens/UIPauseInterruptPopup.h"
#include "presentation/stadium/Stadium.h"
#include "presentation/stadium/StadiumModes.h"
#include "presentation/transitions/TransitionController.h"
#include "user/manager/GameManager.h"

REFLECT(CutScenesController)
{
    HookOrder(-2);  // before the match's own step, so that no frame is drawn between a scene and the next part
    FIELD(mTimeLineManager);
    FIELD(m_SkipButton);
    METHOD(Skip);
}

namespace
{
constexpr double SkipButtonAfterSeconds = 0.1, LongestHighlightSeconds = 5;

// For these cues Begin reduces the scene to a single shot, and the limit for highlights doesn't
// apply. A cue that isn't listed plays its scene in full.
bool GetIsInPassing(SceneCue cue)
{
    using enum SceneCue;
    return cue == MissedStumps || cue == Wicket || cue == TakingGuard || cue == BoundariesInARow || cue == FieldChange ||
           cue == FillUp || cue == BatsmanWalkIn || cue == BowlingChange;
}

// The cases overlap on purpose of the conditions: a wicket celebration gets both the effect and
// the crowd.
void PlayOpeningSounds(CutSceneID id)
{
    SoundManager& sounds = SoundManager::Instance();
    if (GetIsWicketCelebration(id))
        sounds.PlayGameSFX(SoundEventID::SFX_SIX);
    if (GetIsWicketCelebration(id) || GetIsBatsmanMilestone(id) || GetIsPartnership(id))
        sounds.PlaySpecialCrowdEffect();
    if (id == CutSceneID::KFielderClapping)
        sounds.PlayGameSFX(SoundEventID::SFX_Fielders_Clapping);
}

void ResetStumps()
{
    if (const GamePlayController* play = GamePlayController::Instance())
        for (Stumps* stumps : { play->GetStumpAtBatsman(), play->GetStumpAtBowler() })
            if (stumps)
                stumps->Reset();
}

// Looked up again at the start and at the end of the show, so no pointer is kept in between. Null
// without a stadium.
GameObject* FindFireworks()
{
    const Stadium* stadium = GameObject::FindFirst<Stadium>();
    return stadium ? stadium->Rocket_FireWorks() : nullptr;
}

TransitionId GetLeadingTransition(SceneCue cue)
{
    switch (cue)
    {
    case SceneCue::Drinks: return TransitionId::DrinksBreak;
    case SceneCue::Presentation: return TransitionId::PostMatchPresentation;
    default: return TransitionId::None;
    }
}
}

// These listeners are active even if OnStart finds no TimeLineManager. The first two don't use it,
// and OnFocusChanged returns before it would, as no scene can have begun.
void CutScenesController::OnCreate()
{
    s_Instance = this;
    MatchEvents::Get().onBallScored.Add(this, &CutScenesController::OnBallScored);
    MatchEvents::Get().onBookChanged.Add(this, &CutScenesController::OnBookChanged);
    Application::Get().onFocusChanged.Add(this, &CutScenesController::OnFocusChanged);
}

void CutScenesController::OnStart()
{
    GamePlayController* play = GamePlayController::Instance();
    if (!play || !mTimeLineManager)
        return Log::Error("The match is played without cut scenes: their controller needs a match and a TimeLineManager.");

    play->GetPresenters().scenes = this;
    Director& director           = mTimeLineManager.Get()->GetDirector();
    director.onSignal.Add(this, &CutScenesController::OnSignal);
    // Only notes the end. OnStep does the clearing, so the director doesn't lose its timeline
    // inside its own callback.
    director.onEnded.Add(*this, [this] { m_IsEndDue = true; });
    // Nobody waits for this scene, but the callback must not be empty: Show calls it unchecked,
    // and an empty std::function throws.
    MatchEvents::Get().onNewBallTaken.Add(*this, [this] { ShowCutScene(CutSceneID::KBallChange, [] {}); });
}

void CutScenesController::OnBallScored(const BallScored& ball)
{
    m_LastBall           = ball.outcome;
    // Moves the answer given in ResumeReview to the ball now scored and clears it, so that it
    // doesn't count for the next ball, too.
    m_IsLastBallReviewed = std::exchange(m_IsReviewTaken, false);
    m_LastStrikerId      = ball.strikerId;
    m_DismissedId        = ball.dismissedId;
}

// Remembers who is in a spell until the next bowler is chosen, because from then on his figures name the new over.
void CutScenesController::OnBookChanged(const MatchInfo& match)
{
    if (match.isBowlerSelected)
        return;
    const std::vector<BowlerStats>& bowlers        = match.GetBowlers(match.currentInningsIndex);
    // After 18 balls, with six to an over, this is 18 / 6 - 1 = 2, the second of three overs.
    // After the first over it is 0, which the test below rejects: nobody can be in a spell yet.
    const int                       overBeforeLast = match.GetInnings().TeamBallsFaced / BallsPerOver - 1;
    const auto                      found          = std::ranges::find(bowlers, overBeforeLast, &BowlerStats::lastOverBowled);
    m_BowlerInSpell                                = overBeforeLast > 0 && found != bowlers.end() ? found->ID : -1;
}

// The scene is chosen before the transition, so that a break or presentation without a scene gets
// no lead-in. Show is called even for kNone, because that is how `done` gets called.
void CutScenesController::PlayScene(SceneCue cue, Resume done)
{
    const CutSceneID   id   = m_Choice.GetFirstScene(cue, GetFacts());
    const TransitionId lead = id == CutSceneID::kNone ? TransitionId::None : GetLeadingTransition(cue);
    TransitionController::showTransition(lead, [this, cue, id, done] { Show(id, done, GetIsInPassing(cue)); });
}

void CutScenesController::PlayTransition(TransitionCue cue, Resume done)
{
    TransitionController::showTransition(cue == TransitionCue::FreeHit ? TransitionId::FreeHit : TransitionId::QzLogo, done);
}

void CutScenesController::ShowCutScene(CutSceneID id, std::function<void()> done)
{
    // StopScene clears the running scene and calls its `done`. Otherwise Show would turn the toss
    // away as it does any other request.
    if (id == CutSceneID::kToss)
        StopScene();
    Show(id, std::move(done), false);
}

void CutScenesController::Show(CutSceneID id, std::function<void()> done, bool isInPassing)
{
    // An awaited scene has no current id yet, so both tests are needed. Without the second, a new
    // request would overwrite the m_Done of the one that waits.
    if (m_CurrentCutSceneID != CutSceneID::kNone || GetIsAwaited())
        return done();
    m_Done         = std::move(done);
    m_IsInPassing  = isInPassing;
    m_AwaitedScene = id;
    BeginAwaited();
}

// Called by Show and then in each frame while the scene waits. For kNone mayBegin isn't asked, so
// `done` follows at once. The awaited id is cleared before the chain starts, or a request made by
// `done` would be turned away.
void CutScenesController::BeginAwaited()
{
    if (!mayBegin || !GetIsAwaited() || mayBegin(m_AwaitedScene))
        PlayChain(std::exchange(m_AwaitedScene, CutSceneID::kNone));
}

// Plays this scene or, if it has nothing to show, the first of its follow-ups that has.
void CutScenesController::PlayChain(CutSceneID id)
{
    // One snapshot serves the whole chain, even if Begin raises a milestone counter on the way.
    const CutSceneFacts facts = GetFacts();
    // Where the winner has no ceremony, the fireworks take its place. If they can't be shown
    // either, the follow-up gets its turn.
    for (; id != CutSceneID::kNone; id = m_Choice.GetFollowUp(id, facts))
        if (Begin(id, facts) || (id == CutSceneID::KTournamentWinner && BeginFireworks(false)))
            return;
    // Emptied before the call: `done` may show another scene, whose own callback is then stored in
    // m_Done and must not be erased.
    if (const std::function<void()> done = std::exchange(m_Done, nullptr))
        done();
}

// Returns false if there is nothing to play, and PlayChain goes on to the follow-up. The current
// id is set only after the timeline has started, so a failure leaves the controller free.
bool CutScenesController::Begin(CutSceneID id, const CutSceneFacts& facts)
{
    const CutSceneEntry* scene   = FindCutScene(id);
    TimeLineManager*     manager = mTimeLineManager.Get();
    const std::string    name    = scene ? TakeTimelineName(*scene) : "";
    if (name.empty() || !manager)
        return false;

    // Counted before the timeline is loaded; `facts` still holds the value from before.
    CountMilestone(id);
    const bool     isWicket  = GetIsWicketCelebration(id);
    // For a run-out the fielder who did it comes before any catcher; 0 means that there was no
    // run-out. Scenes other than wicket celebrations get -1.
    const int      fielderId = m_LastBall.runOutBy != 0 ? m_LastBall.runOutBy : m_LastBall.caughtBy;
    const CastCall call{ .subjectId  = GetSubjectId(*scene, facts),
                         .fielderId  = isWicket ? fielderId : -1,
                         .winnerTeam = m_TrophyWinner,
                         .hidden     = scene->family.hidden };
    if (!manager->PlayTimeLineAnimation(name, GetIsMirrored(*scene, facts), call))
        return false;
    // The batsman who is out walks off in all shots: his duck and his figures need the time.
    m_IsInPassing = m_IsInPassing && scene->family.panel != CutScenePanel::DismissedBatsman;
    // Must follow PlayTimeLineAnimation, because the shots are taken from the timeline that it has
    // just set.
    if (m_IsInPassing)
        manager->ShowOneShot();

    // After a wicket or a win of the fielding side, the stumps stay as the last ball left them.
    if (!isWicket && id != CutSceneID::KFieldingTeamWin)
        ResetStumps();
    m_CurrentCutSceneID = id;
    // ClearAway leaves m_IsEndDue set. Without this reset the next OnStep would end the new scene
    // immediately.
    m_IsEndDue = m_IsReviewTaken = false;
    PlayOpeningSounds(id);
    const CutScenePanel panel    = scene->family.panel;
    const int           champion = panel == CutScenePanel::TournamentWinner ? m_TrophyWinner : -1;
    const bool          isKnown  = panel == CutScenePanel::Commentators && !facts.isFirstHello;
    // Comes last, so that listeners who ask for the current scene already get this one. The
    // champion is -1 unless the panel shows the tournament's winner.
    CutSceneEvents::Get().onBegan.Call({ id, isKnown ? CutScenePanel::None : panel, call.subjectId, champion });
    return true;
}

// Shown either in place of the winner's ceremony or after it. Both use the id KTournamentWinner;
// m_IsShowingFireworks tells them apart.
bool CutScenesController::BeginFireworks(bool isAfterCeremony)
{
    const StadiumModes* modes     = GameObject::FindFirst<StadiumModes>();
    GameObject*         fireworks = FindFireworks();
    // Starting the timeline is the last condition because it clears the stage: it must not happen
    // by day or without fireworks.
    if (!modes || modes->GetMode() != StadiumMode::Night || !fireworks || !mTimeLineManager ||
        !mTimeLineManager.Get()->PlayTimeLineAnimation("Fireworks", false, { .hidden = Sight::Characters }))
        return false;

    fireworks->SetActive(true);
    m_CurrentCutSceneID  = CutSceneID::KTournamentWinner;
    m_IsInPassing        = false;
    m_IsShowingFireworks = true;
    m_IsEndDue           = false;
    CutSceneEvents::Get().onBegan.Call(
        { m_CurrentCutSceneID, CutScenePanel::TournamentWinner, -1, m_TrophyWinner, isAfterCeremony });
    return true;
}

void CutScenesController::OnStep()
{
    if (m_CurrentCutSceneID == CutSceneID::kNone)
        return;
    // The manager isn't checked, because an id is set only after the manager has started a
    // timeline.
    if (m_IsEndDue || mTimeLineManager.Get()->GetDirector().GetSeconds() >= GetLongestSeconds())
        OnAnimationFinished();
}

// Without a limit this is the largest double, which the director's time never reaches. Scenes in
// passing are left out, as they are already cut to one shot.
double CutScenesController::GetLongestSeconds() const
{
    const GameManager* game = GameManager::Instance();
    return game && game->GetMatchTerms().isHighlightMatch && !m_IsInPassing ? LongestHighlightSeconds
                                                                            : std::numeric_limits<double>::max();
}

void CutScenesController::OnAnimationFinished()
{
    // Both values are saved first, because ClearAway resets them.
    const CutSceneID ended        = m_CurrentCutSceneID;
    const bool       wasFireworks = m_IsShowingFireworks;
    ClearAway();
    // With kNone the chain is empty, so the remaining follow-ups are dropped and `done` is called.
    if (const GamePlayController* play = GamePlayController::Instance(); play && play->GetFlow().GetIsShowSkipped())
        return PlayChain(CutSceneID::kNone);
    // After the ceremony the fireworks begin under the same id. When they end, wasFireworks is
    // true, so they don't start again and the follow-up is next.
    if (ended != CutSceneID::KTournamentWinner || wasFireworks || !BeginFireworks(true))
        PlayChain(m_Choice.GetFollowUp(ended, GetFacts()));
}

// Removes what the scene has put up but leaves m_Done alone; the caller decides whether to
// continue the chain or to call it.
void CutScenesController::ClearAway()
{
    mTimeLineManager.Get()->ForceSkipAnimation();
    if (GameObject* fireworks = std::exchange(m_IsShowingFireworks, false) ? FindFireworks() : nullptr)
        fireworks->SetActive(false);
    if (GameObject* button = m_SkipButton.Get())
        button->SetActive(false);
    // A scene can end while it is interrupted, and the sound would then stay paused.
    SetIsInterrupted(false);
    // The id is already kNone when the listeners are called.
    CutSceneEvents::Get().onEnded.Call(std::exchange(m_CurrentCutSceneID, CutSceneID::kNone));
}

// Calls `done` without trying follow-ups. A scene that is still awaited has put up nothing, so it
// is only forgotten.
void CutScenesController::StopScene()
{
    const bool wasAwaited = std::exchange(m_AwaitedScene, CutSceneID::kNone) != CutSceneID::kNone;
    if (m_CurrentCutSceneID == CutSceneID::kNone && !wasAwaited)
        return;
    if (!wasAwaited)
        ClearAway();
    if (const std::function<void()> done = std::exchange(m_Done, nullptr))
        done();
}

void CutScenesController::Skip()
{
    if (m_CurrentCutSceneID == CutSceneID::kNone)
        return;
    m_IsEndDue = true;
    SoundManager::Instance().PlayOneShotEventSound(SoundEventID::SFX_ButtonClick);  // also for a key, or online another player
    // If the flow then reports the show as skipped, OnAnimationFinished leaves out the follow-ups.
    if (GamePlayController* play = GamePlayController::Instance())
        play->GetFlow().SkipShow();
    CutSceneEvents::Get().onSkipped.Call(m_CurrentCutSceneID);
}

bool CutScenesController::GetCanSkip() const
{
    using enum CutSceneID;
    const CutSceneID id = m_CurrentCutSceneID;
    if (id == kNone || id == kToss || id == KBattingDrs || id == KBowlingDrs)  // the screens of these scenes end them
        return false;
    if (mTimeLineManager.Get()->GetDirector().GetSeconds() < SkipButtonAfterSeconds)
        return false;
    // If maySkip is set, it alone decides and gets 0 for a scene without a row. Otherwise a scene
    // can be skipped unless its row says -1.
    const CutSceneData* row = GameDataReader::Instance().getNewCusceneDataOf(static_cast<int>(id));
    if (maySkip)
        return maySkip(id, row ? row->canSkipBy : 0);
    return !row || row->canSkipBy != -1;
}

void CutScenesController::OnFrame()
{
    // Comes before the test for skipping, so that the button fits a scene that begins in this
    // frame.
    if (GetIsAwaited())
        BeginAwaited();
    const bool canSkip = GetCanSkip();
    if (GameObject* button = m_SkipButton.Get())
        button->SetActive(canSkip);

    // The key obeys the same rule as the button. While the popup is open, the confirmation is
    // meant for the popup.
    if (canSkip && Input::Get().GetConfirmWentDown() && !UIPauseInterruptPopup::GetIsOpen())
        Skip();
}

void CutScenesController::pauseCutScene()
{
    if (TimeLineManager* manager = mTimeLineManager.Get())
        manager->GetDirector().Pause();
}

void CutScenesController::resumeCutScene(bool endsNow, int tossIndex)
{
    if (m_CurrentCutSceneID == CutSceneID::kNone)
        return;
    Director& director = mTimeLineManager.Get()->GetDirector();
    // The coin must show its side before the picture moves again. The default of -1 leaves it as
    // it is.
    if (tossIndex >= 0)
        ShowCoinFace(director, tossIndex);
    director.Resume();
    // Or-ed, so that passing false doesn't cancel an end that is already due, such as after Skip.
    m_IsEndDue |= endsNow;
}

// The answer is kept even if the director can't jump to its part; the scene resumes only after a
// jump.
void CutScenesController::ResumeReview(bool isTaken)
{
    m_IsReviewTaken = isTaken;
    if (TimeLineManager* manager = mTimeLineManager.Get();
        manager && manager->GetDirector().JumpTo(isTaken ? "Taken" : "Declined"))
        resumeCutScene(false);
}

void CutScenesController::OnSignal(const TimelineSignal& signal)
{
    if (m_CurrentCutSceneID == CutSceneID::kNone)
        return;
    const Director& director = mTimeLineManager.Get()->GetDirector();
    // Listeners come first, because a screen may pause the scene or answer the review here. The
    // test below then sees whether the director still plays at the very time of the signal; if so,
    // nobody has reacted.
    CutSceneEvents::Get().onSignal.Call(m_CurrentCutSceneID, signal.method);

    const bool isUnanswered = director.GetIsPlaying() && director.GetSeconds() == signal.at;
    if (signal.method == "PauseDRS" && isUnanswered)
        ResumeReview(false);
    else if (signal.method == "DestroyTimeline")
    {
        // Holds the picture until OnStep clears the scene.
        pauseCutScene();
        m_IsEndDue = true;
    }
}

// Online the match goes on without this device, so the scene does, too.
void CutScenesController::OnFocusChanged(bool hasFocus)
{
    const GameManager* game = GameManager::Instance();
    if (m_CurrentCutSceneID == CutSceneID::kNone || !game || !game->IsSinglePlayer())
        return;
    // A scene that waits for a screen must not continue when the window gets the focus again.
    Director& director = mTimeLineManager.Get()->GetDirector();
    if (!hasFocus && director.GetIsPlaying())
    {
        SetIsInterrupted(true);
        director.Pause();
    }
    else if (hasFocus && m_IsInterrupted)
    {
        SetIsInterrupted(false);
        director.Resume();
    }
}

// The sound waits with the picture, or the commentator would be through before it goes on.
void CutScenesController::SetIsInterrupted(bool isInterrupted)
{
    // Repeated calls with the same value do nothing, so each pause of the sound is matched by one
    // resume. ClearAway relies on this when it passes false for every scene.
    if (std::exchange(m_IsInterrupted, isInterrupted) == isInterrupted)
        return;
    if (isInterrupted)
        SoundManager::Instance().PauseGameSound(*this);
    else
        SoundManager::Instance().ResumeGameSound(*this);
}
