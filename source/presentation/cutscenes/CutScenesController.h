#pragma once

#include "engine/scenes/Component.h"
#include "match/gameplay/Presenters.h"
#include "presentation/cutscenes/CutSceneChoice.h"

#include <array>
#include <functional>

class TimeLineManager;
struct BallScored;
struct CutSceneEntry;
struct TimelineSignal;

// Shows the cut scenes of a match: those that its flow cues, and those that screens ask for by id. A scene that ends or is
// skipped leads to its follow-up scene, and the last one of the chain to `done`, exactly once.
class CutScenesController : public Component, public ScenePresenter
{
    REFLECTED(CutScenesController);

public:
    // None outside a match that has cut scenes.
    static CutScenesController* Instance() { return s_Instance.Get(); }

    // `done` is called from in here if there is nothing to show, or if another scene is showing. Only the toss replaces one.
    void ShowCutScene(CutSceneID id, std::function<void()> done);

    void PlayScene(SceneCue cue, Resume done) override;
    void PlayTransition(TransitionCue cue, Resume done) override;
    void StopScene() override;

    CutSceneID CurrentCutSceneID() const { return m_CurrentCutSceneID; }  // kNone between scenes
    bool       GetIsAwaited() const { return m_AwaitedScene != CutSceneID::kNone; }
    void       Skip();

    // Online only one player may: asked with the scene's `canSkipBy`.
    std::function<bool(CutSceneID, int)> maySkip;
    // Online all players see it together: asked in every frame until it may begin.
    std::function<bool(CutSceneID)>      mayBegin;

    // For screens that play along with a scene. `tossIndex` is the face that the coin lands on: 0 heads, 1 tails.
    void pauseCutScene();
    void resumeCutScene(bool endsNow, int tossIndex = -1);
    void ResumeReview(bool isTaken);  // a review that nobody pauses at its signal "PauseDRS" is declined
    bool GetIsReviewTaken() const { return m_IsReviewTaken; }

    // A tournament says so before the presentation: the match decides its trophy, and this team has won it.
    void SetTrophyWinner(int team) { m_TrophyWinner = team; }

    // Before its first ceremony: whether the trophy stands there.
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
    bool   BeginFireworks();
    void   OnAnimationFinished();
    void   ClearAway();
    void   OnSignal(const TimelineSignal& signal);
    void   OnFocusChanged(bool hasFocus);
    void   OnBallScored(const BallScored& ball);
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
    CutSceneID            m_AwaitedScene      = CutSceneID::kNone;  // begins as soon as it may
    std::function<void()> m_Done;
    bool                  m_IsEndDue           = false;  // in the next step, in which the match then goes on
    bool                  m_IsInPassing        = false;  // between two balls: play waits, so only its first shots are seen
    bool                  m_IsReviewTaken      = false;
    bool                  m_IsInterrupted      = false;  // by the loss of focus
    bool                  m_IsShowingFireworks = false;
    int                   m_FillUpCamera       = 0;  // the last one, from 1
    int                   m_TrophyWinner       = -1;
    bool                  m_IsTrophyOnShow     = true;

    BallOutcome m_LastBall;
    bool        m_IsLastBallReviewed = false;
    int         m_LastStrikerId      = -1;
    int         m_DismissedId        = -1;

    std::array<int, 3> m_OverBowlers{ -1, -1, -1 };  // ids, of the last overs, each at its number modulo three
};
