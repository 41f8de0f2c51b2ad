/*
 * Computes the whole way of a struck ball in one go and then answers questions about it. Predict
 * drives a Flight in fixed steps, stores the state at each step as a point, and remembers the
 * indices of the first bounce and of the first step at or past the rope. The queries only read
 * those points and indices, so Predict has to come first; on an empty path they give zero, null or
 * infinity.
 */
#include "match/ball/BallPath.h"

#include "core/defines/Constants.h"
#include "match/ball/ProjectilePathUtility.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace
{
// Grass slows the ball: each bounce takes some forward speed, and a slow ball rolls to a stop. The fielders' timing is tuned to it.
constexpr double KeptByBounce = 0.45;  // the part of its upward speed that a ball keeps
constexpr double BounceGrip   = 0.15;  // how much forward speed a bounce takes, by how hard the ball comes down
constexpr double RollsBelow   = 0.35;  // metres per second upwards: below it a ball rolls on
constexpr double RollingLoss  = 1.5;   // metres per second, each second
constexpr double StandsBelow  = 0.05;
constexpr double FirstHop     = 2;  // how much higher the first bounce off the bat is; each bounce takes some of it
constexpr double HopBySpeed   = 0.01;

constexpr double RopeHeight   = 0.16;
constexpr double RopeHop      = 2.2;  // metres per second upwards, off the rope
constexpr double KeptByRope   = 0.7;
constexpr double BoardsHeight = 0.9;
constexpr double KeptByBoards = 0.2;

double GetDistance(DoubleVector3 place)
{
    return std::hypot(place.x, place.z);
}

// Moves a ball step by step, with its bounces.
class Flight
{
public:
    Flight(DoubleVector3 start, DoubleVector3 velocity, const BallPathRules& rules)
        : m_Rules(rules)
        , m_Hop(rules.isLively ? FirstHop : 0)
        , m_Place(start)
        , m_Velocity(velocity)
    {
        // Fly relies on a start no lower than the radius, or the part of the step before the
        // bounce would come out negative.
        m_Place.y = std::max(m_Place.y, rules.radius);
    }

    void Advance(double seconds)
    {
        const DoubleVector3 from = m_Place;
        if (m_IsRolling)
            Roll(seconds);
        else
            Fly(seconds);
        MeetRopeAndBoards(from);
    }

    DoubleVector3 GetPlace() const { return m_Place; }
    DoubleVector3 GetVelocity() const { return m_Velocity; }
    bool          GetHasBounced() const { return m_HasBounced; }
    bool          GetIsInCrowd() const { return m_IsInCrowd; }
    bool          GetIsOver() const { return m_IsRolling && glm::dot(m_Velocity, m_Velocity) < StandsBelow * StandsBelow; }

private:
    void Move(double seconds)
    {
        const auto [place, velocity] =
            ProjectilePathUtility::CalculateNewPos(m_Place, m_Velocity, m_Rules.gravity, m_Rules.drag, 1, seconds);
        m_Place    = place;
        m_Velocity = velocity;
    }

    // The full step is tried first. If it ends at or below the radius, the ball goes back to its
    // start and the step is split at the ground: falling from 0.136 to -0.064 with a radius of
    // 0.036 gives 0.1 / 0.2, so half the step comes before the bounce. A ball that starts on the
    // ground gets 0, which also avoids dividing by zero.
    void Fly(double seconds)
    {
        const DoubleVector3 from = m_Place, velocity = m_Velocity;
        Move(seconds);
        if (m_Place.y > m_Rules.radius)
            return;

        // The ball bounces within the step, and spends the rest of it on its way up.
        const double part = from.y > m_Place.y ? (from.y - m_Rules.radius) / (from.y - m_Place.y) : 0;
        m_Place           = from;
        m_Velocity        = velocity;
        Move(seconds * part);
        Bounce();
        if (!m_IsRolling)
            Move(seconds * (1 - part));
        m_Place.y = std::max(m_Place.y, m_Rules.radius);
    }

    void Bounce()
    {
        const double down    = -m_Velocity.y;
        const double forward = std::hypot(m_Velocity.x, m_Velocity.z);
        // The steeper the fall, the more forward speed is lost. With 20 forward and 10 down, 1 -
        // 0.15 * 1.45 * 0.5 keeps about 0.89, so the ball leaves at 17.8 forward and 4.5 up. A
        // ball falling straight down has no forward speed to divide by and keeps none.
        const double kept    = forward > 0 ? std::max(0.0, 1 - BounceGrip * (1 + KeptByBounce) * down / forward) : 0;
        m_Velocity           = { m_Velocity.x * kept, KeptByBounce * down, m_Velocity.z * kept };
        // The extra hop scales with the speed after the bounce: at 18.4 metres per second the
        // first hop of 2 becomes about 0.82. It starts at 0 for a path that is not lively and then
        // stays 0.
        m_Hop *= HopBySpeed * glm::length(m_Velocity) / KeptByBounce;
        m_Velocity.y += m_Hop;
        m_Place.y    = m_Rules.radius;
        m_HasBounced = true;
        m_IsInCrowd  = GetDistance(m_Place) > Defines::kMaxBoundaryHoardingRadius;
        if (m_Velocity.y < RollsBelow)
        {
            m_IsRolling  = true;
            m_Velocity.y = 0;
        }
    }

    void Roll(double seconds)
    {
        const double speed = glm::length(m_Velocity);
        // Air and turf both slow the ball: 3 metres per second become 3 * 0.9992 - 0.012, about
        // 2.986, after a step of 0.008 seconds. The floor of 0 keeps it from rolling backwards.
        const double next  = std::max(0.0, speed * (1 - m_Rules.drag * seconds) - RollingLoss * seconds);
        m_Velocity *= speed > 0 ? next / speed : 0;
        m_Place += m_Velocity * seconds;
    }

    void MeetRopeAndBoards(DoubleVector3 from)
    {
        const auto crosses = [&](double radius) { return GetDistance(from) < radius && GetDistance(m_Place) >= radius; };
        if (crosses(Defines::kMaxBoundaryRadius) && m_Place.y < RopeHeight)
        {
            m_Velocity   = { m_Velocity.x * KeptByRope, RopeHop, m_Velocity.z * KeptByRope };
            m_IsRolling  = false;
            m_HasBounced = true;
        }
        if (crosses(Defines::kMaxBoundaryHoardingRadius) && m_Place.y < BoardsHeight)
        {
            const DoubleVector3 out = DoubleVector3(m_Place.x, 0, m_Place.z) / GetDistance(m_Place);
            // Only the speed towards the boards is turned round: 10 outwards becomes 2 inwards,
            // while height and the speed along the boards stay as they were.
            m_Velocity -= out * (glm::dot(m_Velocity, out) * (1 + KeptByBoards));
            // The ball returns to where the step began, because a crossing is only noticed when
            // the step starts inside the radius.
            m_Place = { from.x, m_Place.y, from.z };
        }
    }

    // Held by reference, so the rules must outlive the flight; in Predict both last for the call.
    const BallPathRules& m_Rules;
    double               m_Hop;
    DoubleVector3        m_Place;
    DoubleVector3        m_Velocity;
    bool                 m_IsRolling  = false;
    bool                 m_HasBounced = false;
    bool                 m_IsInCrowd  = false;  // it has come down beyond the boards
};
}

