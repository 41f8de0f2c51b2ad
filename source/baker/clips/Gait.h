#pragma once

#include "baker/clips/BodyPose.h"

// How people run and walk. The rest of the body follows the strides; Footsteps places the feet.
namespace Gait
{
inline constexpr float AnkleHeight = 0.088f;  // metres, of a foot that stands

// The length of two steps in metres. Faster people take longer steps, and more of them.
float GetStrideLength(float metresPerSecond);
float GetContactShare(float metresPerSecond);  // the part of a stride during which a foot stands

// `stride` counts strides; only its fraction matters. At 0, the right foot lands. The legs are those of a standing person.
BodyPose GetPose(float stride, float metresPerSecond);

// A foot relative to the hips and the direction of running. `part` goes from 0 to 1 while it stands, and while it swings.
struct Foot
{
    float along = 0, height = 0, pitch = 0, toes = 0;
};
Foot GetStandingFoot(float part, float metresPerSecond);
Foot GetSwingingFoot(float part, float metresPerSecond);
}
