#pragma once

#include "engine/drawing/MeshData.h"

#include <functional>
#include <span>

struct ProfilePoint
{
    float height, radius;
};

// Makes round objects. Each part, up to EndPart, gets its own material. The texture goes once around, and from upward to
// downward surfaces: for polished metal it is a picture of the surroundings.
class Turner
{
public:
    // A part with a round cross-section. For a sharp edge, the profile needs two points at the same place.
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
