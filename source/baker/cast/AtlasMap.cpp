/*
 * Finds which point of the resting models each texel of an atlas shows, so that painters can
 * colour by place instead of by texture coordinate. The constructor draws the sculptures'
 * triangles into texture space and blends place, normal and openness from their corners; Paint
 * then hands the stored texels to a painter. Get keeps one map for each sculpted atlas for the
 * life of the program, and the maps are only read after construction.
 */
#include "baker/cast/AtlasMap.h"

#include "baker/cast/Gear.h"
#include "baker/painting/Painting.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float MarginTexels = 2.5f;

// The order of the sculptures matters where they share texels: the first triangle whose surface
// covers a texel keeps it.
std::vector<Sculpture> SculptFor(Atlas atlas)
{
    using enum Gear::Role;
    constexpr Detail Near = Detail::Near;
    switch (atlas)
    {
    case Atlas::Kit:
        return { Body::SculptClothes(Near),       Gear::SculptCap(Near),
                 Gear::SculptHelmet(Near),        Gear::SculptHelmetStraps(Near),
                 Gear::SculptHat(Near),           Gear::SculptPads(Near, Batsman),
                 Gear::SculptPads(Near, Keeper),  Gear::SculptGloves(Near, Batsman),
                 Gear::SculptGloves(Near, Keeper) };
    case Atlas::Face: return { Body::SculptHead(Near) };
    case Atlas::Arms: return { Body::SculptArms(Near, Body::Hands::Bare) };
    case Atlas::Bat: return { Gear::SculptBat(Near) };
    case Atlas::Ball: return { Gear::SculptBall(Near) };
    case Atlas::Stumps: return { Gear::SculptStump(Near) };
    case Atlas::Hair:
    case Atlas::Beards:
    case Atlas::Count: break;  // painted flat
    }
    return {};
}

float Cross(Vector2 a, Vector2 b)
{
    return a.x * b.y - a.y * b.x;
}
}

AtlasMap::AtlasMap(Atlas atlas, const std::vector<Sculpture>& sculptures)
    : m_Size(GetSize(atlas))
    , m_Texels(static_cast<std::size_t>(m_Size.width) * static_cast<std::size_t>(m_Size.height))
{
    for (const Sculpture& sculpture : sculptures)
        for (std::size_t triangle = 0; triangle < sculpture.surfaces.size(); ++triangle)
            if (GetInfo(sculpture.surfaces[triangle]).atlas == atlas)
                AddTriangle(sculpture, triangle);
}

const AtlasMap& AtlasMap::Get(Atlas atlas)
{
    const auto            make = [](Atlas which) { return AtlasMap(which, SculptFor(which)); };
    // The first call builds all six maps, whichever atlas it asks for. Static initialisation runs
    // once, and other threads wait for it.
    static const AtlasMap kit = make(Atlas::Kit), face = make(Atlas::Face), arms = make(Atlas::Arms), bat = make(Atlas::Bat),
                          ball = make(Atlas::Ball), stumps = make(Atlas::Stumps);
    switch (atlas)
    {
    case Atlas::Face: return face;
    case Atlas::Arms: return arms;
    case Atlas::Bat: return bat;
    case Atlas::Ball: return ball;
    case Atlas::Stumps: return stumps;
    default: return kit;
    }
}

void AtlasMap::AddTriangle(const Sculpture& sculpture, std::size_t triangle)
{
    std::array<const MeshVertex*, 3> corners{};
    std::array<Vector2, 3>           at{};
    for (std::size_t i = 0; i < corners.size(); ++i)
    {
        corners[i] = &sculpture.mesh.vertices[sculpture.mesh.indices[triangle * 3 + i]];
        // Texel centres fall on whole numbers: in a width of 1024, a coordinate of 0.5 becomes
        // 511.5, halfway between texels 511 and 512.
        at[i]      = corners[i]->texture * Vector2(m_Size.width, m_Size.height) - 0.5f;
    }
    const float area = Cross(at[1] - at[0], at[2] - at[0]);
    // Such a triangle covers no texel, and its area is a divisor below.
    if (std::abs(area) < 1e-6f)
        return;

    // How far outside, in shares of the corners, still counts as margin.
    const float longest = std::max({ glm::distance(at[0], at[1]), glm::distance(at[1], at[2]), glm::distance(at[2], at[0]) });
    // The cross product is twice the triangle's area, so dividing it by the longest side gives the
    // smallest height. A height of 10 texels makes the margin 0.25; the floor of 0.5 stops slivers
    // from getting margins above 5.
    const float margin  = MarginTexels / std::max(std::abs(area) / longest, 0.5f);

    const Vector2 low = glm::max(glm::min(glm::min(at[0], at[1]), at[2]) - MarginTexels, Vector2(0));
    const Vector2 high =
        glm::min(glm::max(glm::max(at[0], at[1]), at[2]) + MarginTexels, Vector2(m_Size.width - 1, m_Size.height - 1));
    for (int y = static_cast<int>(low.y); y <= static_cast<int>(high.y); ++y)
        for (int x = static_cast<int>(low.x); x <= static_cast<int>(high.x); ++x)
        {
            const Vector2 offset = Vector2(x, y) - at[0];
            // Dividing by the signed area makes the shares positive inside the triangle for either
            // winding.
            const float   b      = Cross(offset, at[2] - at[0]) / area;
            const float   c      = Cross(at[1] - at[0], offset) / area;
            const float   a      = 1 - b - c;
            const float   inside = std::min({ a, b, c });
            if (inside < -margin)
                continue;

            Texel& texel =
                m_Texels[static_cast<std::size_t>(y) * static_cast<std::size_t>(m_Size.width) + static_cast<std::size_t>(x)];
            const Texel::Use use = inside >= -1e-4f ? Texel::Use::Surface : Texel::Use::Margin;
            // Relies on the order of Texel::Use: a surface replaces a margin, a margin replaces
            // nothing, and among equals the first one stays.
            if (use <= texel.use)
                continue;

            const auto blend = [&](auto value) {
                // In the margin at least one share is negative, so values continue past the edge
                // with the same slope and colours don't break there.
                return value(*corners[0]) * a + value(*corners[1]) * b + value(*corners[2]) * c;
            };
            texel.place    = blend([](const MeshVertex& vertex) { return vertex.position; });
            texel.normal   = glm::normalize(blend([](const MeshVertex& vertex) { return vertex.normal; }));
            texel.openness = blend([](const MeshVertex& vertex) { return static_cast<float>(vertex.surface[0]) / 255; });
            texel.surface  = sculpture.surfaces[triangle];
            texel.use      = use;
        }
}

ImageData AtlasMap::Paint(const std::function<Vector3(const Texel&)>& paintTexel) const
{
    ImageData image(m_Size.width, m_Size.height);
    for (int y = 0; y < m_Size.height; ++y)
        for (int x = 0; x < m_Size.width; ++x)
        {
            const Texel& texel =
                m_Texels[static_cast<std::size_t>(y) * static_cast<std::size_t>(m_Size.width) + static_cast<std::size_t>(x)];
            // Unused texels get their neighbour's colour, because they are visible when the texture is drawn small.
            const ::Paint spare = x > 0 ? GetPixel(image, x - 1, y) : y > 0 ? GetPixel(image, x, y - 1) : ::Paint(0.5f);
            // The loops must go right and down, because the spare colour is read from pixels
            // already set. Only the very first pixel can fall back to grey. Margin texels are
            // painted like the surface.
            SetPixel(image, x, y, texel.use == Texel::Use::Nothing ? spare : paintTexel(texel));
        }
    return image;
}
