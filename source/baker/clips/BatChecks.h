#pragma once

#include "baker/clips/PoseSolver.h"

// What a bat must not do, and what it must.

// How deep its toe is in the ground, in metres.
float GetBatInGround(const SolvedPose& pose);

// How far, and where to, the blade would have to go to be out of the legs with their pads.
Vector3 GetWayOutOfLegs(const SolvedPose& pose);

// Whether a ball that flies along this line meets the smallest box with which the match lets a bat hit.
bool GetIsBatInTheWay(const SolvedPose& pose, Vector3 ball, Vector3 direction);
