#pragma once

#include "baker/cast/Body.h"

// Everything that players wear and hold, as separate models with the same bones.
namespace Gear
{
Sculpture SculptCap(Detail detail);
Sculpture SculptHat(Detail detail);
Sculpture SculptHelmet(Detail detail);
Sculpture SculptHelmetStraps(Detail detail);  // with the neck guard; empty for far models

enum class Role { Batsman, Keeper };
Sculpture SculptPads(Detail detail, Role role);
Sculpture SculptGloves(Detail detail, Role role);
Sculpture SculptElbowPad(Detail detail, Side side);
Sculpture SculptArmSleeves(Detail detail);  // down to the wrist, in the kit's colours

// Rigid objects without bones, in metres, resting at the origin.
Sculpture SculptBat(Detail detail);  // the handle's end is at the origin, the toe 0.86 below it, the face looks forward
Sculpture SculptBall(Detail detail);
Sculpture SculptStump(Detail detail);
Sculpture SculptBail();  // along x, its middle at the origin
}
