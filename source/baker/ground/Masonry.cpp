/*
 * Collects quads with their finishes and turns them into a mesh whose light is baked into the
 * vertex colours. Walls, boxes, beams and arcs all end in AddQuad, which moves the corners from
 * local axes to the ground with the place set last. Build then lights the stored pieces for a
 * given SiteLight and leaves them unchanged, so it can run once for day and again for night.
 */
#include "baker/ground/Masonry.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float GlowStrength  = 1.6f;
constexpr float SectionMetres = 30;

// Surroundings blend from ground to sky as the normal turns up; a wall gets half of each. By day
// the sun counts by its angle, and a face turned away gets none. At night the direction is
// ignored.
Paint GetLight(const SiteLight& light, const Finish& finish, Vector3 normal)
{
    const Paint around = glm::mix(light.ground, light.sky, normal.y * 0.5f + 0.5f);
    if (light.isNight)  // four towers reach every side
        return (light.sun * (0.35f + 0.65f * finish.sun) * (0.35f + 0.3f * std::max(0.0f, normal.y)) + around) *
               (finish.sky * finish.lamps);
    return light.sun * std::max(0.0f, glm::dot(normal, light.toSun)) * finish.sun + around * finish.sky;
}

// The foot of a wall gets less of the sky than its top.
float GetShade(const Finish& finish, Vector3 normal, float height)
{
    constexpr float AtFoot = 0.68f, OpenFrom = 11, Steep = 0.3f;
    const bool      isWall = finish.cladding == Cladding::Plain && std::abs(normal.y) < Steep;
    // A plain wall gets 0.68 at the ground, 0.84 at 5.5 m and the full value from 11 m upwards.
    return isWall ? glm::mix(AtFoot, 1.0f, Clamp01(height / OpenFrom)) : 1;
}

// The shader squares the value and multiplies it by four.
std::uint8_t ToStored(float light)
{
    // Light of 4 is the most that fits: its root halved is 1, stored as 255. Light of 1 is stored
    // as 127. The root leaves finer steps for dark colours.
    return static_cast<std::uint8_t>(Clamp01(std::sqrt(std::max(0.0f, light)) / 2) * 255);
}
}

const SiteLight& GetSiteLight(bool isNight)
{
    static const SiteLight day{ glm::normalize(Vector3(-0.66f, 0.62f, -0.42f)), Paint(3.05f, 2.66f, 2.10f),
                                Paint(0.46f, 0.61f, 0.86f), Paint(0.27f, 0.31f, 0.15f), false };
    static const SiteLight night{ glm::normalize(Vector3(-0.2f, 0.9f, -0.3f)), Paint(1.18f, 1.30f, 1.48f),
                                  Paint(0.24f, 0.31f, 0.50f), Paint(0.17f, 0.23f, 0.17f), true };
    return isNight ? night : day;
}

// Direction 0 lies along positive z and 90 along positive x.
Vector3 AtTurn(float turnDegrees, float radius, float height)
{
    const float turn = turnDegrees * RadiansPerDegree;
    return Vector3(std::sin(turn) * radius, height, std::cos(turn) * radius);
}

// Holds for every piece added until the next call. Points are scaled first, then turned, then
// moved, so the scale doesn't affect the radius.
void Masonry::SetPlace(float turnDegrees, float radius, float scale)
{
    m_Place = glm::translate(Matrix4(1), AtTurn(turnDegrees, radius, 0));
    m_Place = glm::rotate(m_Place, turnDegrees * RadiansPerDegree, Up);
    m_Place = glm::scale(m_Place, Vector3(scale));
}

void Masonry::AddQuad(Vector3 lowerLeft, Vector3 lowerRight, Vector3 upperRight, Vector3 upperLeft, const Finish& finish)
{
    const Rectangle& texture = finish.texture;
    const float      right = texture.x + texture.width, bottom = texture.y + texture.height;
    Piece            piece{ { Corner{ lowerLeft, Up, { texture.x, bottom } }, Corner{ lowerRight, Up, { right, bottom } },
                              Corner{ upperRight, Up, { right, texture.y } }, Corner{ upperLeft, Up, { texture.x, texture.y } } },
                 finish };

    Vector3 normal = finish.normal;
    // A finish can bring its own normal, in local axes. Otherwise the corners decide: with x to
    // the right and y up, the quad faces negative z.
    if (normal == Zero)
        normal = glm::cross(upperLeft - lowerLeft, lowerRight - lowerLeft);
    // The first product vanishes when two corners coincide, as in a triangle whose left side has
    // no length. Measuring from the lower right corner gives the same facing.
    if (GetIsSamePlace(normal, Zero))
        normal = glm::cross(upperLeft - lowerRight, upperRight - lowerRight);
    normal = glm::normalize(Vector3(m_Place * Vector4(normal, 0)));
    for (Corner& corner : piece.corners)
    {
        corner.normal = normal;
        // For rounded shapes, normals point away from a middle. This has to come before the corner
        // is moved, because the middle is in local axes too.
        if (finish.middle)
            corner.normal = glm::normalize(Vector3(m_Place * Vector4(corner.place - *finish.middle, 0)));
        corner.place = Vector3(m_Place * Vector4(corner.place, 1));
    }
    m_Pieces.push_back(piece);
}

