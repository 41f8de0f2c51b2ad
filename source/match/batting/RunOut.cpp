#include "match/batting/RunOut.h"

#include "match/batting/Crease.h"

#include <algorithm>
#include <cmath>

RunOutCall JudgeGround(const GroundedParts& batsman, bool isAtStrikersEnd)
{
    constexpr float OnTheGround = 0.05f;
    constexpr float TooClose    = 0.25f;  // metres before the line: so close that the third umpire decides

    const auto  getPast = [&](Vector3 place) { return (isAtStrikersEnd ? place.z : -place.z) - PoppingCrease; };
    const float bat     = getPast(batsman.batTip);
    const bool  hasBat  = bat > 0 && batsman.batTip.y <= OnTheGround;
    const bool  hasFoot = std::ranges::any_of(batsman.feet, [&](Vector3 foot) { return getPast(foot) > 0; });
    return { .isOut = !hasBat && !hasFoot, .isReferred = bat <= 0 && bat >= -TooClose };
}

RunOutCall JudgeStumping(const GroundedParts& striker)
{
    constexpr float NearLine = 0.6f;
    const bool      hasBat   = !JudgeGround({ .batTip = striker.batTip }, true).isOut;
    return { .isOut      = JudgeGround(striker, true).isOut,
             .isReferred = !hasBat && glm::distance(striker.batTip, { 0, 0.05f, PoppingCrease }) <= NearLine };
}

RunOutVictim FindVictim(Vector3 striker, Vector3 nonStriker, Vector3 stumps)
{
    // Along the pitch, as they cross: the striker starts in the middle, and the other one beside it.
    const float toStriker    = std::abs(striker.z - stumps.z);
    const float toNonStriker = std::abs(nonStriker.z - stumps.z);
    return toStriker < toNonStriker   ? RunOutVictim::Striker
           : toNonStriker < toStriker ? RunOutVictim::NonStriker
                                      : RunOutVictim::None;
}
