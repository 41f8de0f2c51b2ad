#pragma once

#include "core/defines/PlayDefines.h"

#include <string_view>

// What one sees of a kind of delivery before it is bowled.
struct DeliveryKind
{
    Defines::BowlingDeliveryType type = Defines::BowlingDeliveryType::kStraight;
    std::string_view             name;
    std::string_view             icon;           // as it looks when it goes to the left
    int                          direction = 0;  // of a right-arm bowler's, as he sees it: -1 left, 1 right, 0 neither
};

const DeliveryKind& GetDeliveryKind(Defines::BowlingDeliveryType type);

// What the ball is given of the movement that the bowler has chosen, from -1 to 1. Drifters and arm balls move as they like.
float GetReleasedMovement(Defines::BowlingDeliveryType type, float chosen);
