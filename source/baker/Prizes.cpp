// What stands in showcases and on the cards of the menus: a trophy, and a ball as one sees it from very near.

#include "baker/Recipe.h"
#include "engine/drawing/MeshFile.h"

namespace
{
struct ProfilePoint
{
    float height, radius;
};

// Each call adds a part with a material of its own, in the order of the calls.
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

void Turner::AddRing(int sides, const std::function<MeshVertex(float angle)>& at)
{
    for (int side = 0; side <= sides; ++side)
    {
        MeshVertex vertex = at(2 * Pi * static_cast<float>(side) / static_cast<float>(sides));
        vertex.texture.x  = static_cast<float>(side) / static_cast<float>(sides);
        vertex.surface    = { 255, 255, 0, 0 };  // all of it shines as its material does
        m_Mesh.vertices.push_back(vertex);
    }
}

// The last two, with their outsides out.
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
        // Square to the way from the point before to the point behind, except where the profile has an edge.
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

// 40 cm high: gold on a dark wooden foot.
MeshData MakeTrophy()
{
    constexpr ProfilePoint Cup[]  = { { 0.09f, 0.062f },  { 0.1f, 0.062f },   { 0.108f, 0.045f }, { 0.12f, 0.024f },
                                      { 0.145f, 0.016f }, { 0.165f, 0.027f }, { 0.178f, 0.027f }, { 0.195f, 0.018f },
                                      { 0.215f, 0.034f }, { 0.24f, 0.068f },  { 0.275f, 0.092f }, { 0.32f, 0.104f },
                                      { 0.385f, 0.112f }, { 0.396f, 0.118f }, { 0.402f, 0.116f }, { 0.396f, 0.106f },
                                      { 0.32f, 0.094f },  { 0.26f, 0.07f },   { 0.235f, 0 } };
    constexpr ProfilePoint Foot[] = { { 0, 0.09f }, { 0.072f, 0.08f }, { 0.072f, 0.08f }, { 0.09f, 0.07f }, { 0.09f, 0 } };

    Turner turner;
    turner.AddTurned(Cup, 40);
    for (const float side : { -1.f, 1.f })
    {
        std::vector<Vector3> handle;
        for (int i = 0; i <= 16; ++i)
        {
            const float angle = Pi * (static_cast<float>(i) / 16 - 0.5f);
            handle.emplace_back(side * (0.098f + 0.075f * std::cos(angle)), 0.305f + 0.06f * std::sin(angle), 0);
        }
        turner.AddRod(handle, 0.009f, 10);
    }
    turner.EndPart();
    turner.AddTurned(Foot, 40);
    turner.EndPart();
    return turner.Finish();
}

// 7.2 cm across, with every stitch of its seam.
MeshData MakeNearBall()
{
    constexpr float Radius   = 0.036f;
    constexpr int   Rows     = 32;
    constexpr int   Stitches = 48;  // in each row
    // Thicker than real ones, which a small picture would lose.
    constexpr float ThreadRadius = 0.0011f;

    std::vector<ProfilePoint> profile;
    for (int row = 0; row <= Rows; ++row)
    {
        const float angle = Pi * (static_cast<float>(row) / Rows - 0.5f);
        profile.push_back({ Radius * std::sin(angle), Radius * std::cos(angle) });
    }
    Turner turner;
    turner.AddTurned(profile, 64);
    turner.EndPart();

    for (const float height : { -0.0062f, -0.0022f, 0.0022f, 0.0062f })
        for (int stitch = 0; stitch < Stitches; ++stitch)
        {
            const float          radius = std::sqrt(Radius * Radius - height * height);
            std::vector<Vector3> thread;
            for (const float part : { 0.1f, 0.35f, 0.65f })
            {
                const float angle = 2 * Pi * (static_cast<float>(stitch) + part) / Stitches;
                const float lean  = (height > 0 ? 1.f : -1.f) * (part - 0.35f) * 0.003f;
                thread.emplace_back(std::cos(angle) * radius, height + lean, std::sin(angle) * radius);
            }
            turner.AddRod(thread, ThreadRadius, 6);
        }
    turner.EndPart();
    return turner.Finish();
}

void BakePrizes(Baking& baking)
{
    baking.Write("Models/Prizes/Trophy.mesh", WriteMesh(MakeTrophy()));
    baking.Write("Models/Prizes/NearBall.mesh", WriteMesh(MakeNearBall()));
}

const Recipe s_Prizes({ .names = { "Prizes" }, .bake = &BakePrizes });
}
