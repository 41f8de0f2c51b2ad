#pragma once

#include "engine/time/Routine.h"
#include "match/gameplay/Interludes.h"
#include "match/gameplay/Presenters.h"
#include "match/gameplay/ReplayData.h"
#include "match/gameplay/Settlement.h"
#include "match/gameplay/Stretch.h"

#include <optional>

class GamePlayController;
enum class Stoppage;
enum class UmpireSignal;
struct BallScored;
struct DeclareCommand;
struct FollowOnCommand;
struct ModeFeatures;
struct SelectBatsmanCommand;
struct SelectBowlerCommand;

// Everything between two balls, and from the opening to the result: MatchFlow.cpp is written in that order. It is one routine
// at a time, which waits for stages and presenters. GamePlayController advances it in each step.
class MatchFlow
{
public:
    explicit MatchFlow(GamePlayController& play)
        : m_Play(play)
    {}

    // For steps and presenters

    const ReplayData& GetLastBall() const { return m_LastBall; }  // the last one that was played and scored
    ScoreCardEvent    GetScoreCardEvent() const { return m_ScoreCardEvent; }
    Stoppage          GetStoppage() const;  // from MatchInfo, unless the mode has ended the match
    const Settlement* GetSettlement() const { return m_Settlement ? &*m_Settlement : nullptr; }  // null before the end
    bool              GetIsReviveOpen() const { return m_IsReviveOpen && !m_IsBallCancelled; }
    bool              GetIsInPlay() const { return !m_IsOpening && !m_Settlement; }  // from the toss to the last ball
    bool              GetIsShowSkipped() const { return m_IsShowSkipped; }

    // For steps and presenters that change the course

    void SetIsReplayDue(bool isDue) { m_IsReplayDue = isDue; }  // in Stage::Decision, after a review
    void CancelBall();                                          // only before Stage::Score, for a revive
    void DeclareDeadBall();                                     // possible at any time: the ball in play is bowled again
    void SkipShow();  // between two balls: skips to the next one, or to the player's next choice
    void EndSkip();   // the player has made that choice, or has watched the third umpire's decision

    void Simulate(SimulationType type, ForcedResult forced = ForcedResult::None);  // auto-play
    void LeaveMatch();  // goes to the scene that the mode chooses; an unfinished match stays saved

    // For GamePlayController

    void TakeCommands();
    void Open(bool isResumed);
    void EndBall(float delay, bool isBowlerFielding);
    void SkipToNextBall(bool isScored, bool showsTransition);
    void Advance();
    void ForgetMatch();
    bool GetIsSaved() const;
    void Save() const;

    // Saves the ball too, which has ended but isn't scored. A match that is closed now goes on with its review, its revive or
    // its score, so nobody gets a wicket back by closing the game. Any later Save leaves the ball out.
    void SaveWithBall() const;

private:
    // New players since the last ball.
    struct Arrivals
    {
        bool isInningsStart = false;
        bool hasBatsman     = false;
        bool hasBowler      = false;
    };

    Routine RunOpening(bool isResumed);
    Routine RunDeadBall(float delay, bool isBowlerFielding);
    Routine RunSignals(float delay, bool isBowlerFielding);
    Routine RunDecidedBall();
    Routine RunUnscoredBall();
    Routine RunDeclaredDeadBall();
    Routine RunShow();
    Routine RunNextBall();
    Routine RunStoppage(Stoppage stoppage);
    Routine RunRain();
    Routine RunBreak(Stoppage stoppage);
    Routine RunSelection();
    Routine RunInningsEnd();
    Routine RunMatchEnd();
    Routine RunInterludes();

    void    Start(Routine routine);
    Routine Run(Stage stage);
    Routine RunAside(Routine routine);
    Routine ShowSignal(UmpireSignal signal);
    Routine ShowScene(SceneCue cue);
    Routine ShowTransition(TransitionCue cue);
    Routine ShowReplay();
    Routine ShowScoreCard(ScoreCardEvent event);
    Routine ShowScreen(void (ScreenPresenter::*show)(Resume));
    void    ShowPlay() const;

    void Score();
    void Announce(const BallScored& ball);
    void SaveOrSettle();
    void ChangeInnings();
    bool OnSelectBatsman(const SelectBatsmanCommand& command);
    bool OnSelectBowler(const SelectBowlerCommand& command);
    bool OnDeclare(const DeclareCommand& command);
    bool OnFollowOn(const FollowOnCommand& command);

    MatchInfo&   GetMatch() const;
    ModeFeatures GetFeatures() const;
    bool         GetIsWearyOfExtras(int extrasInARow) const;

    GamePlayController&       m_Play;
    std::optional<Routine>    m_Routine;
    std::optional<Routine>    m_NextRoutine;  // replaces the running one when that waits next
    bool                      m_IsAdvancing = false;
    ReplayData                m_LastBall;
    std::optional<Settlement> m_Settlement;
    Arrivals                  m_Arrivals;
    InterludeState            m_Interludes;
    ScoreCardEvent            m_ScoreCardEvent  = ScoreCardEvent::kNone;  // the last one since the last ball
    bool                      m_IsReplayDue     = false;
    bool                      m_IsShowSkipped   = false;  // scenes, replays and score cards are skipped
    bool                      m_IsEnding        = false;  // the match is ending, and no ball follows
    bool                      m_ShowsTransition = false;
    bool                      m_IsBallCancelled = false;
    bool                      m_IsBallScored    = false;
    bool                      m_IsScoreDue      = false;  // the ball has ended, and isn't scored yet
    bool                      m_IsOpening       = false;
    bool                      m_IsReviveOpen    = false;
    bool                      m_IsFollowOn      = false;
};
