#pragma once

#include "baker/clips/ClipPlan.h"

// What is wrong with a clip, each fault once, where it is worst: limbs that can't reach or that jump, feet that sink, float or
// slide, and a bat that goes through its batsman or leaves the ball's way. `poses` are those at its keys, and their places those
// on the ground, also where it is the match that moves the player.
std::vector<std::string> CheckClip(const ClipPlan& plan, const MadeClip& made, const std::vector<BodyPose>& poses);
