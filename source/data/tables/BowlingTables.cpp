#include "data/tables/BowlingTables.h"

#include "engine/reflection/Reflect.h"

REFLECT(DeliveryFlight)
{
    Field("Max Swing or Spin", &Self::maxSwingOrSpin);
    Field("Torque Initial", &Self::torqueInitial);
    Field("Acceleration", &Self::acceleration);
    Field("Air Drag Factor", &Self::airDragFactor);
    Field("Bounce Factor", &Self::bounceFactor);
    Field("Speed Increase Factor Post Bounce", &Self::speedIncreaseFactorPostBounce);
    Field("Horizontal Drag Post Bounce", &Self::horizontalDragPostBounce);
    Field("Air Drag Post Bounce", &Self::airDragPostBounce);
    Field("Torque Post Bounce", &Self::torquePostBounce);
}

REFLECT(BowlerDeliveryConfigurationKV)
{
    Base<DeliveryFlight>();
    Field("Bowler Type", &Self::bowlerType);
    Field("Bowler Index", &Self::deliveryType);
    Field("Speed Min", &Self::minSpeed);
    Field("Speed Max", &Self::maxSpeed);
    Field("Display Speed Min", &Self::minDisplaySpeed);
    Field("Display Speed Max", &Self::maxDisplaySpeed);
}

REFLECT(BowlerDeliveryConfiguration)
{
    Base<DeliveryFlight>();
    Field("Delivery Name", &Self::deliveryName);
    Field("Bowler Index", &Self::bowlerIndex);
    Field("Speed Min", &Self::speedMin);
    Field("Speed Max", &Self::speedMax);
}

REFLECT(BowlerAnimTransformData)
{
    Field("AnimIndex", &Self::animIndex);
    Field("InitialPosition_RO", &Self::InitialPositionRO);
    Field("InitialPosition_RR", &Self::InitialPositionRR);
    Field("ReleasePoint_RO", &Self::ReleasePointRO);
    Field("ReleasePoint_RR", &Self::ReleasePointRR);
    Field("ReleasePoint_LO", &Self::ReleasePointLO);
    Field("ReleasePoint_LR", &Self::ReleasePointLR);
}

REFLECT(BowlerRole)
{
    Field("BT", &Self::type);
    Field("WD", &Self::weight);
}

REFLECT(BowlingAIInfo)
{
    Field("MinProgress", &Self::minProgress);
    Field("MaxProgress", &Self::maxProgress);
    Field("BowlerInfo", &Self::bowlerInfo);
}

REFLECT(BowlerGridBasedOnField)
{
    Field("Length", &Self::length);
    FIELD(Grids);
    Field("Attacking", &Self::AttackingFieldTypes);
    Field("Normal", &Self::NormalFieldTypes);
    Field("Defend", &Self::DefendFieldTypes);
    Field("P1", &Self::p1Weightage);
    Field("P2", &Self::p2Weightage);
    Field("P3", &Self::p3Weightage);
}
