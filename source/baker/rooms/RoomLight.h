#pragma once

#include "baker/rooms/RoomPlan.h"

// Computes the light in a room.
class RoomLight
{
public:
    RoomLight(const std::vector<RoomSolid>& solids, std::vector<RoomLamp> lamps, Color ambient);

    // The light at a place on a surface, as linear colour.
    Vector3 GetAt(Vector3 place, Vector3 normal) const;

private:
    // A solid that blocks light, in a space where it reaches from -1 to 1.
    struct Blocker
    {
        Vector3   center;
        glm::mat3 toUnit;
        float     radius;  // of a surrounding ball
        bool      isRound;

        bool GetIsHit(Vector3 from, Vector3 way) const;
    };

    float GetOpenness(Vector3 place, Vector3 normal) const;
    float GetVisibility(Vector3 place, Vector3 lamp) const;

    std::vector<Blocker>  m_Blockers;
    std::vector<RoomLamp> m_Lamps;
    Vector3               m_Ambient;
};
