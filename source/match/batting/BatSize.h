#pragma once

#include "engine/Math.h"

// What a batsman's bat can do. It hits the ball within a box around it: the larger that is, the easier the batting.
struct BatSkill
{
    float technique = 0;      // of the batsman, from 0 to 100
    float gear      = 1;      // what the bat in the kit bag adds
    float allowance = 1;      // the difficulty's factor on the result
    bool  isExpert  = false;  // the hardest difficulty, where the box is also shorter
    bool  isOnline  = false;  // online, where skill makes less difference
};

Vector3 GetUserBatSize(const BatSkill& skill);

// How hard a batsman hits, compared with one of average aggression, which is from 0 to 100.
float GetHittingPower(float aggression);

// The computer's batsmen miss by their timing, never by their bat.
inline constexpr Vector3 ComputerBatSize{ 0.85f, 0.4f, 1.1f };

// The size of the bat that is drawn.
inline constexpr Vector3 ExactBatSize{ 0.108f, 0.06f, 0.6f };

// Hardly larger than the bat itself, so that the player sees an edge as one.
inline constexpr Vector3 EdgedBatSize{ 0.22f, 0.4f, 1.1f };
