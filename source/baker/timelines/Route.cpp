#include "baker/timelines/Route.h"

#include <algorithm>
#include <cmath>

namespace
{
// Rounds corners by cutting them several times; the two ends stay.
std::vector<Vector3> RoundCorners(std::vector<Vector3> path)
{
    constexpr int Rounds = 4;
    for (int round = 0; round < Rounds && path.size() > 2; ++round)
    {
        std::vector<Vector3> rounded{ path.front() };
        for (std::size_t i = 1; i + 1 < path.size(); ++i)
        {
            rounded.push_back(glm::mix(path[i], path[i - 1], 0.25f));
            rounded.push_back(glm::mix(path[i], path[i + 1], 0.25f));
        }
        rounded.push_back(path.back());
        path = std::move(rounded);
    }
    return path;
}

float GetShortestTurn(float fromDegrees, float toDegrees)
{
    return std::remainder(toDegrees - fromDegrees, 360.0f);
}
}

float GetBearing(Vector3 direction)
{
    return std::atan2(direction.x, direction.z) * DegreesPerRadian;
}

float Route::Walk::GetMetres(float seconds) const
{
    const float since = std::max(0.0f, seconds - at), left = std::max(0.0f, GetEnd() - seconds);
    if (since < speedUpSeconds)
        return speed * since * since / (2 * speedUpSeconds);
    if (left < slowDownSeconds)
        return length - speed * left * left / (2 * slowDownSeconds);
    return speed * (since - speedUpSeconds / 2);
}

Vector3 Route::Walk::GetPoint(float metres) const
{
    for (std::size_t i = 1; i < path.size(); ++i)
    {
        const float piece = glm::distance(path[i - 1], path[i]);
        if (metres < piece)
            return glm::mix(path[i - 1], path[i], std::max(0.0f, metres) / piece);
        metres -= piece;
    }
    return path.back();
}

float Route::Walk::GetHeading(float seconds) const
{
    constexpr float AroundMetres = 0.4f;
    const float     metres       = GetMetres(seconds);
    return GetBearing(GetPoint(metres + AroundMetres) - GetPoint(metres - AroundMetres)) + (isBackwards ? 180.0f : 0.0f);
}

std::vector<float> Route::Walk::GetKeyMoments() const
{
    constexpr float SecondsPerKey = 0.3f;

    const float        first = at + speedUpSeconds, last = GetEnd() - slowDownSeconds;
    const int          steps = static_cast<int>(std::lround((last - first) / SecondsPerKey));
    std::vector<float> moments;
    if (speedUpSeconds > 0)
        moments.push_back(at);
    for (int step = 0; step <= steps; ++step)
        moments.push_back(first + (last - first) * static_cast<float>(step) / static_cast<float>(std::max(1, steps)));
    moments.push_back(GetEnd());
    return moments;
}

float Route::AddWalk(float at, std::vector<Vector3> points, const Pace& pace)
{
    constexpr float RampSeconds = 0.35f, RampSecondsPerSpeed = 0.08f, Shortest = 0.05f;

    points.insert(points.begin(), GetLastPlace());
    Walk walk{ .at = at, .isBackwards = pace.isBackwards, .path = RoundCorners(std::move(points)) };
    for (std::size_t i = 1; i < walk.path.size(); ++i)
        walk.length += glm::distance(walk.path[i - 1], walk.path[i]);
    if (walk.length < Shortest)
        return at;

    walk.slowDownSeconds = RampSeconds + RampSecondsPerSpeed * pace.metresPerSecond;
    walk.speedUpSeconds  = at > 0 ? walk.slowDownSeconds : 0;
    const float ramps    = (walk.speedUpSeconds + walk.slowDownSeconds) / 2;
    const float seconds  = pace.arrivesAt ? *pace.arrivesAt - at - ramps : walk.length / pace.metresPerSecond;
    walk.speed           = walk.length / std::max(seconds, ramps);
    m_Walks.push_back(std::move(walk));
    return m_Walks.back().GetEnd();
}

