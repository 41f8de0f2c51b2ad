#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"

#include <array>
#include <vector>

class GameDataReader;
struct BowlerAbility;

// What the computer bowls with one type of bowler. A weight is how often an entry is chosen, compared to the others.
struct BowlingPlan
{
    // Where the ball reaches the batsman's stumps, in metres from the middle stump to his leg side.
    struct Line
    {
        float from    = 0;
        float to      = 0;
        int   weight  = 0;
        int   inTests = 0;  // the weight in Tests
    };
    struct Ball
    {
        Defines::BowlingDeliveryType type    = Defines::BowlingDeliveryType::kStraight;
        int                          weight  = 0;
        int                          whenOld = 0;  // the weight once the ball is old
    };

    Defines::BowlerType type = Defines::BowlerType::kNone;
    std::array<int, 7>  lengths{};  // weights, from the yorker to the bouncer: see Lengths.json
    std::vector<Line>   lines;
    std::vector<Ball>   balls;
};

// What the computer considers before a ball.
struct BowlingSituation
{
    const BowlerAbility& ability;
    Defines::BowlerType  type         = Defines::BowlerType::kFast;
    bool                 isLeftArm    = false;
    float                attribute    = 75;  // the bowler's skill and movement in one
    Vector3              releasePoint = Zero;
    Defines::BatsmanHand striker      = Defines::BatsmanHand::kRightHand;
    int                  fieldLength  = 0;  // the length for which the field is set; 0: any
    bool                 isBallOld    = false;
    bool                 isTest       = false;
    bool                 hasBouncer   = true;  // another bouncer is allowed in this over
};

// The four choices of a delivery, the same as a player makes with the controls.
struct PlannedBall
{
    Vector2                      pitchPoint{ 0, 0 };  // across and along the pitch
    Defines::BowlingDeliveryType type     = Defines::BowlingDeliveryType::kStraight;
    float                        movement = 0;  // as the bowler sees it: below 0 is to the left
    float                        speedBar = 0;
};

// Never plans a no-ball or a bouncer too many, and a wide only if the plan has such a line. The randomiser is the bowler's
// random value for this ball, so every device that shares it plans the same ball.
PlannedBall PlanBall(const BowlingPlan& plan, const BowlingSituation& situation, const GameDataReader& tables,
                     float randomiser);

// The place that is offered to a player, who hasn't chosen a delivery yet. `usual` is for right-handers. It moves to the off side
// as far as needed: whatever he bowls from there is no wide, unless he gives the ball more swing or spin.
Vector2 GetFairPlace(Vector2 usual, const BowlingSituation& situation, const GameDataReader& tables);

// Moves the pitching point to the side, so that the ball hits off stump, which the pads don't cover.
void AimAtOffStump(PlannedBall& ball, const BowlingSituation& situation, const GameDataReader& tables);