void Masonry::AddWall(Vector2 lowerLeft, Vector2 upperRight, float depth, const Finish& finish)
{
    AddQuad({ lowerLeft.x, lowerLeft.y, depth }, { upperRight.x, lowerLeft.y, depth }, { upperRight.x, upperRight.y, depth },
            { lowerLeft.x, upperRight.y, depth }, finish);
}

// Adds five faces; the underside is left open.
void Masonry::AddBox(Vector3 center, Vector3 halfSize, const Finish& finish)
{
    const auto at = [&](float x, float y, float z) { return center + halfSize * Vector3(x, y, z); };
    AddQuad(at(-1, -1, -1), at(1, -1, -1), at(1, 1, -1), at(-1, 1, -1), finish);
    AddQuad(at(1, -1, 1), at(-1, -1, 1), at(-1, 1, 1), at(1, 1, 1), finish);
    AddQuad(at(1, -1, -1), at(1, -1, 1), at(1, 1, 1), at(1, 1, -1), finish);
    AddQuad(at(-1, -1, 1), at(-1, -1, -1), at(-1, 1, -1), at(-1, 1, 1), finish);
    AddQuad(at(-1, 1, -1), at(1, 1, -1), at(1, 1, 1), at(-1, 1, 1), finish);
}

void Masonry::AddBeam(Vector3 from, Vector3 to, float width, const Finish& finish)
{
    const Vector3 along = glm::normalize(to - from);
    // A steep beam is nearly parallel to Up, and their product would be close to zero, so Forward
    // replaces it. The ends must differ, or there is no direction to normalize.
    const Vector3 side  = glm::normalize(glm::cross(along, std::abs(along.y) > 0.8f ? Forward : Up)) * (width / 2);
    const Vector3 up    = glm::normalize(glm::cross(side, along)) * (width / 2);
    for (const auto& [a, b] : { std::pair(side, up), std::pair(up, -side), std::pair(-side, -up), std::pair(-up, side) })
        AddQuad(from + a + b, to + a + b, to + a - b, from + a - b, finish);
}

// The quad is flat, so callers have to divide long arcs: 10 degrees at a radius of 100 m cut
// inwards to 99.6 m. The points are already in ground directions but still pass through the
// current place, which has to be the middle without a turn for them to hold.
void Masonry::AddArc(float fromDegrees, float toDegrees, Edge low, Edge high, const Finish& finish)
{
    AddQuad(AtTurn(fromDegrees, low.radius, low.height), AtTurn(toDegrees, low.radius, low.height),
            AtTurn(toDegrees, high.radius, high.height), AtTurn(fromDegrees, high.radius, high.height), finish);
}

MeshData Masonry::Build(const SiteLight& light) const
{
    MeshData mesh;
    mesh.sectionMetres = SectionMetres;
    // Each cladding gets a submesh even if no piece uses it, so a submesh's index equals the value
    // of its cladding.
    for (int cladding = 0; cladding < static_cast<int>(Cladding::Count); ++cladding)
    {
        const auto first = static_cast<std::uint32_t>(mesh.indices.size());
        for (const Piece& piece : m_Pieces)
        {
            const Finish& finish = piece.finish;
            if (static_cast<int>(finish.cladding) != cladding)
                continue;
            const float glow   = light.isNight ? finish.glow.night : finish.glow.day;
            const auto  corner = static_cast<std::uint32_t>(mesh.vertices.size());
            for (const Corner& from : piece.corners)
            {
                const Paint paint = glow > 0 ? finish.glow.paint.value_or(finish.paint) : finish.paint;
                // Paint is squared, so 0.5 reflects a quarter of the light. A glowing piece
                // ignores sun, sky and shade, and its glow, which has to lie between 0 and 1, also
                // goes into the alpha.
                const Paint color =
                    paint * paint *
                    (glow > 0 ? Paint(glow * GlowStrength)
                              : GetLight(light, finish, from.normal) * GetShade(finish, from.normal, from.place.y));
                MeshVertex vertex;
                vertex.position = from.place;
                vertex.normal   = from.normal;
                vertex.texture  = from.texture;
                vertex.color    = { ToStored(color.x), ToStored(color.y), ToStored(color.z),
                                    static_cast<std::uint8_t>(glow * 255) };
                mesh.vertices.push_back(vertex);
            }
            // This order makes the triangles face the way of the normal that AddQuad derives from
            // the corners.
            for (const std::uint32_t next : { 0u, 3u, 2u, 0u, 2u, 1u })
                mesh.indices.push_back(corner + next);
        }
        mesh.subMeshes.push_back({ first, static_cast<std::uint32_t>(mesh.indices.size()) - first });
    }
    return mesh;
}
