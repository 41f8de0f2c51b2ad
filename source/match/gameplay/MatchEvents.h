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

// The ball flies off the bat, the pads or the body. The fielders have made their plan already.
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
    float   seconds   = 0;      // until he has it
};

struct BallFielded
{
    int     fielderId = 0;
    Vector3 place     = Zero;
    bool    isCatch   = false;  // it had not touched the ground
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
    bool         isAnnounced = false;  // the computer's change in mid-innings, which the batsman is told of
};

// A ball as it went into the book, played or simulated.
struct BallScored
{
    const MatchInfo& match;  // with this ball in it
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
// commentary or screens by name: they listen here. A listener that is a component is dropped when it is destroyed; any other
// must remove itself.
//
// The events from onActorsPlaced to onBallDead are raised in a replay too: ask GamePlayController::GetIsReplay.
struct MatchEvents
{
    static MatchEvents& Get();

    Listeners<const MatchInfo&> onMatchBegun;      // after the toss, or when a saved match is resumed
    Listeners<const MatchInfo&> onInningsBegun;    // before its first ball, also after a restart
    Listeners<const MatchInfo&> onInningsRestart;  // the current innings was wiped: forget its balls
    Listeners<const MatchInfo&> onBookChanged;     // for any reason: score displays refresh

    Listeners<const FieldChanged&> onFieldChanged;

    Listeners<>                    onActorsPlaced;  // everybody is on his mark: the start camera takes over
    Listeners<>                    onBallArmed;     // nothing holds play up any more: input begins
    Listeners<>                    onNewBallTaken;  // by the player, while he aims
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
    Listeners<bool>                onRunningView;   // the runners' progress is worth showing, or no longer
    Listeners<int>                 onBoundary;      // 4 or 6
    Listeners<int>                 onRunCompleted;  // the runs so far
    Listeners<bool>                onWicketBroken;  // true at the striker's end
    Listeners<BattingStatus>       onAppeal;
    Listeners<const BallOutcome&>  onBallDead;  // before any signal or review
    Listeners<UmpireSignal>        onSignal;

    Listeners<const BallScored&> onBallScored;
    Listeners<const MatchInfo&>  onOverEnded;
    Listeners<const MatchInfo&>  onInningsEnded;
    Listeners<const Settlement&> onMatchEnded;  // paid, counted and saved already
};
