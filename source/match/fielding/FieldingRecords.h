#pragma once

#include "match/ball/BallTypes.h"
#include "match/fielding/Gathering.h"

#include <optional>

// Decisions of the fielding side during a ball, besides ChasePlan. They are part of the ball's record, and a replay applies
// them without deciding again.

// Decided at the release. Without a gathering the ball is too wide or too high for the keeper.
struct KeepersTake
{
    std::optional<Gathering> gathering;
};

// A catch reaches one of the nine fielders.
struct CatchAttempt
{
    bool isHeld = true;
};

// A fielder has the ball, and throws it or keeps it.
struct ThrowPlan
{
    ThrowType type = ThrowType::kNone;  // kNone: he keeps the ball
};

// A throw reaches the keeper or the bowler.
struct ThrowTaken
{
    bool areBatsmenRunning = false;  // the receiver then breaks the wicket
};

// The keeper has taken a delivery.
struct StumpingChance
{
    bool isTried = false;
};
