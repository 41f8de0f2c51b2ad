#pragma once

#include "baker/clips/PoseSolver.h"

// What a bat must not do, and what it must.

// How far both hands are away from the handle, and in which direction they miss.
Vector3 GetMissingReach(const BodyPose& pose);

// How deep its toe is in the ground, in metres.
float GetBatInGround(const SolvedPose& pose);

// How far, and where to, it would have to go to be out of pads, trunk and helmet, with the gloves on it.
Vector3 GetWayOutOfBody(const SolvedPose& pose);

// Whether a ball that flies along this line meets the smallest box with which the match lets a bat hit.
bool GetIsBatInTheWay(const SolvedPose& pose, Vector3 ball, Vector3 direction);
