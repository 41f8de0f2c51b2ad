#pragma once

#include "engine/Math.h"

// How large the box around the bat is in which it meets the ball: the larger, the easier the batting.
struct BatSkill
{
    float technique = 0;      // of the batsman, from 0 to 100
    float gear      = 1;      // what his bat adds
    float allowance = 1;      // what the difficulty makes of all this
    bool  isExpert  = false;  // the hardest one, where the box is also shorter
    bool  isOnline  = false;  // where the best are less far ahead
};

Vector3 GetUserBatSize(const BatSkill& skill);

// The computer's batsmen miss by their timing, never by their bat.
inline constexpr Vector3 ComputerBatSize{ 0.85f, 0.4f, 1.1f };

// The bat as it looks.
inline constexpr Vector3 ExactBatSize{ 0.108f, 0.06f, 0.6f };

// Hardly more than the bat itself: what it touches beside the middle is edged, and seen to be.
inline constexpr Vector3 EdgedBatSize{ 0.22f, 0.4f, 1.1f };
