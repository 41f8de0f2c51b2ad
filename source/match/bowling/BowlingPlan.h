#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"

#include <array>
#include <vector>

class GameDataReader;
struct BowlerAbility;

// What the computer likes to bowl with one type of bowler. Weights say how often, beside each other.
struct BowlingPlan
{
    // Where the ball comes to the batsman's stumps, in metres from the middle one to his leg side.
    struct Line
    {
        float from    = 0;
        float to      = 0;
        int   weight  = 0;
        int   inTests = 0;  // the same
    };
    struct Ball
    {
        Defines::BowlingDeliveryType type    = Defines::BowlingDeliveryType::kStraight;
        int                          weight  = 0;
        int                          whenOld = 0;  // the same, once the ball is old
    };

    Defines::BowlerType type = Defines::BowlerType::kNone;
    std::array<int, 7>  lengths{};  // weights, from the yorker to the bouncer: see Lengths.json
    std::vector<Line>   lines;
    std::vector<Ball>   balls;
};

// What he thinks of before a ball.
struct BowlingSituation
{
    const BowlerAbility& ability;
    Defines::BowlerType  type         = Defines::BowlerType::kFast;
    bool                 isLeftArm    = false;
    float                attribute    = 75;  // his skill and movement in one
    Vector3              releasePoint = Zero;
    Defines::BatsmanHand striker      = Defines::BatsmanHand::kRightHand;
    int                  fieldLength  = 0;  // for which the field is set; 0: he bowls what he likes
    bool                 isBallOld    = false;
    bool                 isTest       = false;
    bool                 hasBouncer   = true;  // one more is allowed in this over
};

// The four choices of a ball, as a player makes them with the controls.
struct PlannedBall
{
    Vector2                      pitchPoint{ 0, 0 };  // across and along the pitch
    Defines::BowlingDeliveryType type     = Defines::BowlingDeliveryType::kStraight;
    float                        movement = 0;  // as the bowler sees it: below 0 to the left
    float                        speedBar = 0;
};

// Never a no-ball or one bouncer too many; a wide only if the plan has such a line. The randomiser is the bowler's value of this
// ball, so every device that shares it sees the same ball.
PlannedBall PlanBall(const BowlingPlan& plan, const BowlingSituation& situation, const GameDataReader& tables,
                     float randomiser);

// Moves the place where it pitches to the side, so that it comes to the stump that no pads are in front of.
void AimAtOffStump(PlannedBall& ball, const BowlingSituation& situation, const GameDataReader& tables);
