/*
 * Scatters trees behind the low parts of a ground and adds their beams and quads to site.masonry.
 * BuildTrees walks along the arc of each low stand, and AddTree turns each spot into a trunk with
 * one or two bumpy crowns, or into a palm with a ring of fronds, as site.plan.trees says. One
 * generator with a fixed seed is handed down by reference through the whole walk, so one draw more
 * or less changes the trees after it.
 */
#include "baker/ground/Site.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace
{
// A tree's crown: a ball with bumps, and smooth light around it.
void AddCrown(Site& site, Vector3 center, Vector3 radii, Paint leaves, Random& random)
{
    constexpr int   Columns = 10, Rows = 6;
    constexpr float Bumps = 0.13f;

    // The corners are drawn once and shared by neighbouring quads; bumps drawn for each quad would
    // tear gaps into the crown. Rows + 1 rings make Rows bands. In the first and last ring the
    // cosine is 0, so their ten corners meet at a pole.
    std::array<std::array<Vector3, Columns>, Rows + 1> places;
    for (int row = 0; row <= Rows; ++row)
        for (int column = 0; column < Columns; ++column)
        {
            const float   bump      = random.Float(1 - Bumps, 1 + Bumps);
            const float   elevation = Pi * static_cast<float>(row) / Rows - Pi / 2;
            // Odd rings are turned by half a column, which is 18 degrees.
            const Vector3 spoke     = AtTurn(360.0f * (static_cast<float>(column) + (row % 2 ? 0.5f : 0)) / Columns,
                                             std::cos(elevation), std::sin(elevation));
            places[row][column]     = center + spoke * radii * Vector3(bump, 1, bump);
        }
    for (int row = 0; row < Rows; ++row)
        for (int column = 0; column < Columns; ++column)
        {
            // Column 9 joins column 0 again, which closes the ball.
            const int next = (column + 1) % Columns;
            site.masonry.AddQuad(places[row][next], places[row][column], places[row + 1][column], places[row + 1][next],
                                 { .paint  = leaves * random.Float(0.92f, 1.08f),
                                   .sky    = 0.45f + 0.55f * static_cast<float>(row) / Rows,
                                   .middle = center - Up * (radii.y * 0.3f) });
        }
}

// Leaflets hang from both sides of the rib, so one side is brighter than the other.
void AddFrond(Site& site, Vector3 top, float turn, float lift, Paint leaves)
{
    // Points along the rib, measured from the top of the trunk. The lift grows with the reach: 0.2
    // puts the tip at -1.2 + 0.2 * 4.5 = -0.3. The last width is 0, so the leaflets end in a
    // point.
    constexpr std::array<float, 4> Reaches{ 0, 1.7f, 3.2f, 4.5f }, Heights{ 0, 0.75f, 0.35f, -1.2f },
        Widths{ 0.15f, 0.8f, 0.65f, 0 };

    for (const float side : { -1.0f, 1.0f })
    {
        const Vector3 out  = AtTurn(turn + 90 * side, 1, 0);
        const auto    rib  = [&](std::size_t i) { return top + AtTurn(turn, Reaches[i], Heights[i] + lift * Reaches[i]); };
        const auto    edge = [&](std::size_t i) { return rib(i) + (out - Up * 0.8f) * Widths[i]; };
        for (std::size_t i = 0; i + 1 < Reaches.size(); ++i)
            site.masonry.AddQuad(
                rib(i), edge(i), edge(i + 1), rib(i + 1),
                { .paint = leaves, .sky = 0.55f + 0.15f * static_cast<float>(i), .normal = glm::normalize(Up * 0.8f + out) });
    }
}

void AddPalm(Site& site, Vector3 foot, Random& random)
{
    constexpr int Fronds = 11;
    const Vector3 top    = foot + Vector3(random.Float(-1.2f, 1.2f), random.Float(9, 13), random.Float(-1.2f, 1.2f));
    site.masonry.AddBeam(foot, top, 0.4f, { .paint = FromHex(0x8E7658) });
    // Fronds are 32.7 degrees apart, so a shift of up to 12 each way can't make two of them change
    // places.
    for (int i = 0; i < Fronds; ++i)
        AddFrond(site, top, 360.0f * static_cast<float>(i) / Fronds + random.Float(-12, 12), i % 2 ? 0.2f : -0.25f,
                 FromHex(0x4E8A3E) * random.Float(0.8f, 1.2f));
}

void AddTree(Site& site, Vector3 foot, Random& random)
{
    const Paint leaves =
        glm::mix(FromHex(0x33602F), random.Part() < 0.2f ? FromHex(0xA39A3A) : FromHex(0x5F8C3E), random.Part());
    const float size = random.Float(0.65f, 1.3f);
    switch (site.plan.trees)
    {
    case TreeKind::None: break;
    case TreeKind::Palm: AddPalm(site, foot, random); break;
    case TreeKind::Tall:
        site.masonry.AddBeam(foot, foot + Up * 4.0f, 0.5f, { .paint = FromHex(0x6B5642) });
        // The trunk keeps its height while the crown is scaled. The crown's lower end is at 2 *
        // size, between 1.3 and 2.6, so it hides the trunk's top at 4.
        AddCrown(site, foot + Up * (8.5f * size), Vector3(1.9f, 6.5f, 1.9f) * size, leaves * 0.85f, random);
        break;
    case TreeKind::Round:
        site.masonry.AddBeam(foot, foot + Up * 5.0f, 0.6f, { .paint = FromHex(0x6B5642) });
        AddCrown(site, foot + Up * (7.5f * size), Vector3(4.2f, 3.4f, 4.2f) * size, leaves, random);
        AddCrown(site, foot + Vector3(1.8f, 9.6f, 0.6f) * size, Vector3(2.7f, 2.3f, 2.7f) * size, leaves * 1.08f, random);
        break;
    }
}
}

void BuildTrees(Site& site)
{
    constexpr float StepDegrees = 2.6f, BehindBank = StandsRadius + 27;
    if (site.plan.trees == TreeKind::None)
        return;

    site.masonry.SetPlace();
    Random random(5);
    for (const StandPlan& stand : site.plan.stands)
    {
        // Only palms are high enough to be seen behind a terrace and its building.
        const bool isLow = stand.kind == StandKind::Bank || stand.kind == StandKind::Nothing ||
                           (stand.kind == StandKind::Terrace && site.plan.trees == TreeKind::Palm);
        // Steps are 1.3 to 4.7 degrees. A stand that isn't low ends the loop at once, without a
        // draw.
        for (float turn = stand.from + 1; isLow && turn < stand.to; turn += StepDegrees * random.Float(0.5f, 1.8f))
            AddTree(site, AtTurn(turn, BehindBank + random.Float(0, 16), stand.kind == StandKind::Bank ? 4 : 0), random);
    }
}
