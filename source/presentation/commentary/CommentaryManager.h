#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"
#include "engine/Random.h"
#include "engine/sound/AudioSource.h"
#include "presentation/commentary/ClipSequences.h"
#include "presentation/commentary/CommentaryLine.h"
#include "presentation/commentary/CommentaryMemory.h"
#include "presentation/commentary/CommentarySituation.h"
#include "presentation/commentary/StudioTalk.h"

#include <deque>
#include <set>
#include <string>

// A ball that nobody can stop.
struct BoundaryHit
{
    bool  isSix               = false;
    float distanceFirstBounce = 0;  // from the middle of the ground
    float pitchedAtX          = 0;  // where the delivery bounced
    float degrees             = 0;  // of the shot: 0 past the keeper, 180 past the bowler
    bool  isRightHanded       = true;
};

// How the running of a ball went, once it is scored.
struct RunsMade
{
    int  offered      = 0;  // by the shot
    int  taken        = 0;
    bool isExtra      = false;  // a wide or a no-ball
    bool isByes       = false;
    bool isWinningRun = false;
};

// The one voice of the game. A line starts in the frame in which it is asked for, or is refused because another one plays: none
// waits for its turn. MatchCommentary and SceneCommentary tell it what happens in a match.
class CommentaryManager : public Manager<CommentaryManager>
{
    REFLECTED(CommentaryManager);

public:
    CommentarySituation now;  // as it stood before the ball that is in play
    CommentaryMemory    memory;
    ClipSequences       clips{ Random::Other() };
    StudioTalk          studio;

    bool isReplay                       = false;
    bool isMuted                        = false;  // in the nets and in highlights
    bool stopCommentaryAfterMatchFinish = false;

    Listeners<const std::string&> onLineStarted;  // with the clip's path

    // The player (CommentaryManager.cpp)

    bool IsHindiCommentaryPlay() const;
    bool IsCommentaryIsPlaying() const;  // or can't for another reason: a new line would be refused
    bool GetIsSpeaking() const;

    // A clip in the player's language. False if it was refused, or there is no such clip.
    bool PlayCommentaryWithFIleName(std::string_view name);
    bool PlayCommentaryWithCommonFolder(std::string_view name);  // of those that serve both languages
    void Say(CommentaryLine line);
    void StartCorutine(float realSeconds, CommentaryLine line);  // says it later, unless the ball was called dead
    void CancelDelayedLines();

    void PlayCommentarySequence(std::string_view first, std::string_view second);
    // The auctioneer: clips of the common folder, one after another. He speaks over anybody, also with commentary switched off.
    void playAudiosInSequence(const std::vector<std::string>& names);

    void StopSound();
    void PauseCommentarySound();
    void ResumeCommentarySound();

    // The table (CommentaryManager.Events.cpp)

    void PlayCommentary(std::string_view event);

    // A ball (CommentaryManager.Ball.cpp)

    void ResetData();                   // a match begins
    void ResetCommentaryAfterInning();  // an innings does
    void EveryBallCycle(const CommentarySituation& situation);

    void PlayCommentaryBasedOnDistance(const BoundaryHit& hit);
    void PlayCommentaryBasedOnRuns(int iRuns, bool isAI);  // as the batsmen set off
    void PlayComentaryInSequence();                        // straight to a fielder
    void PlayComentaryInDefence();
    void PlayCommentaryInSection1BasedOnRunning(const RunsMade& runs);
    void CommentaryOnCaught();
    void CommentaryOnBowled();
    void CommentaryOnMiss();
    void CommentaryOnLeave(bool hasDucked, bool isDownLegSide);
    void TakenNewBallCutScene();

    // Reviews. These are the third umpire's words, played as sound events.
    void PlaySnickoFile(bool bEdge);
    void PlayHotspotFile(bool bEdge);
    // One after another: "HITTING", "NOT HITTING", the call on the field ("OUT" or "Not OUT"), and "Change" or "Same"
    void PlayCommentaryDRS(std::initializer_list<std::string_view> verdicts);

    // Occasions (CommentaryManager.Occasions.cpp)

    void PlayTossCommentry();
    void PlayTossResult(bool isHeadsCalled, bool isWon);
    void PlayFielderEntryCommentry();
    void StartSessionInCutScene();
    void SelectedBowlerIntoTheAttack();
    void CaptanTalkToBowler();
    void PlayCommentaryBasedOnCentury(int iRuns, bool isLegend);
    void PlayBackToPavilion(int runs);
    void PlayLunchLine();
    void PlayStudioScript();                           // between the innings
    void PlayWinnersWords(Defines::Nationality home);  // once he has his award

protected:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    enum class Folder { English, Hindi, Common };

    std::string FindClip(Folder folder, std::string_view name) const;  // its path; empty if there is none
    std::string FindLine(std::string_view name);
    bool        GetIsSilenced() const;
    bool        Play(std::string path);
    void        Later(float realSeconds, std::function<void()> call);

    void PlayTableRow(std::string_view event);
    void PlayReplayOfBoundary();
    void PlayFour(const BoundaryHit& hit);

    Routine PlayCommentatorSequence(std::string firstClip);
    void    TellWhyStudioStopped();

    Handle<AudioSource>        m_CommentarySource;
    std::set<std::string>      m_ClipPaths;  // all that exist
    std::map<std::string, int> m_Wordings;   // of each line, the latest that was spoken, from 1
    std::deque<std::string>    m_Queue;      // of one line or chain, not yet loaded
    bool                       m_IsPaused = false;
    std::vector<RoutineId>     m_DelayedLines;
    RoutineId                  m_StudioRoutine = RoutineId::None;
    std::string                m_LastRow;  // the clip last taken from the table
    Defines::BowlerType        m_PreviousBowlerType = Defines::BowlerType::kNone;
};
