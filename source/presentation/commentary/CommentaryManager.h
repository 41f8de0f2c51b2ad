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

// A ball that will reach the boundary.
struct BoundaryHit
{
    bool  isSix               = false;
    float distanceFirstBounce = 0;  // from the middle of the ground
    float pitchedAtX          = 0;  // where the delivery bounced
    float degrees             = 0;  // of the shot: 0 past the keeper, 180 past the bowler
    bool  isRightHanded       = true;
};

// The runs off a ball, once it is scored.
struct RunsMade
{
    int  offered      = 0;  // how many runs the shot allowed
    int  taken        = 0;
    bool isExtra      = false;  // a wide or a no-ball
    bool isByes       = false;
    bool isWinningRun = false;
};

// Plays the commentary of the whole game. Only one line is spoken at a time: a new one starts in the frame in which it is
// requested, or is refused while another one plays. MatchCommentary and SceneCommentary tell this class what happens in a
// match.
class CommentaryManager : public Manager<CommentaryManager>
{
    REFLECTED(CommentaryManager);

public:
    CommentarySituation now;  // the match before the current ball
    CommentaryMemory    memory;
    ClipSequences       clips{ Random::Other() };
    StudioTalk          studio;

    bool isReplay                       = false;
    bool isMuted                        = false;  // in the nets and in highlights
    bool stopCommentaryAfterMatchFinish = false;

    Listeners<const std::string&> onLineStarted;  // with the clip's path

    // Playing clips (CommentaryManager.cpp)

    bool IsHindiCommentaryPlay() const;
    bool IsCommentaryIsPlaying() const;  // true if a new line would be refused, for whatever reason
    bool GetIsSpeaking() const;

    // Plays a clip in the player's language. False if it was refused, or if there is no such clip.
    bool PlayCommentaryWithFIleName(std::string_view name);
    bool PlayCommentaryWithCommonFolder(std::string_view name);  // a clip that both languages use
    void Say(CommentaryLine line);
    void SayNext(std::string_view name);  // is never refused: it waits for the end of a line that has begun
    void StartCorutine(float realSeconds, CommentaryLine line);  // says the line later, unless the ball was called dead
    void CancelDelayedLines();

    void PlayCommentarySequence(std::string_view first, std::string_view second);
    // For the auctioneer: plays clips of the common folder one after another. They interrupt other lines, and play even if
    // commentary is switched off.
    void playAudiosInSequence(const std::vector<std::string>& names);

    void StopSound();
    void StopAfterLine();  // lets a line that has begun come to its end
    void PauseCommentarySound();
    void ResumeCommentarySound();

    // Lines of the table (CommentaryManager.Events.cpp)

    void PlayCommentary(std::string_view event);

    // During a ball (CommentaryManager.Ball.cpp)

    void ResetData();                   // at the start of a match
    void ResetCommentaryAfterInning();  // at the start of an innings
    void EveryBallCycle(const CommentarySituation& situation);

    void PlayCommentaryBasedOnDistance(const BoundaryHit& hit);
    void PlayCommentaryBasedOnRuns(int iRuns, bool isAI);  // when the batsmen start to run
    void PlayComentaryInSequence();                        // for a ball straight to a fielder
    void PlayComentaryInDefence();
    void PlayCommentaryInSection1BasedOnRunning(const RunsMade& runs);
    void CommentaryOnCaught();
    void CommentaryOnBowled();
    void CommentaryOnMiss();
    void CommentaryOnLeave(bool hasDucked, bool isDownLegSide);
    void TakenNewBallCutScene();

    // Reviews: the third umpire's words, played as sound events.
    void PlaySnickoFile(bool bEdge);
    void PlayHotspotFile(bool bEdge);
    // Spoken one after another: "HITTING", "NOT HITTING", the call on the field ("OUT" or "Not OUT"), and "Change" or "Same"
    void PlayCommentaryDRS(std::initializer_list<std::string_view> verdicts);

    // Between the balls (CommentaryManager.Occasions.cpp)

    void PlayTossCommentry();
    void PlayTossResult(bool isHeadsCalled, bool isHeads, bool isWon);  // online, the opponent may have called
    void PlayFielderEntryCommentry();
    void StartSessionInCutScene();
    void SelectedBowlerIntoTheAttack();
    void CaptanTalkToBowler();
    void PlayCommentaryBasedOnCentury(int iRuns, bool isLegend);
    void PlayBackToPavilion(int runs);
    void PlayLunchLine();
    void PlayStudioScript();                           // between the innings
    void PlayWinnersWords(Defines::Nationality home);  // after the presentation of the award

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
    std::map<std::string, int> m_Wordings;   // the version of each line that was spoken last, from 1
    std::deque<std::string>    m_Queue;      // clips of one line or chain that aren't loaded yet
    bool                       m_IsPaused = false;
    std::vector<RoutineId>     m_DelayedLines;
    RoutineId                  m_StudioRoutine      = RoutineId::None;
    Defines::BowlerType        m_PreviousBowlerType = Defines::BowlerType::kNone;

    // The clips last taken from the table, by event and isReplay
    std::map<std::pair<std::string, bool>, std::string> m_LastRows;
};
