#pragma once

#include "baker/clips/PoseSolver.h"

// Checks for the position of a bat.

// The vector by which the hands miss the handle.
Vector3 GetMissingReach(const BodyPose& pose);

// How deep the bat's toe is in the ground, in metres.
float GetBatInGround(const SolvedPose& pose);

// The way that the bat, with the gloves on it, must move to get out of pads, trunk and helmet.
Vector3 GetWayOutOfBody(const SolvedPose& pose);

// Whether a ball on this line hits the smallest box that the match uses for a bat.
bool GetIsBatInTheWay(const SolvedPose& pose, Vector3 ball, Vector3 direction);
