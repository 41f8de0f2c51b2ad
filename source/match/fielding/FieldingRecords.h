#pragma once

#include "match/ball/BallTypes.h"
#include "match/fielding/Gathering.h"

#include <optional>

// What the fielding side decides during a ball, beside each ChasePlan. All of it goes into the ball's record, and a replay carries
// it out again without deciding.

// At the release. Without a gathering the ball is too wide or too high for the keeper.
struct KeepersTake
{
    std::optional<Gathering> gathering;
};

// A catch reaches one of the nine.
struct CatchAttempt
{
    bool isHeld = true;
};

// A fielder has the ball.
struct ThrowPlan
{
    ThrowType type = ThrowType::kNone;  // kNone: he keeps it
};

// A throw reaches the keeper or the bowler.
struct ThrowTaken
{
    bool areBatsmenRunning = false;  // he then breaks the wicket
};

// The keeper has taken a delivery.
struct StumpingChance
{
    bool isTried = false;
};
