#pragma once

#include "engine/scenes/Component.h"
#include "match/ball/BallTypes.h"

class CommentaryManager;
enum class UmpireSignal;
struct BallContact;
struct BallFielded;
struct BallOutcome;
struct BallPassed;
struct BallScored;
struct ChasePlanned;
struct RunCall;
struct ShotChosen;

// The commentator, who is told whether this is a replay. With `isRefreshed` he also gets the present state of the match.
CommentaryManager& GetCommentator(bool isRefreshed = false);

// Tells the commentator what happens on each ball of the scene's match.
class MatchCommentary : public Component
{
    REFLECTED(MatchCommentary);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void OnBallArmed();
    void OnBallReleased();
    void OnShotChosen(const ShotChosen& shot);
    void OnBallPassed(const BallPassed& passed);
    void OnBallContact(const BallContact& contact);
    void OnChasePlanned(const ChasePlanned& chase);
    void OnRunCall(const RunCall& call);
    void OnBallTaken(const BallFielded& taken);
    void OnBallDead(const BallOutcome& outcome);
    void OnSignal(UmpireSignal signal);
    void OnBallScored(const BallScored& ball);

    void TellBoundary();
    void TellReplayAtStumps();
    void TellRunOut(const BallOutcome& outcome);
    void TellStumping(const BallOutcome& outcome);

    // About the ball in play
    struct Seen
    {
        bool      hasDucked        = false;
        bool      isCloseToStumps  = false;
        bool      isChased         = false;
        bool      isTaken          = false;
        bool      isCaughtOnNoBall = false;  // by a fielder; if he throws the ball in, nothing is said about the catch
        ThrowType lastThrow        = ThrowType::kNone;
    };
    Seen m_Seen;
    bool m_HasUnscoredBall = false;  // the latest live ball isn't scored yet
};
