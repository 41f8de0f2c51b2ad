#pragma once

#include "baker/clips/ClipPlan.h"

// Finds mistakes in a clip, each once, at its worst moment: limbs that can't reach their target or jump, feet that sink, float
// or slide, and a bat that touches the batsman or leaves the ball's way. `poses` are those at the clip's keys, with places on
// the ground, even if the match moves the player.
std::vector<std::string> CheckClip(const ClipPlan& plan, const MadeClip& made, const std::vector<BodyPose>& poses);
