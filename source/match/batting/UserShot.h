#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"

class GameDataReader;
class Random;
struct ShotGridInfo;

// What the player means by a swipe or the stick. Directions are degrees as the striker sees them: 0 past the keeper, 90 square on
// his leg side, 180 past the bowler, 270 to point.

// From degrees on the screen: 0 is up, 90 right. It depends on which end the camera looks from.
float ToShotDegrees(float screenDegrees, Defines::BatsmanHand hand, bool isSeenFromBehind);

Defines::JoystickDirection GetShotDirection(const GameDataReader& tables, float degrees);

struct ShotWish
{
    Defines::ShotType    type    = Defines::ShotType::Push;
    Defines::ProShotType foot    = Defines::ProShotType::Frontfoot;  // Backfoot: the batsman goes back if the ball allows it
    float                degrees = 180;
};

struct ChosenShot
{
    int                        index     = 0;  // a leave if no shot is possible
    float                      degrees   = 180;
    Defines::JoystickDirection direction = Defines::JoystickDirection::Centre;
};

// A shot in the wanted direction that suits this ball; if there is none, any in that direction. `ball` is the ball's place in
// the batting grid.
ChosenShot ChooseUserShot(GameDataReader& tables, const ShotGridInfo& grids, const ShotWish& wish, Vector2 ball,
                          Random& random);

// For a ball that isn't played: the batsman ducks one at his head, and leaves any other.
int ChooseLeave(Vector2 ball, bool mayDuck);

// The place in the batting grid of the ball for which a shot is made.
Vector2 GetPlaceOf(const ShotGridInfo& grids, int shot);

// The direction in which the ball really goes: up to `deviation` degrees to either side. Better gloves make it smaller.
float GetShotAngle(float degrees, int deviation, Random& random);