void Route::Finish(float firstYawDegrees)
{
    const bool isUnderWay = !m_Walks.empty() && m_Walks.front().at <= 0;
    m_Facings             = { { 0, isUnderWay ? m_Walks.front().GetHeading(0) : firstYawDegrees } };
    std::ranges::stable_sort(m_Turns, {}, &Facing::at);

    auto turn = m_Turns.begin();
    for (const Walk& walk : m_Walks)
    {
        for (; turn != m_Turns.end() && turn->at < walk.at; ++turn)
            TurnOnSpot(*turn, walk.at);
        TurnAlong(walk);
    }
    for (; turn != m_Turns.end(); ++turn)
        TurnOnSpot(*turn, std::numeric_limits<float>::max());
}

// Divides the turn into steps.
void Route::TurnOnSpot(const Facing& turn, float latest)
{
    constexpr float LargestStepDegrees = 75, StepSeconds = 0.5f, SmallestDegrees = 8;

    const Facing from{ std::max(turn.at, m_Facings.back().at), m_Facings.back().yawDegrees };
    const float  degrees = GetShortestTurn(from.yawDegrees, turn.yawDegrees);
    if (std::abs(degrees) < SmallestDegrees)
        return;

    if (from.at > m_Facings.back().at)
        m_Facings.push_back(from);
    const float steps = std::ceil(std::abs(degrees) / LargestStepDegrees);
    for (float step = 1; step <= steps && from.at + step * StepSeconds <= latest; ++step)
        m_Facings.push_back({ from.at + step * StepSeconds, from.yawDegrees + degrees * step / steps });
}

// He looks in the direction of the walk, until a turn during the walk changes that.
void Route::TurnAlong(const Walk& walk)
{
    constexpr float DegreesPerSecond = 170;

    for (const float moment : walk.GetKeyMoments())
    {
        const Facing last = m_Facings.back();
        if (moment <= last.at)
            continue;

        float wanted = walk.GetHeading(moment);
        for (const Facing& turn : m_Turns)
            if (turn.at >= walk.at && turn.at < moment)
                wanted = turn.yawDegrees;
        const float most = DegreesPerSecond * (moment - std::max(last.at, walk.at));
        m_Facings.push_back({ moment, last.yawDegrees + std::clamp(GetShortestTurn(last.yawDegrees, wanted), -most, most) });
    }
}

Vector3 Route::GetPlace(float seconds) const
{
    Vector3 place = m_Start;
    for (const Walk& walk : m_Walks)
        if (seconds >= walk.at)
            place = walk.GetPoint(walk.GetMetres(seconds));
    return place;
}

float Route::GetTopSpeed() const
{
    return m_Walks.empty() ? 0 : std::ranges::max(m_Walks, {}, &Walk::speed).speed;
}

float Route::GetRunning(float seconds) const
{
    for (const Walk& walk : m_Walks)
        if (seconds >= walk.at && seconds < walk.GetEnd())
            return std::min(walk.speedUpSeconds > 0 ? Clamp01((seconds - walk.at) / walk.speedUpSeconds) : 1,
                            Clamp01((walk.GetEnd() - seconds) / walk.slowDownSeconds));
    return 0;
}

float Route::GetFacing(float seconds) const
{
    const auto next = std::ranges::upper_bound(m_Facings, seconds, {}, &Facing::at);
    if (next == m_Facings.begin() || next == m_Facings.end())
        return (next == m_Facings.end() ? m_Facings.back() : m_Facings.front()).yawDegrees;
    const Facing& last = *std::prev(next);
    return Lerp(last.yawDegrees, next->yawDegrees, (seconds - last.at) / (next->at - last.at));
}

bool Route::GetIsTurningOnSpot(float seconds) const
{
    constexpr float Instant = 0.01f;
    return GetRunning(seconds) <= 0 && GetFacing(seconds - Instant) != GetFacing(seconds + Instant);
}

std::vector<float> Route::GetKeyMoments() const
{
    std::vector<float> moments;
    for (const Facing& facing : m_Facings)
        moments.push_back(facing.at);
    return moments;
}
