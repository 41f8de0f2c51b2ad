#include "match/ball/BallTrouble.h"

#include "data/tables/DifficultyTables.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlaceTables.h"
#include "match/ball/Delivery.h"
#include "match/ball/DeliveryKind.h"
#include "match/ball/MatchConditions.h"
#include "match/gameplay/MatchInfo.h"

#include <algorithm>
#include <cmath>

float GetHelp(const BowlingEffort& effort, const DeliveryKind& kind)
{
    if (!effort.pitch)
        return effort.wear;
    // The grass that helps the ball to swing also helps a cutter, which moves off the seam.
    const bool isSpun = kind.isSpun && kind.style == BowlingStyle::Spin;
    return effort.wear * (isSpun ? effort.pitch->SpinPercent : effort.pitch->SwingPercent);
}

float GetTrouble(const TroubleWeights& weights, const DeliveryKind& kind, const BowlingEffort& effort, bool isTest)
{
    constexpr float LeftInTests = 0.45f;  // of a ball's help, on average

    // With the other deliveries, the bowler has no say in how much they move.
    const bool  isChosen = kind.direction != 0 && !kind.movement;
    const float movement = isChosen ? weights.movement.GetFor(std::abs(effort.movement)) : 0;
    const float help     = GetHelp(effort, kind) / (isTest ? LeftInTests : 1);
    // A top spinner goes straight on, but it needs a pitch that grips, too.
    const float helped = kind.direction != 0 || kind.isSpun ? weights.conditions.GetFor(help) : 0;
    return std::clamp(1 + movement + helped + weights.speed.GetFor(effort.speedBar) + weights.skill.GetFor(effort.attribute),
                      weights.least, weights.most);
}

float GetTrouble(const MatchInfo& match, Defines::BowlingDeliveryType type, float movement, float speedBar)
{
    BowlingEffort effort{ .speedBar = speedBar, .movement = movement, .attribute = match.GetCurrentBowler()->GetAttribute() };
    AddMatchConditions(effort, type, &match);
    return GetTrouble(GameDataReader::Instance().m_GamePlayParams->trouble, GetDeliveryKind(type), effort, match.laws.isTest);
}
