#pragma once

#include "engine/Listeners.h"
#include "engine/Math.h"
#include "match/ball/BallTypes.h"
#include "match/batting/BattingStatus.h"
#include "match/fielding/FieldSetting.h"
#include "match/gameplay/BallOutcome.h"
#include "match/umpiring/UmpireSignal.h"

class MatchInfo;
struct BallContact;
struct BallPassed;
struct RunCall;
struct Settlement;

// Players are named by their ids.

struct ShotChosen
{
    int   shotIndex = -1;
    float degrees   = 0;  // 0 past the keeper, 180 past the bowler
    bool  isLofted  = false;
    bool  isLeave   = false;
};

// The ball leaves the bat, the pads or the body. The fielders already have their plan.
struct BallPlayed
{
    BatCollisionType contact   = BatCollisionType::NONE;
    ShotTiming       timing    = ShotTiming::PERFECT;
    float            degrees   = 0;
    bool             isLofted  = false;
    bool             isClean   = false;  // off the middle, perfectly timed
    bool             isOffBody = false;  // or off the pads
};

struct ChasePlanned
{
    int     fielderId = 0;  // 0: nobody can stop it
    Vector3 place     = Zero;
    bool    isCatch   = false;
    bool    isKeeper  = false;
    bool    isBowler  = false;
    bool    isCloseIn = false;  // fielded so near the bat that the computer's batsmen won't run
    float   seconds   = 0;      // until a fielder has the ball
};

struct BallFielded
{
    int     fielderId = 0;
    Vector3 place     = Zero;
    bool    isCatch   = false;  // the ball had not touched the ground
    bool    isKeeper  = false;
};

struct BallThrown
{
    int       fielderId = 0;
    Vector3   from      = Zero;
    ThrowType type      = ThrowType::kNone;
};

struct FieldChanged
{
    FieldSetting field;
    bool         isAnnounced = false;  // the computer has changed its field during the innings, and the batting player is told
};

// A ball that has been scored, whether played or simulated.
struct BallScored
{
    const MatchInfo& match;  // after this ball
    BallOutcome      outcome;
    int              strikerId         = 0;
    int              bowlerId          = 0;
    int              dismissedId       = -1;  // -1: nobody is out
    int              over              = 0;   // of the innings, from 0
    int              runsOffBat        = 0;
    int              runsInAll         = 0;  // with extras
    int              runsAgainstBowler = 0;
    bool             isOverComplete    = false;
    bool             isSimulated       = false;
};

// Everything that a match tells the rest of the game, in the order in which it happens. The match never calls cameras,
// commentary or screens by name: they listen here. A listener that is a component is removed when it is destroyed; others must
// remove themselves.
//
// The events from onActorsPlaced to onBallDead are raised in a replay too: ask GamePlayController::GetIsReplay.
struct MatchEvents
{
    static MatchEvents& Get();

    Listeners<const MatchInfo&> onMatchBegun;      // after the toss, or when a saved match is resumed
    Listeners<const MatchInfo&> onInningsBegun;    // before its first ball, also after a restart
    Listeners<const MatchInfo&> onInningsRestart;  // the current innings starts again: forget its balls
    Listeners<const MatchInfo&> onBookChanged;     // the match has changed in any way: score displays refresh

    Listeners<const FieldChanged&> onFieldChanged;

    Listeners<>                    onActorsPlaced;    // all actors are on their marks: the start camera takes over
    Listeners<>                    onBallArmed;       // nothing delays play any more: input begins
    Listeners<>                    onNewBallTaken;    // the player has taken the new ball while aiming
    Listeners<>                    onDeliveryChosen;  // its swing or spin comes next
    Listeners<>                    onRunUp;
    Listeners<>                    onBallReleased;
    Listeners<Vector3>             onBallPitched;
    Listeners<const ShotChosen&>   onShotChosen;
    Listeners<const BallContact&>  onBallContact;     // with bat, pad, body or stumps
    Listeners<>                    onShotDiscovered;  // the player hits a rare shot, for the first or second time
    Listeners<const BallPassed&>   onBallPassed;
    Listeners<const ChasePlanned&> onChasePlanned;  // again after a drop
    Listeners<const BallPlayed&>   onBallPlayed;
    Listeners<const BallFielded&>  onBallTaken;
    Listeners<const BallFielded&>  onBallDropped;
    Listeners<const BallThrown&>   onBallThrown;
    Listeners<const RunCall&>      onRunCall;
    Listeners<bool>                onRunningView;   // whether the runners' progress is worth showing
    Listeners<int>                 onBoundary;      // 4 or 6
    Listeners<int>                 onRunCompleted;  // the runs so far
    Listeners<bool>                onWicketBroken;  // true at the striker's end
    Listeners<BattingStatus>       onAppeal;
    Listeners<const BallOutcome&>  onBallDead;  // before any signal or review
    Listeners<UmpireSignal>        onSignal;

    Listeners<const BallScored&> onBallScored;
    Listeners<const MatchInfo&>  onOverEnded;
    Listeners<const Settlement&> onMatchEnded;  // the rewards are paid, and everything is saved
};
