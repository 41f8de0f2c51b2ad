#include "match/ball/DeliveryKind.h"

#include <algorithm>
#include <array>
#include <cassert>

namespace
{
using enum Defines::BowlingDeliveryType;
using OffPitch = DeliveryKind::OffPitch;
using Wear     = DeliveryKind::Wear;

constexpr int  Left = -1, Right = 1;
constexpr int  All  = DeliveryKind::Skills::All;
constexpr auto Spin = BowlingStyle::Spin;

// clang-format off
constexpr std::array Kinds{
    // Pace
    DeliveryKind{ .type = kStraight, .name = "Straight", .icon = "ballStraight", .skills = { .fast = All, .medium = All } },
    DeliveryKind{ .type = kOutSwinger, .name = "Out swinger", .icon = "ballSwings", .direction = Left,
                  .skills = { .fast = All, .medium = 70 },
                  .wear = Wear::Swing, .offPitch = OffPitch::CarriesOn, .finishes = EdgeSetUp::Pace },
    DeliveryKind{ .type = kInSwinger, .name = "In swinger", .icon = "ballSwings", .direction = Right,
                  .skills = { .fast = 70, .medium = All },
                  .wear = Wear::Swing, .offPitch = OffPitch::CarriesOn, .prepares = EdgeSetUp::Pace },
    DeliveryKind{ .type = kLegCutter, .name = "Leg cutter", .icon = "ballCuts", .direction = Left,
                  .skills = { .fast = All, .medium = 60 }, .isSpun = true },
    DeliveryKind{ .type = kOffCutter, .name = "Off cutter", .icon = "ballCuts", .direction = Right,
                  .skills = { .fast = 60, .medium = All }, .isSpun = true },
    DeliveryKind{ .type = kSlow, .name = "Slow", .icon = "ballSlow",
                  .skills = { .fast = 70, .medium = 70 }, .pace = 0.9f, .steepest = 14 },
    DeliveryKind{ .type = kReverseSwing, .name = "Reverse swing", .icon = "ballReverses", .direction = Right,
                  .skills = { .fast = 80, .medium = 80 },
                  .isReversible = true, .wear = Wear::ReverseSwing, .offPitch = OffPitch::Straightens },

    // Off spin
    DeliveryKind{ .type = kOffSpin, .name = "Off spin", .icon = "ballSpins", .direction = Right, .style = Spin,
                  .skills = { .offSpin = All }, .isSpun = true, .steepest = 6.5f, .prepares = EdgeSetUp::Spin },
    DeliveryKind{ .type = kTopSpinOff, .name = "Top spin", .icon = "ballTopSpins", .style = Spin,
                  .skills = { .offSpin = All }, .isSpun = true, .steepest = 6.9f },
    DeliveryKind{ .type = kDoosra, .name = "Doosra", .icon = "ballSpins", .direction = Left, .style = Spin,
                  .skills = { .offSpin = 70 }, .isSpun = true, .steepest = 6.5f, .finishes = EdgeSetUp::Spin },
    DeliveryKind{ .type = kDrifter, .name = "Drifter", .icon = "ballDrifts", .style = Spin,
                  .skills = { .offSpin = 80 },
                  .movement = 0.5f, .offPitch = OffPitch::TurnsBack, .steepest = 6.5f, .finishes = EdgeSetUp::Spin },
    DeliveryKind{ .type = kCarrom, .name = "Carrom", .icon = "ballFlicked", .direction = Left, .style = Spin,
                  .skills = { .offSpin = 70 }, .isSpun = true, .steepest = 6.5f },

    // Leg spin
    DeliveryKind{ .type = kLegSpin, .name = "Leg spin", .icon = "ballSpins", .direction = Left, .style = Spin,
                  .skills = { .legSpin = All }, .isSpun = true, .steepest = 8.2f, .prepares = EdgeSetUp::Spin },
    DeliveryKind{ .type = kGoogly, .name = "Googly", .icon = "ballSpins", .direction = Right, .style = Spin,
                  .skills = { .legSpin = 60 }, .isSpun = true, .steepest = 8.2f, .finishes = EdgeSetUp::Spin },
    DeliveryKind{ .type = kTopSpinLeg, .name = "Top spin", .icon = "ballTopSpins", .style = Spin,
                  .skills = { .legSpin = All }, .isSpun = true, .steepest = 7 },
    DeliveryKind{ .type = kFlipper, .name = "Flipper", .icon = "ballFlicked", .direction = Left, .style = Spin,
                  .skills = { .legSpin = 70 }, .isSpun = true, .steepest = 5 },

    // Rows are in the order of the enumeration, so these two aren't with the others of their kind
    DeliveryKind{ .type = kArm, .name = "Arm", .icon = "ballStraight", .style = Spin,
                  .skills = { .offSpin = 60 },
                  .movement = -0.3f, .offPitch = OffPitch::CarriesOnMore, .steepest = 6.5f },
    DeliveryKind{ .type = kDrifterLeg, .name = "Drifter", .icon = "ballDrifts", .style = Spin,
                  .skills = { .legSpin = 80 },
                  .movement = 0.5f, .offPitch = OffPitch::TurnsBack, .steepest = 6.5f, .finishes = EdgeSetUp::Spin },
};
// clang-format on

constexpr bool GetIsRowOfItsType(const DeliveryKind& kind)
{
    return &kind - Kinds.data() == static_cast<std::ptrdiff_t>(kind.type);
}
static_assert(Kinds.size() == static_cast<std::size_t>(kCount), "Each delivery needs a row.");
static_assert(std::ranges::all_of(Kinds, GetIsRowOfItsType), "Rows stand in the order of BowlingDeliveryType.");

int GetSkillNeeded(const DeliveryKind& kind, Defines::BowlerType type)
{
    switch (type)
    {
    case Defines::BowlerType::kFast:
    case Defines::BowlerType::kFastMedium: return kind.skills.fast;
    case Defines::BowlerType::kMedium:
    case Defines::BowlerType::kMediumFast:
    case Defines::BowlerType::kNone: return kind.skills.medium;  // an occasional bowler
    case Defines::BowlerType::kOffSpin: return kind.skills.offSpin;
    case Defines::BowlerType::kLegSpin: return kind.skills.legSpin;
    }
    return DeliveryKind::Skills::None;
}
}

