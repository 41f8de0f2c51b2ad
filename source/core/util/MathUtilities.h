#pragma once

#include "engine/Math.h"

#include <cassert>

// Distances, turns and choices on the field. Distances are those on the ground: height doesn't count. The ball's path and
// the fielders who meet it compute in double precision.
namespace MathUtilities
{
float  GetDistanceExcludingYAxis(Vector3 a, Vector3 b);
double GetDistanceExcludingYAxis(DoubleVector3 a, DoubleVector3 b);

// From the direction in which `from` lies, seen from the middle of the pitch, to that of `to`, seen from `from`; in degrees,
// positive to the left.
float GetSignedAngleBetweenVectors(Vector3 from, Vector3 to);

// Choices by a number from 0 to 1 that all players of a match share, so that each of them sees the same. The two ends of a
// range come half as often as what lies between; of a list the first comes one and a half times as often, the last half.
int   getRandomFromRange(float randomiser, int start, int end);      // never `end` itself
float getRandomFromRange(float randomiser, float start, float end);  // never less than `start`, wherever `end` is
int   getIndexFromList(float randomiser, int count);

template <class List>
decltype(auto) getRandomFromList(float randomiser, List&& list)
{
    assert(!list.empty());
    return list[static_cast<std::size_t>(getIndexFromList(randomiser, static_cast<int>(list.size())))];
}
}
