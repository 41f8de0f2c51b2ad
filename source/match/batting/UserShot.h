#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "data/tables/GameDataReader.h"
#include "engine/Math.h"

class Random;

// What the player means by a swipe or the stick. Directions are degrees as the striker sees them: 0 past the keeper, 90 square on
// his leg side, 180 past the bowler, 270 to point.

// From degrees on the screen: 0 is up, 90 right. It depends on which end the camera looks from.
float ToShotDegrees(float screenDegrees, Defines::BatsmanHand hand, bool isSeenFromBehind);

struct ShotWish
{
    Defines::ShotType    type    = Defines::ShotType::Push;
    Defines::ProShotType foot    = Defines::ProShotType::Frontfoot;  // Backfoot: he hangs back where the ball allows it
    float                degrees = 180;
};

struct ChosenShot
{
    int                        index     = 0;  // a leave if there is nothing else
    float                      degrees   = 180;
    Defines::JoystickDirection direction = Defines::JoystickDirection::Centre;
};

// A shot that goes there and is made for such a ball; if there is none, one that goes there. `ball` is its place in the batting
// grid.
ChosenShot ChooseUserShot(GameDataReader& tables, const GameDataReader::ShotGridInfo& grids, const ShotWish& wish, Vector2 ball,
                          Random& random);

// The ball for which a shot is made, in the batting grid.
Vector2 GetPlaceOf(const GameDataReader::ShotGridInfo& grids, int shot);

// Who plays early hits it more in front of him, who plays late finer behind. `early` is the part of the timing window by which
// he does: from -1, too late, to 1.
float GetMistimedDegrees(float degrees, float early);