const DeliveryKind& GetDeliveryKind(Defines::BowlingDeliveryType type)
{
    const DeliveryKind& kind = Kinds[static_cast<std::size_t>(type)];
    assert(kind.type == type);
    return kind;
}

Defines::BowlingDeliveryType GetDeliveryForStriker(Defines::BowlingDeliveryType type, bool isLeftArm,
                                                   Defines::BatsmanHand striker)
{
    if (isLeftArm == (striker == Defines::BatsmanHand::kLeftHand))
        return type;
    return type == kOutSwinger ? kInSwinger : type == kInSwinger ? kOutSwinger : type;
}

std::vector<Defines::BowlingDeliveryType> GetDeliveries(Defines::BowlerType type, int skill)
{
    std::vector<Defines::BowlingDeliveryType> known;
    for (const DeliveryKind& kind : Kinds)
        if (skill > GetSkillNeeded(kind, type))
            known.push_back(kind.type);
    return known;
}

float GetLeastMovement(Defines::BowlingDeliveryType type, bool isLeftArm)
{
    return static_cast<float>(GetDeliveryKind(type).direction * (isLeftArm ? -1 : 1));
}

float GetReleasedMovement(Defines::BowlingDeliveryType type, float chosen)
{
    constexpr float ChosenInRelease = 3;  // a choice of this size gives the full movement
    return GetDeliveryKind(type).movement.value_or(chosen / ChosenInRelease);
}
