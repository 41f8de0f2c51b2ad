#pragma once

#include "engine/Handle.h"
#include "match/gameplay/Stages.h"

struct ReplayData;

// What the match asks the presentation to show. MatchFlow.cpp decides when; components of presentation/ decide how, and call
// `done` when they have finished or have nothing to show.

// The occasion for one or more cut scenes. After a ball, MatchInfo already contains that ball.
enum class SceneCue {
    InningsStart,  // umpires, fielders and openers walk in
    BatsmanWalkIn,
    BowlingChange,
    PlayResumes,  // after rain, or in a new session

    MissedStumps,  // before the ball is scored
    Wicket,        // the celebration and the walk back
    Runs,          // after any ball with runs off the bat: milestones and cheers, if there are any

    TakingGuard,
    BoundariesInARow,
    FieldChange,
    FillUp,

    Drinks,
    Rain,
    SessionEnd,
    InningsEnd,  // also of a tied or drawn match
    BattingTeamWin,
    FieldingTeamWin,
    Presentation  // after the last score card
};

enum class TransitionCue { Logo, FreeHit };

class ScenePresenter
{
public:
    virtual ~ScenePresenter() = default;

    virtual void PlayScene(SceneCue cue, Resume done)           = 0;
    virtual void PlayTransition(TransitionCue cue, Resume done) = 0;
    virtual void StopScene()                                    = 0;  // called on a restart
};

class ReplayPresenter
{
public:
    virtual ~ReplayPresenter() = default;

    // With transitions and cameras around GamePlayController::PlayRecord.
    virtual void ShowReplay(const ReplayData& record, Resume done) = 0;
};

enum class ScoreCardEvent { kNone = -1, kInGameMenu, kWicketFallen, kOverComplete, kInningComplete, kRainInterruption };

class ScreenPresenter
{
public:
    virtual ~ScreenPresenter() = default;

    virtual void ShowScoreCard(ScoreCardEvent event, Resume done) = 0;
    virtual void ShowSummary(Resume done)                         = 0;  // of a session or an innings; asks about the follow-on
    virtual void ShowSelection(Resume done)                       = 0;  // the user's batsmen or bowler; else the computer picks
    virtual void ShowPlay()                                       = 0;
    virtual void ShowResult()                                     = 0;
};

// Each presenter registers itself here when it starts. Without one, play continues at once.
struct Presenters
{
    Handle<ScenePresenter>  scenes;
    Handle<ReplayPresenter> replays;
    Handle<ScreenPresenter> screens;
};
