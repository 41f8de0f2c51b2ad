#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"

#include <string>
#include <vector>

// The flight of a ball. Speeds are in km/h.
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

// One kind of delivery for one kind of bowler.
struct BowlerDeliveryConfigurationKV : DeliveryFlight
{
    Defines::BowlerType          bowlerType      = {};
    Defines::BowlingDeliveryType deliveryType    = Defines::BowlingDeliveryType::kStraight;
    float                        minSpeed        = 0;
    float                        maxSpeed        = 0;
    float                        minDisplaySpeed = 0;  // as shown to the player
    float                        maxDisplaySpeed = 0;
};

// A kind of delivery, for all bowlers. Row n is delivery n.
struct BowlerDeliveryConfiguration : DeliveryFlight
{
    std::string                  deliveryName;
    Defines::BowlingDeliveryType bowlerIndex = Defines::BowlingDeliveryType::kStraight;
    float                        speedMin    = 0;
    float                        speedMax    = 0;
};

// For one bowling action: where the run-up starts, and where the ball leaves the hand. R and L are the arm, O and R the side of
// the wicket. Row n is action n.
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

// How often the computer chooses a bowler of this role. It is combined with other weights.
struct BowlerRole
{
    Defines::BowlingAIType type   = {};
    int                    weight = 0;
};

// The bowlers that the computer prefers while this percentage of the match is still to be played.
struct BowlingAIInfo
{
    float                   minProgress = 0;
    float                   maxProgress = 0;
    std::vector<BowlerRole> bowlerInfo;
};

// A length for the computer's bowler, and the fields that suit it.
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
