/*
 * Works out from a bowler's figures which deliveries he knows, how far he can move the ball, where
 * he may aim and how exactly he lands it. GetComputersAbility starts from the same result and then
 * overwrites what differs for the computer.
 */
#include "match/bowling/BowlerAbility.h"

#include "match/ball/DeliveryKind.h"
#include "match/bowling/BowlerStats.h"

#include <algorithm>

namespace
{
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
    // A skill of 60 gives 1.2. From 84 up the smallest scale holds, and with it GetBowlerAbility
    // leaves the drift at 0.
    return std::clamp(3 * static_cast<float>(MostSkill - skill) / MostSkill, SmallestMarkerScale, LargestMarkerScale);
}

BowlerAbility GetBowlerAbility(const BowlerStats& bowler, float ballFactor, std::optional<int> cardPoints)
{
    const int   skill  = std::clamp(bowler.bowlingSkill, 0, MostSkill);
    const float misses = 1 - static_cast<float>(skill) / MostSkill;

    BowlerAbility ability;
    ability.deliveries = GetDeliveries(bowler.type, cardPoints ? GetSkillOfCard(*cardPoints) : skill);
    // The limit is applied before ballFactor, so a better ball can go beyond MostMovement.
    ability.mostMovement =
        std::clamp(1 + static_cast<float>(bowler.bowlingMovement) * MovementPerFigure, 1.0f, MostMovement) * ballFactor;
    if (bowler.GetIsSpinner() || bowler.type == Defines::BowlerType::kMedium)
        ability.area.min.y = ShortestOfSlowBowlers;
    ability.markerSpeed = MarkerSpeed * (1 + misses * 1.6f);
    ability.markerScale = GetMarkerScale(skill);
    // Skill 60 drifts by 1.2 / 15 = 0.08. The lower bound of 1 keeps a skill under 4 from dividing
    // by zero.
    if (ability.markerScale > SmallestMarkerScale)
        ability.drift = ability.markerScale / static_cast<float>(std::max(skill / 4, 1));
    return ability;
}

BowlerAbility GetComputersAbility(const BowlerStats& bowler)
{
    BowlerAbility ability = GetBowlerAbility(bowler);
    ability.deliveries    = GetDeliveries(bowler.type);
    ability.drift         = 0;
    ability.area.min.x    = -WidestOfComputer;
    ability.area.max.x    = WidestOfComputer;
    return ability;
}
