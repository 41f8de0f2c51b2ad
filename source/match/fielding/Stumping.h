#pragma once

#include "core/defines/KeeperAnimation.h"

#include <optional>

// How the keeper, with the ball in his hands, breaks the wicket when the batsman has left his ground. `across` is the distance
// from the keeper to the middle stump, in metres. None: the wicket is out of reach.
struct StumpingReach
{
    KeeperAnimation animation   = KeeperAnimation::kNone;
    float           breaksAfter = 0;  // seconds since the clip began
    float           behind      = 0;  // metres from the keeper to the line of the stumps, so that his gloves reach them
};
std::optional<StumpingReach> FindStumping(float across);
