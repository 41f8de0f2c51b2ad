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

namespace
{
bool GetIsSpin(const DeliveryKind& kind)
{
    return kind.isSpun && kind.style == BowlingStyle::Spin;
}
}

float GetHelp(const BowlingEffort& effort, const DeliveryKind& kind)
{
    if (!effort.pitch)
        return effort.wear;
    // The grass that helps the ball to swing also helps a cutter, which moves off the seam.
    return effort.wear * (GetIsSpin(kind) ? effort.pitch->SpinPercent : effort.pitch->SwingPercent);
}

float GetTrouble(const TroubleWeights& weights, const DeliveryKind& kind, const BowlingEffort& effort, bool isTest)
{
    // The help of a usual ball in a Test: its swing goes with its age, while the pitch turns more every day. With these two values
    // a wicket of a quick bowler costs about as many runs as that of a spinner.
    constexpr float UsualSwing = 0.31f, UsualSpin = 0.62f;

    // With the other deliveries, the bowler has no say in how much they move.
    const bool  isChosen = kind.direction != 0 && !kind.movement;
    const float movement = isChosen ? weights.movement.GetFor(std::abs(effort.movement)) : 0;
    const float usual    = !isTest ? 1 : GetIsSpin(kind) ? UsualSpin : UsualSwing;
    const float help     = GetHelp(effort, kind) / usual;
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
