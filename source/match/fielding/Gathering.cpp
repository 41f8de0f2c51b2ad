#include "match/fielding/Gathering.h"

#include "core/defines/Constants.h"
#include "core/util/MathUtilities.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace
{
constexpr float SideStepSpeed = 4;
constexpr float StepReaction  = 0.1f;   // seconds
constexpr float StopSeconds   = 0.3f;   // seconds a runner needs to stop
constexpr float Twitch        = 0.08f;  // seconds of reaction before a fielder who watches the ball stretches

constexpr float KneesBend   = 0.33f;  // metres up or down by which a clip may miss the ball; the knees make up for it
constexpr float HighestTake = 2.6125f;
constexpr float DivesFor    = 10;  // metres per second: fielders don't dive for slower balls
constexpr float SlidesFrom  = 40;  // metres from the middle: there are no slides nearer to the pitch
constexpr float HitsPast    = 13;  // metres per second, across the fielder's way: a runner can't pick up a faster ball
constexpr float RopeIsNear  = 74;  // metres from the middle: a runner can only slide there, to stay inside

// Penalties for awkward takes, in seconds: a fielder would rather wait so long
constexpr float DiveCost    = 0.7f;
constexpr float RunCost     = 0.12f;  // compared to taking the ball while standing
constexpr float HeightCost  = 0.45f;  // for each metre above or below the chest; not for balls on the ground
constexpr float MetreCost   = 0.02f;
constexpr float BestHeight  = 1.3f;
constexpr float CatchIsBest = 30;

// A ball that is taken so soon after its first bounce looks caught.
constexpr float HalfVolleyCost = 0.2f, HalfVolleySeconds = 0.12f;

Vector3 OnTheGround(Vector3 way)
{
    return { way.x, 0, way.z };
}

Vector3 GetRightOf(Vector3 facing)
{
    return glm::cross(Up, facing);
}

// The direction from which the ball comes. For a ball that hardly moves, the direction of the bat.
Vector3 GetWayBack(Vector3 ball, Vector3 velocity)
{
    constexpr float Crawls = 1;

    const float speed = glm::length(OnTheGround(velocity));
    return speed > Crawls ? -OnTheGround(velocity) / speed : glm::normalize(OnTheGround(Vector3(0, 0, 10) - ball));
}

// One moment of the ball's path, and what a certain fielder could do then.
class Moment
{
public:
    Moment(const Chaser& chaser, const SimulatedBallData& ball, bool isCatch, bool isHalfVolley)
        : m_Chaser(chaser)
        , m_Ball(ball.pos)
        , m_Velocity(OnTheGround(ball.vel))
        , m_Time(ball.time)
        , m_Speed(static_cast<float>(glm::length(ball.vel)))
        , m_Way(OnTheGround(m_Ball - chaser.place))
        , m_Distance(glm::length(m_Way))
        , m_IsCatch(isCatch)
        , m_IsHalfVolley(isHalfVolley)
    {}

    // A quick check, before the exact one: no fielder is faster than this.
    bool GetIsPossible() const
    {
        constexpr float LongestReach = 3.8f;
        return m_Distance <= LongestReach + m_Chaser.speed * m_Time;
    }

    void TryAll(const FielderTakes& takes, std::optional<Gathering>& best) const
    {
        for (const FielderTake& take : takes.Get(FielderTakes::Kind::Standing, m_Ball.y))
            Keep(Stand(take), best);

        const bool isFleeing = m_Distance > 0 && glm::dot(m_Velocity, m_Way) > 0.5f * glm::length(m_Velocity) * m_Distance;
        const auto kind      = isFleeing   ? FielderTakes::Kind::Chase
                               : m_IsCatch ? FielderTakes::Kind::Catch
                                           : FielderTakes::Kind::PickUp;
        for (const FielderTake& take : takes.Get(kind, m_Ball.y))
            Keep(Run(take), best);
    }

private:
    void Keep(std::optional<Gathering> found, std::optional<Gathering>& best) const
    {
        if (!found || GetIsOutOfPlace(*found))
            return;
        const FielderTake& take = found->take;
        found->takeTime         = m_Time;
        found->isCatch          = m_IsCatch;
        found->cost             = m_Time + (take.GetIsDive() ? DiveCost : 0) + (found->isRunning ? RunCost : 0) +
                      std::abs(take.reach.x) * 0.1f + m_Distance * MetreCost + (m_IsHalfVolley ? HalfVolleyCost : 0);
        if (m_IsCatch)
            found->cost += HeightCost * std::abs(m_Ball.y - BestHeight) - CatchIsBest;
        if (!best || found->cost < best->cost)
            best = found;
    }

    // Fielders only dive for balls that they can't reach otherwise.
    bool GetIsOutOfPlace(const Gathering& found) const
    {
        if (std::abs(found.take.reach.y - m_Ball.y) > KneesBend)
            return true;
        const float away = glm::length(OnTheGround(m_Ball));
        if (found.take.isSlide && away < SlidesFrom)
            return true;
        if (m_IsCatch || !found.isRunning)
            return false;
        const bool isOutwards = away > RopeIsNear && glm::dot(found.facing, OnTheGround(m_Ball)) > 0.5f * away;
        const bool isPast     = std::abs(glm::dot(m_Velocity, GetRightOf(found.facing))) > HitsPast;
        return found.take.GetIsDive() ? m_Speed < DivesFor && !isOutwards : isOutwards || isPast;
    }

    // The fielder faces the ball, and steps or runs to where it fits this take.
    std::optional<Gathering> Stand(const FielderTake& take) const
    {
        const Vector3 back   = GetWayBack(m_Ball, m_Velocity);
        const Vector3 start  = OnTheGround(m_Ball) - back * take.reach.z - GetRightOf(back) * take.reach.x;
        const float   steps  = glm::distance(start, m_Chaser.place);
        const float   needed = Twitch + take.seconds + (steps > Gathering::Sway ? GetSecondsAside(steps - Gathering::Sway) : 0);
        if (needed > m_Time)
            return std::nullopt;
        return Gathering{ .take = take, .start = start, .facing = back, .startTime = m_Time - take.seconds };
    }

    // By steps for short ways, else by a run.
    float GetSecondsAside(float way) const
    {
        return std::min(StepReaction + way / SideStepSpeed, m_Chaser.reaction + way / m_Chaser.speed + StopSeconds);
    }

    // The run leads a little past the ball, which is then beside the fielder at the distance that the take can reach.
    std::optional<Gathering> Run(const FielderTake& take) const
    {
        const float aside = take.reach.x;
        if (m_Distance <= std::abs(aside))
            return std::nullopt;
        const float ahead = std::sqrt(m_Distance * m_Distance - aside * aside);
        const float run   = ahead - take.reach.z;
        if (run < 0 || m_Chaser.reaction + run / m_Chaser.speed + take.seconds > m_Time)
            return std::nullopt;
        const Vector3 towards = m_Way / m_Distance;
        const Vector3 facing  = (towards * ahead - GetRightOf(towards) * aside) / m_Distance;
        return Gathering{ .take      = take,
                          .start     = m_Chaser.place + facing * run,
                          .facing    = facing,
                          .startTime = m_Time - take.seconds,
                          .isRunning = true };
    }

    const Chaser& m_Chaser;
    const Vector3 m_Ball;
    const Vector3 m_Velocity;  // over the ground
    const float   m_Time;
    const float   m_Speed;
    const Vector3 m_Way;
    const float   m_Distance;
    const bool    m_IsCatch;
    const bool    m_IsHalfVolley;
};
}

