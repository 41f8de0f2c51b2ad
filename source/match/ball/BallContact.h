#pragma once

#include "engine/Math.h"
#include "match/ball/BallTypes.h"

// The shot that the striker is playing, as far as the ball needs to know it if the two meet.
struct ShotIntent
{
    int        shotIndex    = -1;   // a row of the shot table, or a leave or duck of BatsmanAnimation
    float      degrees      = 180;  // as the striker sees it: 0 past the keeper, 90 square on the leg side
    ShotTiming timing       = ShotTiming::PERFECT;
    float      power        = 1;      // what the striker's bat adds to the ball's speed
    bool       canEdge      = true;   // a shot that is far off its moment is mishit, never edged
    bool       isForcedEdge = false;  // the bowler has set the striker up: more of the bat counts as its edge
};

// The ball meets the striker or the stumps. This is all that is decided about it: a replay or a peer applies the same record.
struct BallContact
{
    enum class Kind { Bat, Pad, Body, Stumps };

    Kind    kind     = Kind::Bat;
    Vector3 place    = Zero;  // of the ball
    Vector3 velocity = Zero;  // the ball's, after the contact
    float   stepLeft = 0;     // seconds of the fixed step that are left for the new path

    // With the bat
    BatCollisionType batSide    = BatCollisionType::NONE;  // NONE: it hit a bat that was not playing a shot
    bool             isThinEdge = false;
    ShotTiming       timing     = ShotTiming::PERFECT;
    Vector3          onBat      = Zero;  // in the bat's box, from -0.5 to 0.5 on each axis

    // With a pad
    Vector3 onPad     = Zero;  // in the world
    bool    isLeftPad = false;

    bool isUmpireRight = false;  // about a leg before; only a wrong call can be overturned by a review

    bool GetIsEdge() const { return batSide == BatCollisionType::INSIDE_EDGE || batSide == BatCollisionType::OUTSIDE_EDGE; }
};

// A delivery has gone past the stumps untouched.
struct BallPassed
{
    bool isWide          = false;
    bool isCloseToStumps = false;
    bool isStrokeOffered = false;  // the striker played and missed
    bool isCloseToBat    = false;  // the fielders believe that the striker has edged it
};
