#pragma once

#include "core/defines/CameraDefines.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/PlayDefines.h"

#include <functional>

class Random;
struct FieldingCameraDataHolder;

// What the choice of a camera depends on, for a ball that was hit.
struct FieldedBall
{
    float               degrees        = 0;  // 0 past the keeper, 180 past the bowler, as Ball::getShotAngle has it
    bool                isLofted       = false;
    bool                isClean        = false;  // perfectly timed, off the middle of the bat
    bool                isOffBody      = false;
    float               takenAt        = 0;                             // metres from the middle of the ground
    Defines::PlayerType taker          = Defines::PlayerType::FIELDER;  // NONE: nobody reaches it
    bool                isTakenClosely = false;                         // by a slip, a gully or a fielder close to the bat
    int                 ballOfTour     = -1;                            // from 0, in the guided tour
};

// The camera that follows the ball, and the seconds until it takes over.
struct FieldingCamera
{
    Defines::ReplayCameraType view  = Defines::ReplayCameraType::FieldViewCamera_180_Degree;
    float                     delay = 0;
};

// Whether the ball moves to the same side of the picture with this camera as with the last one. Cameras for which it doesn't
// aren't used.
using DirectionTest = std::function<bool(Defines::ReplayCameraType)>;

FieldingCamera ChooseFieldingCamera(const FieldingCameraDataHolder& rules, const FieldedBall& ball,
                                    const DirectionTest& keepsDirection, Random& random);
