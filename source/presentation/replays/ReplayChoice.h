#pragma once

#include "core/defines/CameraDefines.h"
#include "presentation/transitions/TransitionController.h"

struct BallOutcome;
struct ReplayData;

// None for a ball that isn't worth a replay.
TransitionId ChooseReplayTransition(const BallOutcome& ball);

struct ReplayShot
{
    enum class Target { AsPlaced, Bowler, NonStriker };  // until the ball is released

    Defines::ReplayCameraType camera = Defines::ReplayCameraType::ReplayCam;
    Target                    target = Target::AsPlaced;
};

// By the outcome and the direction of the shot. The same record always gets the same camera.
ReplayShot ChooseReplayShot(const ReplayData& record);

// The camera beside the wicket that was broken: it takes over for the last half second. None for other balls.
Defines::ReplayCameraType ChooseWicketView(const BallOutcome& ball);

// Whether the hit made the ball what it was. Edges behind and run-outs are about something else.
bool GetIsOfHit(const BallOutcome& ball);
