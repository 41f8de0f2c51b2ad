/*
 * Looks up how a kind of delivery is named and drawn, and turns the movement the bowler chose into
 * what the ball gets on release. The lookup reads a constant table; the release works from the
 * type alone, without the table.
 */
#include "match/bowling/DeliveryKind.h"

#include <array>
#include <cassert>

namespace
{
using enum Defines::BowlingDeliveryType;

// The rows stand in the order of the enum's values, because the value itself is the index. A new
// type needs its row at the same position.
constexpr std::array Kinds{
    DeliveryKind{ kStraight, "Straight", "ballStraight", 0 },
    DeliveryKind{ kOutSwinger, "Out swinger", "ballSwings", -1 },
    DeliveryKind{ kInSwinger, "In swinger", "ballSwings", 1 },
    DeliveryKind{ kLegCutter, "Leg cutter", "ballCuts", -1 },
    DeliveryKind{ kOffCutter, "Off cutter", "ballCuts", 1 },
    DeliveryKind{ kSlow, "Slow", "ballSlow", 0 },
    DeliveryKind{ kReverseSwing, "Reverse swing", "ballReverses", 1 },
    DeliveryKind{ kOffSpin, "Off spin", "ballSpins", 1 },
    DeliveryKind{ kTopSpinOff, "Top spin", "ballTopSpins", 0 },
    DeliveryKind{ kDoosra, "Doosra", "ballSpins", -1 },
    DeliveryKind{ kDrifter, "Drifter", "ballDrifts", 0 },
    DeliveryKind{ kCarrom, "Carrom", "ballFlicked", -1 },
    DeliveryKind{ kLegSpin, "Leg spin", "ballSpins", -1 },
    DeliveryKind{ kGoogly, "Googly", "ballSpins", 1 },
    DeliveryKind{ kTopSpinLeg, "Top spin", "ballTopSpins", 0 },
    DeliveryKind{ kFlipper, "Flipper", "ballFlicked", -1 },
    DeliveryKind{ kArm, "Arm", "ballStraight", 0 },
    DeliveryKind{ kDrifterLeg, "Drifter", "ballDrifts", 0 },
};
}

const DeliveryKind& GetDeliveryKind(Defines::BowlingDeliveryType type)
{
    const DeliveryKind& kind = Kinds[static_cast<std::size_t>(type)];
    assert(kind.type == type);
    return kind;
}

// A choice of 3 gives 1 and -1.5 gives -0.5; for drifters and the arm ball `chosen` is ignored.
float GetReleasedMovement(Defines::BowlingDeliveryType type, float chosen)
{
    constexpr float ChosenInRelease = 3;  // that the ball is given whole
    switch (type)
    {
    case kDrifter:
    case kDrifterLeg: return 0.5f;
    case kArm: return -0.3f;
    default: return chosen / ChosenInRelease;
    }
}
