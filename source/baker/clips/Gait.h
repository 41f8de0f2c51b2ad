#pragma once

#include "baker/clips/BodyPose.h"

// How people run and walk. Footsteps puts the feet on the ground; the rest of the body follows the same strides.
namespace Gait
{
// Metres covered by two steps. People take longer and more steps as they go faster.
float GetStrideLength(float metresPerSecond);
float GetContactShare(float metresPerSecond);  // the part of a stride during which a foot stands

// `stride` counts strides: its whole part doesn't matter. At 0 the right foot lands. The legs are those of somebody who stands.
BodyPose GetPose(float stride, float metresPerSecond);

// A foot, seen from the hips in the direction in which one runs: `part` goes from 0 to 1 while it stands, or while it swings.
struct Foot
{
    float along = 0, height = 0, pitch = 0, toes = 0;
};
Foot GetStandingFoot(float part, float metresPerSecond);
Foot GetSwingingFoot(float part, float metresPerSecond);
}
