#pragma once

#include "baker/clips/ClipPlan.h"

// content/Match/BowlerCamera.json, which says what the numbers mean.
struct BowlerCameraPlan
{
    struct View
    {
        Vector3 place = Zero;
        float   near = 0, nearAt = 0, farAt = 1;
    };

    struct RunUp
    {
        View atMark, atCrease, onStriker;
    };

    float aimingSeconds  = 1;
    float closingSeconds = 1;
    View  aiming;
    RunUp bowling, batting;
};

// The camera's clips for one bowling action, by the states of its animator. `mark` is the start of the run-up, for a bowler
// left of the stumps.
std::map<std::string, Clip> FilmBowlingAction(const BowlerCameraPlan& plan, const MadeClip& action, Vector3 mark);