Vector2 GetPlaceInCatchGrid(Vector3 place, const SimulatedBallData& ball)
{
    const Vector3 at(ball.pos);
    return { -glm::dot(at - place, GetRightOf(GetWayBack(at, Vector3(ball.vel)))), at.y };
}

std::optional<Gathering> FindReflexTake(Vector3 place, const SimulatedBallData& ball, const FielderTakes& takes)
{
    constexpr float DiveMetres = 0.25f;  // a dive must end nearer than this, or the fielder stays on his feet

    const std::vector<FielderTake>& choices = takes.Get(FielderTakes::Kind::Standing, static_cast<float>(ball.pos.y));
    if (choices.empty())
        return std::nullopt;
    const Vector2      wanted = GetPlaceInCatchGrid(place, ball);
    const FielderTake& take   = *std::ranges::min_element(choices, {}, [&](const FielderTake& choice) {
        const Vector2 off = glm::abs(Vector2(-choice.reach.x, choice.reach.y) - wanted);
        return std::pair(off.y > KneesBend, glm::length(off) + (choice.GetIsDive() ? DiveMetres : 0));
    });

    const Vector3 at(ball.pos), back = GetWayBack(at, Vector3(ball.vel));
    return Gathering{ .take      = take,
                      .start     = OnTheGround(at) - back * take.reach.z - GetRightOf(back) * take.reach.x,
                      .facing    = back,
                      .startTime = std::max(0.0f, ball.time - take.seconds),
                      .takeTime  = ball.time,
                      .isReflex  = true };
}

std::optional<Gathering> FindGathering(const Chaser& chaser, const BallPath& path, const FielderTakes& takes)
{
    constexpr std::size_t Stride = 2;

    const std::vector<SimulatedBallData>& points = path.GetPoints();
    const SimulatedBallData*              bounce = path.GetFirstBounce();
    std::optional<Gathering>              best;
    const auto                            consider = [&](const SimulatedBallData& ball, std::size_t index, bool isInAir) {
        const bool   isHalfVolley = bounce && !isInAir && ball.time < bounce->time + HalfVolleySeconds;
        const Moment moment(chaser, ball, isInAir, isHalfVolley);
        if (ball.pos.y > HighestTake || !moment.GetIsPossible())
            return;
        const float cost = best ? best->cost : std::numeric_limits<float>::max();
        moment.TryAll(takes, best);
        if (best && best->cost < cost)
            best->index = index;
    };
    for (std::size_t index = 1; index < points.size(); index += Stride)
    {
        const SimulatedBallData& ball    = points[index];
        const bool               isInAir = !bounce || index < path.GetFirstBounceIndex();
        if (std::hypot(ball.pos.x, ball.pos.z) >= Defines::kMaxBoundaryRadiusToField)
            break;
        // From here on every later moment costs more. A fielder who can catch the ball doesn't wait for the bounce.
        if (best && (best->isCatch ? !isInAir : ball.time > best->cost))
            break;
        consider(ball, index, isInAir);
    }
    if (best || points.empty() || path.GetBoundaryCrossing())
        return best;

    // The ball has come to rest, and the fielder walks to it.
    constexpr float   Unhurried = 1.5f;
    SimulatedBallData resting   = points.back();
    resting.time = std::max(resting.time, MathUtilities::GetTimeTakenToTravel(chaser.place, Vector3(resting.pos), chaser.speed,
                                                                              0, chaser.reaction + Unhurried));
    consider(resting, points.size() - 1, false);
    return best;
}
