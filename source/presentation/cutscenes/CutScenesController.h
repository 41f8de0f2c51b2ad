#pragma once

#include "engine/scenes/Component.h"
#include "match/gameplay/Presenters.h"
#include "presentation/cutscenes/CutSceneChoice.h"

#include <functional>

class MatchInfo;
class TimeLineManager;
struct BallScored;
struct CutSceneEntry;
struct TimelineSignal;

// Shows the cut scenes of a match: those that MatchFlow requests, and those that screens request by id. When a scene ends or is
// skipped, its follow-up begins; after the last one `done` is called, exactly once.
class CutScenesController : public Component, public ScenePresenter
{
    REFLECTED(CutScenesController);

public:
    // Null outside a match, and in matches without cut scenes.
    static CutScenesController* Instance() { return s_Instance.Get(); }

    // `done` is called immediately if there is nothing to show, or if another scene is running. Only the toss replaces a
    // running scene.
    void ShowCutScene(CutSceneID id, std::function<void()> done);

    void PlayScene(SceneCue cue, Resume done) override;
    void PlayTransition(TransitionCue cue, Resume done) override;
    void StopScene() override;

    CutSceneID CurrentCutSceneID() const { return m_CurrentCutSceneID; }  // kNone between scenes
    bool       GetIsAwaited() const { return m_AwaitedScene != CutSceneID::kNone; }
    void       Skip();
    bool       GetIsInterrupted() const { return m_IsInterrupted; }  // it goes on when the window gets the focus again

    // Online only one player may skip a scene: called with the scene's `canSkipBy`.
    std::function<bool(CutSceneID, int)> maySkip;
    // Online all players see a scene together: called in every frame until it returns true.
    std::function<bool(CutSceneID)>      mayBegin;

    // For screens that belong to a scene. `tossIndex` is the side of the coin that will be on top: 0 heads, 1 tails.
    void pauseCutScene();
    void resumeCutScene(bool endsNow, int tossIndex = -1);
    void ResumeReview(bool isTaken);  // if nobody pauses the scene at its signal "PauseDRS", the review is declined
    bool GetIsReviewTaken() const { return m_IsReviewTaken; }

    // Called by a tournament before the presentation, if this match has decided its trophy.
    void SetTrophyWinner(int team) { m_TrophyWinner = team; }

    // Whether the first ceremony shows the trophy. Call it before that.
    void SetIsTrophyOnShow(bool isOnShow) { m_IsTrophyOnShow = isOnShow; }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnStep() override;
    void OnFrame() override;

private:
    void   Show(CutSceneID id, std::function<void()> done, bool isInPassing);
    void   BeginAwaited();
    double GetLongestSeconds() const;
    void   PlayChain(CutSceneID id);
    bool   Begin(CutSceneID id, const CutSceneFacts& facts);
    bool   BeginFireworks(bool isAfterCeremony);
    void   OnAnimationFinished();
    void   ClearAway();
    void   OnSignal(const TimelineSignal& signal);
    void   OnFocusChanged(bool hasFocus);
    void   SetIsInterrupted(bool isInterrupted);
    void   OnBallScored(const BallScored& ball);
    void   OnBookChanged(const MatchInfo& match);
    bool   GetCanSkip() const;

    // CutScenesController.Facts.cpp
    CutSceneFacts GetFacts() const;
    int           GetSubjectId(const CutSceneEntry& scene, const CutSceneFacts& facts) const;
    bool          GetIsMirrored(const CutSceneEntry& scene, const CutSceneFacts& facts) const;
    std::string   TakeTimelineName(const CutSceneEntry& scene);
    void          CountMilestone(CutSceneID id) const;

    static inline Handle<CutScenesController> s_Instance;

    Handle<TimeLineManager> mTimeLineManager;
    Handle<GameObject>      m_SkipButton;

    CutSceneChoice        m_Choice;
    CutSceneID            m_CurrentCutSceneID = CutSceneID::kNone;
    CutSceneID            m_AwaitedScene      = CutSceneID::kNone;  // waits until it may begin
    std::function<void()> m_Done;
    bool                  m_IsEndDue           = false;  // in the next step, which also continues the match
    bool                  m_IsInPassing        = false;  // play waits for this scene, so it only shows its first shots
    bool                  m_IsReviewTaken      = false;
    bool                  m_IsInterrupted      = false;
    bool                  m_IsShowingFireworks = false;
    int                   m_FillUpCamera       = 0;  // the number of the last one, from 1
    int                   m_TrophyWinner       = -1;
    bool                  m_IsTrophyOnShow     = true;

    BallOutcome m_LastBall;
    bool        m_IsLastBallReviewed = false;
    int         m_LastStrikerId      = -1;
    int         m_DismissedId        = -1;
    int         m_BowlerInSpell      = -1;  // bowled the over before the last one
};
