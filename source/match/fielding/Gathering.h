#pragma once

#include "engine/Math.h"
#include "match/ball/BallPath.h"
#include "match/fielding/FielderTakes.h"

#include <optional>

// A player who could go for the ball.
struct Chaser
{
    Vector3 place    = Zero;
    float   speed    = 8;     // metres per second
    float   reaction = 0.4f;  // seconds before he runs; for a take without running he needs less
};

// How a fielder takes the ball: with a clip that has the hands where the ball is, at the same moment. Times are seconds since
// the ball was hit.
struct Gathering
{
    static constexpr float Sway = 0.35f;  // metres by which a fielder can shift during a take, without a step

    FielderTake take;
    Vector3     start     = Zero;     // where the clip begins
    Vector3     facing    = Forward;  // the fielder's direction then
    float       startTime = 0;
    float       takeTime  = 0;
    std::size_t index     = 0;      // of the point in the ball's path
    bool        isCatch   = false;  // the ball has not touched the ground
    bool        isRunning = false;  // takes the ball on the run
    bool        isReflex  = false;  // without moving first; the clip plays faster if time is short
    float       cost      = 0;      // seconds, plus penalties for awkward takes: the lowest is chosen
};

// Where this player can take a ball that moves along the path. None: the ball is too fast, too high or too far away, or crosses
// the rope before.
std::optional<Gathering> FindGathering(const Chaser& chaser, const BallPath& path, const FielderTakes& takes);

// How the keeper or a close fielder reacts to a ball that comes at him, however little time is left: with the clip whose hands
// end nearest to it. None if no clip fits that height.
std::optional<Gathering> FindReflexTake(Vector3 place, const SimulatedBallData& ball, const FielderTakes& takes);

// Where the ball passes a player who faces it, in the coordinates of the catch grids.
Vector2 GetPlaceInCatchGrid(Vector3 place, const SimulatedBallData& ball);
