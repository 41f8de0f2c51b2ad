#pragma once

#include "core/defines/CameraDefines.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <optional>
#include <vector>

enum class CameraSubject { Nobody, Ball, Bowler, Striker, StrikersStumps };

// On which side of the pitch a camera stands. Its scene has it on either: it is mirrored when it has to be.
enum class CameraSide { AsPlaced, BowlersSide, OffSide, AwayFromNonStriker, BallsSide, AwayFromShot };

// Where a camera stands when it is switched on: as in its scene, on a wire along the ground, or at the striker's stumps.
enum class CameraPlacement { OfScene, OnWire, BesideWicket };

// When a camera turns from its first subject to the ball.
enum class BallPickUp { Never, AtRelease, WhenLevel };

enum class CameraWearer { Nobody, Striker, Bowler };
enum class SeenThrough { Nobody, Striker, Keeper, Umpire, Stewards };

// Stands on the object of a virtual camera: which views the camera is used for, and how ReplayCameraController sets it up.
class ReplayCamType : public Component
{
    REFLECTED(ReplayCamType);

public:
    bool GetShows(Defines::ReplayCameraType view) const;

    // Sets the place and lens of the scene file, mirrored to the side of the pitch with the sign of `sideX`. 0: not mirrored.
    void    GoHome(float sideX);
    Vector3 GetHomePlace(float sideX) const { return GetHome(sideX).position; }

    CameraPlacement placement    = CameraPlacement::OfScene;
    CameraSubject   subject      = CameraSubject::Nobody;
    CameraSide      side         = CameraSide::AsPlaced;
    BallPickUp      picksUpBall  = BallPickUp::Never;
    CameraWearer    wornBy       = CameraWearer::Nobody;
    SeenThrough     seesThrough  = SeenThrough::Nobody;
    float           spiderBeyond = 0;      // metres from the middle at which the spider camera takes the ball over; 0: never
    bool            lingersOnHit = false;  // replays slow down at the hit, which this camera shows well
    bool            hidesTrail   = false;  // of the ball, which would fly through this camera

    Defines::ReplayCameraType nextAtRelease = Defines::ReplayCameraType::None;  // takes over when the ball is released

private:
    struct Home
    {
        Vector3    position;
        Quaternion rotation;
        float      lens;
    };

    Home GetHome(float sideX) const;

    std::vector<Defines::ReplayCameraType> m_Views;
    std::optional<Home>                    m_Home;
};
