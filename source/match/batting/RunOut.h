#pragma once

#include "engine/Math.h"

#include <array>

// Where a batsman touches the ground, or could.
struct GroundedParts
{
    Vector3                batTip = Zero;
    std::array<Vector3, 4> feet{};  // tips and heels
};

struct RunOutCall
{
    bool isOut      = false;
    bool isReferred = false;  // too close for the umpire's eyes
};

// Is he in his ground? At the striker's end it lies beyond the popping crease, at the bowler's before it. A bat counts while it is
// on the ground, and the line itself belongs to nobody.
RunOutCall JudgeGround(const GroundedParts& batsman, bool isAtStrikersEnd);

// The same for the striker when the keeper has the bails off: a bat anywhere near the line needs the third umpire.
RunOutCall JudgeStumping(const GroundedParts& striker);

// Of two who run, he whose wicket it is: the one nearer to it. None at the same distance.
enum class RunOutVictim { None, Striker, NonStriker };
RunOutVictim FindVictim(Vector3 striker, Vector3 nonStriker, Vector3 stumps);
