#pragma once

#include "baker/rooms/RoomPlan.h"

// The light in a room whose furniture and lamps stand each in its own place, without repeats.
class RoomLight
{
public:
    RoomLight(const std::vector<RoomSolid>& solids, std::vector<RoomLamp> lamps, Color ambient);

    // Linear, for a place on a surface.
    Vector3 GetAt(Vector3 place, Vector3 normal) const;

private:
    // A solid in a space where it reaches from -1 to 1.
    struct Blocker
    {
        Vector3   center;
        glm::mat3 toUnit;
        float     radius;  // of a ball around it
        bool      isRound;

        bool GetIsHit(Vector3 from, Vector3 way) const;
    };

    float GetOpenness(Vector3 place, Vector3 normal) const;
    float GetVisibility(Vector3 place, Vector3 lamp) const;

    std::vector<Blocker>  m_Blockers;
    std::vector<RoomLamp> m_Lamps;
    Vector3               m_Ambient;
};
