#pragma once

#include "baker/clips/Pose.h"

// Running and walking: a pose for every moment of a stride, so that no foot slides at any speed.
namespace Gait
{
// Metres covered by two steps. People take longer and more steps as they go faster.
float GetStrideLength(float metresPerSecond);

// `stride` counts strides: its whole part doesn't matter. At 0 the right foot lands.
Pose GetPose(float stride, float metresPerSecond);
}
