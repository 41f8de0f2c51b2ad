#pragma once

#include "engine/Math.h"
#include "match/ball/BallPath.h"
#include "match/fielding/FielderTakes.h"

#include <optional>

// Who could go for a ball.
struct Chaser
{
    Vector3 place    = Zero;
    float   speed    = 8;     // metres per second
    float   reaction = 0.4f;  // seconds before he runs; a fielder who only stretches is faster
};

// How somebody takes a ball. Its clip has his hands where the ball is, at the moment when it is there. Times are seconds since the
// ball was hit.
struct Gathering
{
    static constexpr float Sway = 0.35f;  // metres that he gives way while he takes it, without a step

    FielderTake take;
    Vector3     start     = Zero;     // where the clip begins
    Vector3     facing    = Forward;  // and how he stands then
    float       startTime = 0;
    float       takeTime  = 0;
    std::size_t index     = 0;      // of the point of the ball's path
    bool        isCatch   = false;  // it has not touched the ground
    bool        isRunning = false;  // he comes running, and takes it in his stride
    bool        isReflex  = false;  // from where he stands, with the clip played faster if time is short
    float       cost      = 0;      // seconds, plus penalties for awkward takes: he chooses the lowest
};

// Where he takes a ball that flies along this path. None: it is always too fast, too high or too far for him, or over the rope
// first.
std::optional<Gathering> FindGathering(const Chaser& chaser, const BallPath& path, const FielderTakes& takes);

// How the keeper or a close fielder goes for a ball that comes at him, however little time he has: with the clip whose hands end
// nearest to it. None if no clip is made for that height.
std::optional<Gathering> FindReflexTake(Vector3 place, const SimulatedBallData& ball, const FielderTakes& takes);

// Where a ball passes somebody who faces it, in the terms of the catch grids.
Vector2 GetPlaceInCatchGrid(Vector3 place, const SimulatedBallData& ball);
