#include "match/fielding/Stumping.h"

#include <cmath>

std::optional<StumpingReach> FindStumping(float across)
{
    constexpr float InFront = 0.169f, AnArmAway = 0.7f, Stretched = 1.9f;

    const float distance = std::abs(across);
    if (distance <= InFront)
        return StumpingReach{ KeeperAnimation::kStumpingFront, 0.16f, 0.64f };
    if (distance <= AnArmAway)
        return StumpingReach{ KeeperAnimation::kStumpingDiagonal, 0.2f, 0.53f };
    if (distance <= Stretched)
        return StumpingReach{ KeeperAnimation::kStumpingDiagonalStretched, 0.3f, 0.41f };
    return std::nullopt;
}
