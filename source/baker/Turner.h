#pragma once

#include "engine/drawing/MeshData.h"

#include <functional>
#include <span>

struct ProfilePoint
{
    float height, radius;
};

// Makes round things. Each part, up to EndPart, gets a material of its own. Its texture goes once around, and from what looks up
// to what looks down: polished metal has the ground's picture there.
class Turner
{
public:
    // Turned on a lathe. Sharp edges need two points in one place.
    void AddTurned(std::span<const ProfilePoint> profile, int sides);
    // A bent rod, from point to point.
    void AddRod(std::span<const Vector3> path, float radius, int sides);

    void     EndPart();
    MeshData Finish() { return std::move(m_Mesh); }

private:
    void AddRing(int sides, const std::function<MeshVertex(float angle)>& at);
    void JoinRings(int sides);

    MeshData      m_Mesh;
    std::uint32_t m_PartStart = 0;
};
