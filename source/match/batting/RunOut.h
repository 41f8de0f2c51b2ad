#pragma once

#include "engine/Math.h"

#include <array>

// The parts of a batsman and his bat that may touch the ground.
struct GroundedParts
{
    Vector3                batTip = Zero;
    std::array<Vector3, 4> feet{};  // the tips and heels of the shoes
};

struct RunOutCall
{
    bool isOut      = false;
    bool isReferred = false;  // too close for the umpire's eyes
};

// Whether a batsman is in his ground. At the striker's end it lies beyond the popping crease, at the bowler's before it. A bat
// counts while it is on the ground. On the line is out.
RunOutCall JudgeGround(const GroundedParts& batsman, bool isAtStrikersEnd);

// The same for the striker when the keeper has the bails off: a bat anywhere near the line needs the third umpire.
RunOutCall JudgeStumping(const GroundedParts& striker);

// Which runner is out when a wicket is broken: the one nearer to it. None if both are equally near.
enum class RunOutVictim { None, Striker, NonStriker };
RunOutVictim FindVictim(Vector3 striker, Vector3 nonStriker, Vector3 stumps);
