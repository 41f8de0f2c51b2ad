/*
 * Collects pairs of spectators and turns them into one mesh of cards. AddRow and Scatter choose
 * places and call AddPair, which fixes the look and the random bytes of a pair; Build only reads
 * the list. One generator with a fixed seed serves all of them, so the order of the calls decides
 * who sits where.
 */
#include "baker/ground/Crowd.h"

#include "baker/ground/Masonry.h"
#include "baker/painting/Noise.h"

#include <cmath>

namespace
{
constexpr float CardWidth  = 1.1f;
constexpr float EmptySeats = 0.07f;
constexpr float InTheOpen  = 0.6f;  // how far people on open slopes lean back

// Supporters of a side sit together, so that their blocks have a visible colour from across the field. An even mixture would
// look grey.
int ChoosePair(Vector3 place, Random& random)
{
    constexpr float BlockMetres = 13, HomeFrom = 0.53f, GuestsUpTo = 0.42f, AmongOthers = 0.2f;

    const float block = CloudNoise(place / BlockMetres, 2);
    // A fifth sit anywhere, and where the noise is between 0.42 and 0.53 the supporters mix. Above
    // that sits the home side, below it the guests.
    if (random.Part() < AmongOthers || (block > GuestsUpTo && block < HomeFrom))
        return random.Int(0, CrowdPairs);
    return block >= HomeFrom ? random.Int(0, HomePairs) : random.Int(HomePairs, HomePairs + GuestPairs);
}
}

void Crowd::AddPair(Vector3 place, float turnDegrees, float sun, float leansBack)
{
    const auto byte = [&] { return static_cast<std::uint8_t>(m_Random.Int(0, 256)); };
    m_Pairs.push_back({ place, AtTurn(turnDegrees + 90, 1, 0), AtTurn(turnDegrees, leansBack, 0),
                        static_cast<std::uint8_t>(ChoosePair(place, m_Random)), byte(),
                        static_cast<std::uint8_t>(Clamp01(sun) * 255), byte() });
}

void Crowd::AddRow(float fromDegrees, float toDegrees, float radius, float height, float sun, bool hasAisle)
{
    constexpr float SeatPair = 1.02f;
    // Rounded down: 10 degrees at 80 m are about 14 m, which gives 13 pairs. A row shorter than
    // one pair stays empty.
    const int       count    = static_cast<int>((toDegrees - fromDegrees) * RadiansPerDegree * radius / SeatPair);
    for (int i = 0; i < count; ++i)
    {
        // The aisle takes the place of the middle pair.
        if ((hasAisle && i == count / 2) || m_Random.Part() < EmptySeats)
            continue;
        // Moves a pair by up to 0.08 of its seat, so that rows don't look ruled.
        const float part = (static_cast<float>(i) + 0.5f + m_Random.Float(-0.08f, 0.08f)) / static_cast<float>(count);
        const float turn = glm::mix(fromDegrees, toDegrees, part);
        AddPair(AtTurn(turn, radius, height), turn, sun, InTheOpen);
    }
}

void Crowd::Scatter(int pairs, float fromDegrees, float toDegrees, Vector2 near, Vector2 far)
{
    for (int i = 0; i < pairs; ++i)
    {
        const float   turn = m_Random.Float(fromDegrees, toDegrees), chance = m_Random.Part();
        // Squaring draws people towards `near`: a chance of 0.5 lands a quarter of the way up.
        const Vector2 place = glm::mix(near, far, chance * chance);  // more people sit near the boundary
        AddPair(AtTurn(turn, place.x, place.y), turn, 0.95f, InTheOpen);
    }
}

MeshData Crowd::Build() const
{
    constexpr float SectionMetres = 15;

    MeshData mesh;
    mesh.sectionMetres = SectionMetres;
    for (const Pair& pair : m_Pairs)
    {
        // The four corners of a pair follow each other, so its two triangles count from here.
        const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
        for (const Vector2 corner : { Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0) })
        {
            MeshVertex vertex;
            vertex.position = pair.place + pair.right * ((corner.x - 0.5f) * CardWidth) + pair.toHead * corner.y;
            vertex.texture  = corner;
            vertex.surface  = { pair.look, pair.phase, pair.sun, pair.shade };
            mesh.vertices.push_back(vertex);
        }
        for (const std::uint32_t next : { 0u, 1u, 2u, 0u, 2u, 3u })
            mesh.indices.push_back(first + next);
    }
    mesh.subMeshes = { { 0, static_cast<std::uint32_t>(mesh.indices.size()) } };
    return mesh;
}
