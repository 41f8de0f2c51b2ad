#pragma once

#include "core/defines/CameraDefines.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/PlayDefines.h"

#include <functional>

class Random;
struct FieldingCameraDataHolder;

// A ball that is in the field, as far as cameras care.
struct FieldedBall
{
    float               degrees        = 0;  // 0 past the keeper, 180 past the bowler, as Ball::getShotAngle has it
    bool                isLofted       = false;
    bool                isClean        = false;  // perfectly timed, off the middle of the bat
    bool                isOffBody      = false;
    float               takenAt        = 0;                             // metres from the middle of the ground
    Defines::PlayerType taker          = Defines::PlayerType::FIELDER;  // none if nobody gets it
    bool                isTakenClosely = false;                         // by a slip, a gully or who stands at the bat
    int                 ballOfTour     = -1;                            // from 0, in the guided tour
};

// Which camera follows it, and in how many seconds.
struct FieldingCamera
{
    Defines::ReplayCameraType view  = Defines::ReplayCameraType::FieldViewCamera_180_Degree;
    float                     delay = 0;
};

// Says of a camera whether the ball runs to the same side in its picture as in the last one: no other is cut to.
using DirectionTest = std::function<bool(Defines::ReplayCameraType)>;

FieldingCamera ChooseFieldingCamera(const FieldingCameraDataHolder& rules, const FieldedBall& ball,
                                    const DirectionTest& keepsDirection, Random& random);
