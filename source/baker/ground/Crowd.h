#pragma once

#include "baker/painting/Painting.h"
#include "engine/Random.h"
#include "engine/drawing/MeshData.h"

// The crowd consists of painted pairs, which are repeated. The first ones support the home side, the next ones the guests, and
// the others neither.
inline constexpr int CrowdPairs = 32, HomePairs = 12, GuestPairs = 9;

// The spectators: each card shows two people. The shader "Crowd" lets them sit, clap and jump.
class Crowd
{
public:
    // `place` is the floor of the seat; people look at the middle of the field. `leansBack` is in metres at their heads: seen
    // from above, upright cards would be too thin, and the stands would look empty.
    void AddPair(Vector3 place, float turnDegrees, float sun, float leansBack = 0);

    // Adds a row along a circle, with empty seats in between.
    void AddRow(float fromDegrees, float toDegrees, float radius, float height, float sun, bool hasAisle);

    // Places people at random on a slope between two radii, as on grass.
    void Scatter(int pairs, float fromDegrees, float toDegrees, Vector2 near, Vector2 far);

    MeshData Build() const;

private:
    struct Pair
    {
        Vector3      place, right, toHead;
        std::uint8_t look, phase, sun, shade;
    };
    std::vector<Pair> m_Pairs;
    Random            m_Random{ 99 };
};

// Paints all pairs in three moods, with these colours for home and guest supporters.
ImageData PaintCrowd(Paint home, Paint guests);
// How much of the home colour (red) and the guests' colour (green) each texel has.
ImageData PaintCrowdShares();
