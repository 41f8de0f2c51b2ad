#include "baker/Turner.h"

#include <cmath>

void Turner::AddRing(int sides, const std::function<MeshVertex(float angle)>& at)
{
    for (int side = 0; side <= sides; ++side)
    {
        MeshVertex vertex = at(2 * Pi * static_cast<float>(side) / static_cast<float>(sides));
        vertex.texture    = { static_cast<float>(side) / static_cast<float>(sides), 0.5f - 0.5f * vertex.normal.y };
        vertex.surface    = { 255, 255, 0, 0 };  // the material's own gloss everywhere
        m_Mesh.vertices.push_back(vertex);
    }
}

// Joins the last two rings; the outsides of the faces point outwards.
void Turner::JoinRings(int sides)
{
    const auto upper = static_cast<std::uint32_t>(m_Mesh.vertices.size()) - static_cast<std::uint32_t>(sides) - 1;
    const auto lower = upper - static_cast<std::uint32_t>(sides) - 1;
    for (std::uint32_t side = 0; side < static_cast<std::uint32_t>(sides); ++side)
        for (const std::uint32_t corner :
             { lower + side, upper + side, upper + side + 1, lower + side, upper + side + 1, lower + side + 1 })
            m_Mesh.indices.push_back(corner);
}

void Turner::AddTurned(std::span<const ProfilePoint> profile, int sides)
{
    for (std::size_t i = 0; i < profile.size(); ++i)
    {
        // At right angles to the line between the two neighbouring points, except at edges of the profile.
        const auto isEdge = [&](std::size_t a, std::size_t b) {
            return profile[a].height == profile[b].height && profile[a].radius == profile[b].radius;
        };
        const std::size_t before = i > 0 && !isEdge(i - 1, i) ? i - 1 : i;
        const std::size_t behind = i + 1 < profile.size() && !isEdge(i, i + 1) ? i + 1 : i;
        const Vector2     way(profile[behind].radius - profile[before].radius, profile[behind].height - profile[before].height);
        const Vector2     out = glm::length(way) > 0 ? glm::normalize(Vector2(way.y, -way.x)) : Vector2(1, 0);
        AddRing(sides, [&](float angle) {
            const Vector3 spoke(std::cos(angle), 0, std::sin(angle));
            return MeshVertex{ .position = spoke * profile[i].radius + Up * profile[i].height,
                               .normal   = spoke * out.x + Up * out.y };
        });
        if (i > 0)
            JoinRings(sides);
    }
}

void Turner::AddRod(std::span<const Vector3> path, float radius, int sides)
{
    for (std::size_t i = 0; i < path.size(); ++i)
    {
        const Vector3 along  = glm::normalize(path[std::min(i + 1, path.size() - 1)] - path[i > 0 ? i - 1 : 0]);
        const Vector3 side   = glm::normalize(glm::cross(std::abs(along.z) > 0.9f ? Up : Forward, along));
        const Vector3 across = glm::cross(side, along);
        AddRing(sides, [&](float angle) {
            const Vector3 spoke = side * std::cos(angle) + across * std::sin(angle);
            return MeshVertex{ .position = path[i] + spoke * radius, .normal = spoke };
        });
        if (i > 0)
            JoinRings(sides);
    }
}

void Turner::EndPart()
{
    const auto count = static_cast<std::uint32_t>(m_Mesh.indices.size());
    m_Mesh.subMeshes.push_back({ m_PartStart, count - m_PartStart });
    m_PartStart = count;
}
