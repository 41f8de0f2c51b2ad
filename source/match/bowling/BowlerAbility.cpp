#include "match/bowling/BowlerAbility.h"

#include "match/bowling/BowlerStats.h"

#include <algorithm>
#include <array>
#include <vector>

namespace
{
using enum Defines::BowlingDeliveryType;

using Deliveries = std::vector<Defines::BowlingDeliveryType>;

// The skill above which one knows them, and what a kind of bowler knows then.
struct Repertoire
{
    int        above = 0;
    Deliveries fast, medium, offSpin, legSpin;
};

const std::array<Repertoire, 4>& GetRepertoires()
{
    static const Deliveries s_AllOfPace{ kStraight, kOutSwinger, kInSwinger, kLegCutter, kOffCutter, kSlow, kReverseSwing };
    static const Deliveries s_MostOfPace{ kStraight, kOutSwinger, kInSwinger, kLegCutter, kOffCutter, kSlow };

    static const std::array<Repertoire, 4> s_Repertoires{ {
        { 80,
          s_AllOfPace,
          s_AllOfPace,
          { kOffSpin, kTopSpinOff, kDoosra, kDrifter, kCarrom, kArm },
          { kLegSpin, kGoogly, kTopSpinLeg, kFlipper, kDrifterLeg } },
        { 70,
          s_MostOfPace,
          s_MostOfPace,
          { kOffSpin, kTopSpinOff, kDoosra, kCarrom, kArm },
          { kLegSpin, kGoogly, kTopSpinLeg, kFlipper } },
        { 60,
          { kStraight, kOutSwinger, kLegCutter, kOffCutter },
          { kStraight, kInSwinger, kLegCutter, kOffCutter },
          { kOffSpin, kTopSpinOff, kArm },
          { kLegSpin, kGoogly, kTopSpinLeg } },
        { -1,
          { kStraight, kOutSwinger, kLegCutter },
          { kStraight, kInSwinger, kOffCutter },
          { kOffSpin, kTopSpinOff },
          { kLegSpin, kTopSpinLeg } },
    } };
    return s_Repertoires;
}

std::span<const Defines::BowlingDeliveryType> GetDeliveries(Defines::BowlerType type, int skill)
{
    const auto&       all   = GetRepertoires();
    const auto        each  = std::ranges::find_if(all, [&](const Repertoire& repertoire) { return skill > repertoire.above; });
    const Repertoire& known = each == all.end() ? all.back() : *each;
    switch (type)
    {
    case Defines::BowlerType::kFast:
    case Defines::BowlerType::kFastMedium: return known.fast;
    case Defines::BowlerType::kMedium:
    case Defines::BowlerType::kMediumFast:
    case Defines::BowlerType::kNone: return known.medium;  // an occasional bowler
    case Defines::BowlerType::kOffSpin: return known.offSpin;
    case Defines::BowlerType::kLegSpin: return known.legSpin;
    }
    return {};
}

// A skill with which a bowler knows as much as one with such a card.
int GetSkillOfCard(int points)
{
    constexpr int Master = 15, Regular = 11;
    return points >= Master ? 100 : points >= Regular ? 70 : 0;
}

// Slow bowlers don't bowl bouncers.
constexpr float ShortestOfSlowBowlers = 3.4f;

constexpr float MostMovement       = 2.7f;
constexpr float MovementPerFigure  = 0.0153f;
constexpr float MarkerSpeed        = 20;
constexpr float LargestMarkerScale = 1.4f;
constexpr float WidestOfComputer   = 1.6f;  // metres from the middle of the pitch
constexpr int   MostSkill          = 100;
}

float GetMarkerScale(int skill)
{
    return std::clamp(3 * static_cast<float>(MostSkill - skill) / MostSkill, SmallestMarkerScale, LargestMarkerScale);
}

BowlerAbility GetBowlerAbility(const BowlerStats& bowler, float ballFactor, std::optional<int> cardPoints)
{
    const int   skill  = std::clamp(bowler.bowlingSkill, 0, MostSkill);
    const float misses = 1 - static_cast<float>(skill) / MostSkill;

    BowlerAbility ability;
    ability.deliveries = GetDeliveries(bowler.type, cardPoints ? GetSkillOfCard(*cardPoints) : skill);
    ability.mostMovement =
        std::clamp(1 + static_cast<float>(bowler.bowlingMovement) * MovementPerFigure, 1.0f, MostMovement) * ballFactor;
    if (bowler.GetIsSpinner() || bowler.type == Defines::BowlerType::kMedium)
        ability.area.min.y = ShortestOfSlowBowlers;
    ability.markerSpeed = MarkerSpeed * (1 + misses * 1.6f);
    ability.markerScale = GetMarkerScale(skill);
    if (ability.markerScale > SmallestMarkerScale)
        ability.drift = ability.markerScale / static_cast<float>(std::max(skill / 4, 1));
    return ability;
}

BowlerAbility GetComputersAbility(const BowlerStats& bowler)
{
    BowlerAbility ability = GetBowlerAbility(bowler);
    ability.deliveries    = GetDeliveries(bowler.type, MostSkill);
    ability.drift         = 0;
    ability.area.min.x    = -WidestOfComputer;
    ability.area.max.x    = WidestOfComputer;
    return ability;
}
