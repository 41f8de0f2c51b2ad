#pragma once

#include "baker/painting/Painting.h"
#include "engine/Random.h"
#include "engine/drawing/MeshData.h"

// Pairs of neighbours, painted once and seated everywhere. The first of them support the home side, the next the guests, and the
// others just like cricket.
inline constexpr int CrowdPairs = 32, HomePairs = 12, GuestPairs = 9;

// Spectators: cards that show two neighbours each. The shader "Crowd" lets them sit, clap and leap.
class Crowd
{
public:
    // `place` is the seat's floor; they look at the middle of the field. How far they lean back is in metres at their heads: from
    // above, upright cards would be too thin to see, and the stands empty.
    void AddPair(Vector3 place, float turnDegrees, float sun, float leansBack = 0);

    // Seats in a row along a circle, with gaps where nobody came.
    void AddRow(float fromDegrees, float toDegrees, float radius, float height, float sun, bool hasAisle);

    // Anywhere on a slope between two radii: people on grass.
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

// All pairs in three moods, in the colours that they wear for home and guests.
ImageData PaintCrowd(Paint home, Paint guests);
// How much of the home colour each of its texels has, in red, and how much of the guests', in green.
ImageData PaintCrowdShares();
