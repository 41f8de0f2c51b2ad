#pragma once

#include "engine/Math.h"

#include <cassert>

// Distances, rotations and choices on the field. Distances ignore height. The code for the ball's path, and for fielders who
// intercept it, uses double precision.
namespace MathUtilities
{
float  GetDistanceExcludingYAxis(Vector3 a, Vector3 b);
double GetDistanceExcludingYAxis(DoubleVector3 a, DoubleVector3 b);

// Leaves out the last `distanceOffset` metres, and adds `timeOffset` seconds.
float  GetTimeTakenToTravel(Vector3 from, Vector3 to, float speed, float distanceOffset = 0, float timeOffset = 0);
double GetTimeTakenToTravel(DoubleVector3 from, DoubleVector3 to, double speed, double distanceOffset = 0,
                            double timeOffset = 0);

// The point on the ground that is `distanceOffset` before the target, or `from` if that is nearer.
Vector3 getPosToMove(Vector3 from, Vector3 target, float distanceOffset);

// `direction` must have length 1.
DoubleVector3 ProjectPointOnLine(DoubleVector3 linePoint, DoubleVector3 direction, DoubleVector3 point);
DoubleVector3 ProjectPointOnLineSegment(DoubleVector3 from, DoubleVector3 to, DoubleVector3 point);

// The rotation from `from` to `to` in degrees around the axis: above -180, at most 180.
float GetSignedAngleOfRotation(Quaternion from, Quaternion to, Vector3 axis);

// The angle in degrees between the direction from the middle of the pitch to `from`, and that from `from` to `to`; positive to
// the left.
float GetSignedAngleBetweenVectors(Vector3 from, Vector3 to);

// Whether somebody with this position and rotation looks towards `place`.
bool IsObjectFacingEachOther(Vector3 from, Quaternion rotation, Vector3 place);

// Choices by a random number from 0 to 1 that all players of a match share, so that all see the same. The two ends of a range
// are half as likely as the other values. In a list, the first element is one and a half times as likely, the last half as
// likely.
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