void BallPath::Clear()
{
    m_Points.clear();
    m_FirstBounce.reset();
    m_Crossing.reset();
}

void BallPath::Predict(DoubleVector3 start, DoubleVector3 velocity, const BallPathRules& rules)
{
    Clear();
    m_Points.reserve(MaxPoints);
    Flight flight(start, velocity, rules);
    while (true)
    {
        // Stored before the checks for the end, so the final place is part of the path and even a
        // ball that never moves leaves one point. The limit of 5001 points allows 40 seconds.
        m_Points.push_back({ flight.GetPlace(), flight.GetVelocity(),
                             static_cast<float>(static_cast<double>(m_Points.size()) * StepSeconds) });
        const std::size_t last     = m_Points.size() - 1;
        const double      distance = GetDistance(flight.GetPlace());
        if (!m_FirstBounce && flight.GetHasBounced())
            m_FirstBounce = last;
        if (!m_Crossing && distance >= Defines::kMaxBoundaryRadius)
            m_Crossing = last;

        if (flight.GetIsOver() || flight.GetIsInCrowd() || distance >= Defines::kMaxBallFirstBounceRadius ||
            m_Points.size() == MaxPoints)
            return;
        flight.Advance(StepSeconds);
    }
}

SimulatedBallData BallPath::GetAt(double seconds) const
{
    if (m_Points.empty())
        return {};
    // At 0.012 seconds this is 1.5, halfway between points 1 and 2. Times before the start give
    // the first place.
    const double steps = std::max(0.0, seconds / StepSeconds);
    const auto   index = static_cast<std::size_t>(steps);
    if (index + 1 >= m_Points.size())
        return m_Points.back();

    const SimulatedBallData& before = m_Points[index];
    const SimulatedBallData& after  = m_Points[index + 1];
    const double             part   = steps - static_cast<double>(index);
    return { glm::mix(before.pos, after.pos, part), glm::mix(before.vel, after.vel, part), static_cast<float>(seconds) };
}

const SimulatedBallData* BallPath::GetFirstBounce() const
{
    // Points into the vector, so it holds only until the next Predict or Clear.
    return m_FirstBounce ? &m_Points[*m_FirstBounce] : nullptr;
}

const SimulatedBallData* BallPath::GetBoundaryCrossing() const
{
    return m_Crossing ? &m_Points[*m_Crossing] : nullptr;
}

float BallPath::GetSecondsToBoundaryCall() const
{
    if (!m_Crossing)
        return std::numeric_limits<float>::infinity();
    if (GetBoundaryRuns() == 4)
        return m_Points[*m_Crossing].time;

    // A long hit is called while the ball is still high up, or it would be out of sight by then.
    const float  carry   = GetCarry();
    const double ceiling = carry <= 100 ? 5 : carry <= 120 ? 20 : 30;
    // The search starts at the rope, so a flat six is called there at once. It stops one short of
    // the end so that a ball that never comes low enough yields the last point, not an invalid
    // iterator.
    const auto   called  = std::find_if(m_Points.begin() + static_cast<std::ptrdiff_t>(*m_Crossing), m_Points.end() - 1,
                                        [&](const SimulatedBallData& point) { return point.pos.y <= ceiling; });
    return called->time;
}

float BallPath::GetCarry() const
{
    return m_Points.empty() ? 0 : static_cast<float>(GetDistance(m_Points[m_FirstBounce.value_or(m_Points.size() - 1)].pos));
}

int BallPath::GetBoundaryRuns() const
{
    if (!m_Crossing)
        return 0;
    // The comparison is strict: a ball that meets the rope on the full gets its bounce and its
    // crossing at the same point and scores six.
    return m_FirstBounce && *m_FirstBounce < *m_Crossing ? 4 : 6;
}
