#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"

#include <string>
#include <vector>

// What the ball does on its way. Speeds are km/h.
struct DeliveryFlight
{
    float   maxSwingOrSpin = 0;
    Vector3 torqueInitial  = Vector3(0);
    Vector3 acceleration   = Vector3(0);
    float   airDragFactor  = 0;

    float   bounceFactor                  = 0;
    float   speedIncreaseFactorPostBounce = 0;
    float   horizontalDragPostBounce      = 0;
    Vector3 airDragPostBounce             = Vector3(0);
    Vector3 torquePostBounce              = Vector3(0);
};

// One kind of delivery of one kind of bowler.
struct BowlerDeliveryConfigurationKV : DeliveryFlight
{
    Defines::BowlerType          bowlerType      = {};
    Defines::BowlingDeliveryType deliveryType    = Defines::BowlingDeliveryType::kStraight;
    float                        minSpeed        = 0;
    float                        maxSpeed        = 0;
    float                        minDisplaySpeed = 0;  // as the player reads it
    float                        maxDisplaySpeed = 0;
};

// A delivery, the same for every bowler. Row n is delivery n.
struct BowlerDeliveryConfiguration : DeliveryFlight
{
    std::string                  deliveryName;
    Defines::BowlingDeliveryType bowlerIndex = Defines::BowlingDeliveryType::kStraight;
    float                        speedMin    = 0;
    float                        speedMax    = 0;
};

// Where the run-up of one action starts and where the ball leaves the hand. R and L are the arm, O and R the side of the
// wicket. Row n is action n.
struct BowlerAnimTransformData
{
    Defines::BowlingAnimType animIndex         = {};
    Vector3                  InitialPositionRO = Vector3(0);
    Vector3                  InitialPositionRR = Vector3(0);
    Vector3                  ReleasePointRO    = Vector3(0);
    Vector3                  ReleasePointRR    = Vector3(0);
    Vector3                  ReleasePointLO    = Vector3(0);
    Vector3                  ReleasePointLR    = Vector3(0);
};

// How often the computer picks a bowler of this role, beside the other weights.
struct BowlerRole
{
    Defines::BowlingAIType type   = {};
    int                    weight = 0;
};

// The bowlers that the computer uses while so many percent of the match are still to be played.
struct BowlingAIInfo
{
    float                   minProgress = 0;
    float                   maxProgress = 0;
    std::vector<BowlerRole> bowlerInfo;
};

// One length of the computer's bowler, and the fields that go with it.
struct BowlerGridBasedOnField
{
    int              length = 0;
    std::vector<int> Grids;  // cells of the pitch
    std::vector<int> AttackingFieldTypes;
    std::vector<int> NormalFieldTypes;
    std::vector<int> DefendFieldTypes;
    int              p1Weightage = 0;  // in the first 15 percent of the match
    int              p2Weightage = 0;  // up to 80 percent
    int              p3Weightage = 0;
};
