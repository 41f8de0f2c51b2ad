#pragma once

#include "engine/Math.h"

#include <optional>
#include <vector>

// The yaw in degrees of a direction on the ground.
float GetBearing(Vector3 direction);

// The place and direction of one person during a scene. First add all walks, then the turns, then call Finish.
class Route
{
public:
    explicit Route(Vector3 start)
        : m_Start(start)
    {}

    struct Pace
    {
        float                metresPerSecond = 1.4f;
        std::optional<float> arrivesAt;  // instead of a speed
        bool                 isBackwards = false;
    };
    // Adds a walk through these points, with rounded corners, and with a slower start and end. A walk at 0 has already begun.
    // Returns the time of arrival.
    float AddWalk(float at, std::vector<Vector3> points, const Pace& pace);
    void  AddTurn(float at, float yawDegrees) { m_Turns.push_back({ at, yawDegrees }); }
    void  Finish(float firstYawDegrees);

    Vector3 GetPlace(float seconds) const;
    Vector3 GetLastPlace() const { return m_Walks.empty() ? m_Start : m_Walks.back().path.back(); }
    float   GetLastArrival() const { return m_Walks.empty() ? 0 : m_Walks.back().GetEnd(); }
    float   GetTopSpeed() const;
    float   GetRunning(float seconds) const;  // 0: standing, 1: running
    float   GetFacing(float seconds) const;   // in degrees, without jumps of 360
    bool    GetIsStill() const { return m_Walks.empty() && m_Turns.empty(); }
    bool    GetIsTurningOnSpot(float seconds) const;

    // The times at which poses are needed, so that the curve through them follows the route.
    std::vector<float> GetKeyMoments() const;

private:
    struct Walk
    {
        float                at = 0, speed = 0, length = 0, speedUpSeconds = 0, slowDownSeconds = 0;
        bool                 isBackwards = false;
        std::vector<Vector3> path;

        float   GetEnd() const { return at + length / speed + (speedUpSeconds + slowDownSeconds) / 2; }
        float   GetMetres(float seconds) const;
        Vector3 GetPoint(float metres) const;
        float   GetHeading(float seconds) const;

        std::vector<float> GetKeyMoments() const;
    };

    struct Facing
    {
        float at = 0, yawDegrees = 0;
    };

    void TurnOnSpot(const Facing& turn, float latest);
    void TurnAlong(const Walk& walk);

    Vector3             m_Start;
    std::vector<Walk>   m_Walks;
    std::vector<Facing> m_Turns;
    std::vector<Facing> m_Facings;  // the result, by time
};
