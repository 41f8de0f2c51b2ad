#pragma once

#include "core/defines/KeeperAnimation.h"

#include <optional>

// How the keeper, who has the ball, breaks the wicket for a batsman who has left his ground. `across` is how far he stands from the
// middle stump, in metres. None: he can't reach it.
struct StumpingReach
{
    KeeperAnimation animation   = KeeperAnimation::kNone;
    float           breaksAfter = 0;  // seconds, in the clip
};
std::optional<StumpingReach> FindStumping(float across);
