#pragma once

#include "core/defines/CameraDefines.h"
#include "presentation/transitions/TransitionController.h"

struct BallOutcome;
struct ReplayData;

// None if the ball isn't worth a replay.
TransitionId ChooseReplayTransition(const BallOutcome& ball);

struct ReplayShot
{
    enum class Target { AsPlaced, Bowler, NonStriker };  // until the ball is released

    Defines::ReplayCameraType camera = Defines::ReplayCameraType::ReplayCam;
    Target                    target = Target::AsPlaced;
};

// Depends on the outcome and the direction of the shot. The same record always gets the same camera.
ReplayShot ChooseReplayShot(const ReplayData& record);

// The camera beside the broken wicket, which takes over for the last half second. None for other balls.
Defines::ReplayCameraType ChooseWicketView(const BallOutcome& ball);

// Whether the hit is what matters in this ball. False for edges behind and run-outs.
bool GetIsOfHit(const BallOutcome& ball);
