#pragma once

#include "engine/Math.h"

#include <cassert>

// Distances, turns and choices on the field. Distances are those on the ground: height doesn't count. The ball's path and
// the fielders who meet it compute in double precision.
namespace MathUtilities
{
float  GetDistanceExcludingYAxis(Vector3 a, Vector3 b);
double GetDistanceExcludingYAxis(DoubleVector3 a, DoubleVector3 b);

// The last `distanceOffset` metres need not be run, and `timeOffset` seconds are lost on the way.
float  GetTimeTakenToTravel(Vector3 from, Vector3 to, float speed, float distanceOffset = 0, float timeOffset = 0);
double GetTimeTakenToTravel(DoubleVector3 from, DoubleVector3 to, double speed, double distanceOffset = 0,
                            double timeOffset = 0);

// On the ground, so far short of the target; where one stands if that is nearer.
Vector3 getPosToMove(Vector3 from, Vector3 target, float distanceOffset);

// The direction has length 1.
DoubleVector3 ProjectPointOnLine(DoubleVector3 linePoint, DoubleVector3 direction, DoubleVector3 point);
DoubleVector3 ProjectPointOnLineSegment(DoubleVector3 from, DoubleVector3 to, DoubleVector3 point);

// The turn that makes `to` of `from`, in degrees around the axis: above -180, at most 180.
float GetSignedAngleOfRotation(Quaternion from, Quaternion to, Vector3 axis);

// From the direction in which `from` lies, seen from the middle of the pitch, to that of `to`, seen from `from`; in degrees,
// positive to the left.
float GetSignedAngleBetweenVectors(Vector3 from, Vector3 to);

// Whether somebody looks towards a place, and not away from it.
bool IsObjectFacingEachOther(Vector3 from, Quaternion rotation, Vector3 place);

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
