#include "match/fielding/ChasePlan.h"

#include "core/defines/Constants.h"
#include "core/util/MathUtilities.h"

#include <cmath>

namespace
{
using FieldRole = FieldPlayer::Role;

constexpr float RingReaction = 0.35f;  // seconds until he runs the right way
constexpr float DeepReaction = 0.45f;
constexpr float BentReaction = 0.7f;   // out of the slips, after he has turned
constexpr float BusyReaction = 0.55f;  // bowlers follow through, keepers crouch

constexpr float BowlerRange = 13, KeeperRange = 12;  // metres: then others are nearer, and their stumps need them

float GetHardest(const FieldPlayer& player)
{
    if (player.role == FieldRole::Bowler)
        return Defines::BolwerFieldingMaxForce;
    if (GetIsHelmetFielder(player.type))
        return Defines::SillypointAndShortLegMaxFieldingForce;
    return GetIsCloseFielder(player.type) ? Defines::SlipFielderMaxFieldingForce : 1000;
}

Chaser GetChaser(const FieldPlayer& player)
{
    switch (player.role)
    {
    case FieldRole::Bowler: return { player.place, 8, BusyReaction + player.busy, BowlerRange };
    case FieldRole::Keeper: return { player.place, 6, BusyReaction + player.busy, KeeperRange };
    default: break;
    }
    const bool  isDeep   = MathUtilities::GetDistanceExcludingYAxis(player.place, Zero) > Defines::k30YardCircleDistance;
    const float reaction = GetIsCloseFielder(player.type) ? BentReaction : isDeep ? DeepReaction : RingReaction;
    return { .place = player.place, .reaction = reaction + player.busy };
}

// Behind him, where the ball would come past.
Vector3 FindPlaceBehind(const BallPath& path, const Gathering& gathering)
{
    constexpr float Behind = 9;

    const SimulatedBallData& ball = path.GetPoints()[gathering.index];
    const Vector3            way(ball.vel.x, 0, ball.vel.z);
    const float              speed = glm::length(way);
    const Vector3            place(ball.pos.x, 0, ball.pos.z);
    return speed > 1 ? place + way * (Behind / speed) : place + glm::normalize(place) * Behind;
}

std::optional<ChasePlan::Backing> FindBacking(std::span<const FieldPlayer> players, std::optional<std::size_t> taker,
                                              Vector3 place, float farthest)
{
    std::optional<ChasePlan::Backing> found;
    for (std::size_t i = 0; i < players.size(); ++i)
    {
        const float distance = MathUtilities::GetDistanceExcludingYAxis(players[i].place, place);
        if (i == taker || players[i].role != FieldRole::Fielder || GetIsCloseFielder(players[i].type) || distance >= farthest)
            continue;
        farthest = distance;
        found    = { i, place };
    }
    return found;
}
}

bool GetIsCloseFielder(FielderType type)
{
    return type >= FielderType::LegSlip1 && type < FielderType::TotalPos;
}

bool GetIsSlip(FielderType type)
{
    return type >= FielderType::Slip1 && type <= FielderType::Slip3;
}

bool GetIsHelmetFielder(FielderType type)
{
    return type == FielderType::ShortLeg || type == FielderType::SillyPoint;
}

ChasePlan PlanChase(std::span<const FieldPlayer> players, const BallPath& path, const TakeBook& takes)
{
    ChasePlan plan;
    if (path.GetIsEmpty())
        return plan;
    const auto force = static_cast<float>(glm::length(path.GetPoints().front().vel));
    for (std::size_t i = 0; i < players.size(); ++i)
    {
        if (force > GetHardest(players[i]))
            continue;
        const std::optional<Gathering> found =
            FindGathering(GetChaser(players[i]), path, players[i].role == FieldRole::Keeper ? takes.keeper : takes.fielders);
        if (found && (!plan.taker || found->cost < plan.gathering.cost))
        {
            plan.taker     = i;
            plan.gathering = *found;
        }
    }

    constexpr float FarOut = 45, BackedFrom = 35;
    if (!plan.taker)
    {
        const SimulatedBallData* crossing = path.GetBoundaryCrossing();
        plan.backing = FindBacking(players, plan.taker, Vector3((crossing ? *crossing : path.GetPoints().back()).pos), 1000);
    }
    else if (const Vector3 taken(path.GetPoints()[plan.gathering.index].pos);
             plan.gathering.take.GetIsDive() || glm::length(taken) > FarOut)
        plan.backing = FindBacking(players, plan.taker, FindPlaceBehind(path, plan.gathering), BackedFrom);
    return plan;
}
