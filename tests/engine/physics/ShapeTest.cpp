/*
 * Tests the geometry below the physics without an engine: when two moving shapes first touch, and
 * how far apart they are. A Motion is a pose at the start and one at the end, and Sweep gives the
 * part of it, from 0 to 1, at which the shapes meet. The first test compares this with values
 * worked out by hand, the second one aims thousands of random balls at turning shapes and checks
 * the result with MeasureGap.
 */
#include "engine/physics/Shape.h"
#include "engine/Random.h"
#include "engine/physics/TriangleMesh.h"

#include <gtest/gtest.h>

namespace
{
// A shape is a core of half sizes with a radius around it: no core makes a ball, a core along one
// axis a capsule, and a radius of 0 a box with sharp edges.
constexpr Shape Ball{ Zero, 0.05f };

// A flat square of two triangles, 2 m wide, that faces up.
const TriangleMesh& GetSquare()
{
    // 0, 0, 1 names a corner twice and so has no area, and 7, 8, 9 point past the four vertices.
    // Neither may do harm.
    static const std::uint32_t indices[] = { 0, 1, 2, 0, 2, 3, 0, 0, 1, 7, 8, 9 };  // the last two are no triangles
    static const TriangleMesh  square({ { -1, 0, -1 }, { -1, 0, 1 }, { 1, 0, 1 }, { 1, 0, -1 } }, indices);
    return square;
}

// The same pose at both ends, for a shape that doesn't move in the sweep.
Motion Still(Vector3 position, Quaternion rotation = NoRotation)
{
    return { { position, rotation }, { position, rotation } };
}

Motion Straight(Vector3 from, Vector3 to)
{
    return { { from, NoRotation }, { to, NoRotation } };
}
}

TEST(Shape, SweepFindsTheFirstTouch)
{
    struct Case
    {
        const char*          name;
        Shape                first;
        Motion               firstMotion;
        Shape                second;
        Motion               secondMotion;
        // Empty if the shapes never touch. The normal points from the second shape to the first.
        std::optional<float> part;
        Vector3              normal = Up;
    };
    const Shape      box{ { 1, 1, 1 } };
    const Shape      sphere{ Zero, 1 };
    const Shape      capsule{ { 0, 1, 0 }, 0.5f };
    const Shape      mesh{ Zero, 0, &GetSquare() };
    // Lays the capsule along the x axis, so that the ball meets its side at 0.5 and not its end at
    // 1.5.
    const Quaternion quarter = FromEulerDegrees({ 0, 0, 90 });

    // Most ways are chosen so that the touch falls in the middle. Onto the box the centre goes
    // from 2.05 to 0.05 and touches at 1 + 0.05 = 1.05, which is part 0.5. Shapes that overlap at
    // the start give 0. The near misses are narrow: 1.06 passes the side by 1 cm, and 1.051 slides
    // 1 mm above the top.
    const Case cases[] = {
        { "onto a box", Ball, Straight({ 0, 2.05f, 0 }, { 0, 0.05f, 0 }), box, Still(Zero), 0.5f },
        { "through a box in one go", Ball, Straight({ 0, 101.05f, 0 }, { 0, -98.95f, 0 }), box, Still(Zero), 0.5f },
        { "past a box", Ball, Straight({ 1.06f, 3, 0 }, { 1.06f, -3, 0 }), box, Still(Zero), {} },
        { "away from a box", Ball, Straight({ 0, 2, 0 }, { 0, 3, 0 }), box, Still(Zero), {} },
        { "along a box", Ball, Straight({ -0.9f, 1.051f, 0 }, { 0.9f, 1.051f, 0 }), box, Still(Zero), {} },
        { "out of a box", Ball, Straight({ 0, 0.5f, 0 }, { 0, 5, 0 }), box, Still(Zero), 0.0f },
        { "a box comes to the ball", Ball, Still({ 0, 2.05f, 0 }), box, Straight(Zero, { 0, 2, 0 }), 0.5f },
        { "a box flees", Ball, Straight({ 0, 2, 0 }, { 0, 1, 0 }), box, Straight(Zero, { 0, -1, 0 }), {} },
        { "onto a sphere", Ball, Straight({ 3.05f, 0, 0 }, { -0.95f, 0, 0 }), sphere, Still(Zero), 0.5f, Right },
        { "onto a capsule's end", Ball, Straight({ 0, 2.55f, 0 }, { 0, 0.55f, 0 }), capsule, Still(Zero), 0.5f },
        { "onto a lying capsule", Ball, Straight({ 0, 1.55f, 0 }, { 0, -0.45f, 0 }), capsule, Still(Zero, quarter), 0.5f },
        { "onto a mesh", Ball, Straight({ 0.5f, 1.05f, 0 }, { 0.5f, -0.95f, 0 }), mesh, Still(Zero), 0.5f },
        { "onto a mesh's back", Ball, Straight({ 0.5f, -1.05f, 0 }, { 0.5f, 0.95f, 0 }), mesh, Still(Zero), 0.5f, -Up },
        { "past a mesh", Ball, Straight({ 1.06f, 1, 0 }, { 1.06f, -1, 0 }), mesh, Still(Zero), {} },
        { "a capsule onto a box", capsule, Straight({ 0, 3.5f, 0 }, { 0, 1.5f, 0 }), box, Still(Zero), 0.5f },
        { "a box onto a mesh", box, Straight({ 0, 2, 0 }, { 0, 0, 0 }), mesh, Still(Zero), 0.5f },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        const std::optional<Impact> impact = Sweep(c.first, c.firstMotion, c.second, c.secondMotion);
        // An ASSERT, as the lines below read both values once there is an impact.
        ASSERT_EQ(impact.has_value(), c.part.has_value());
        if (!impact)
            continue;
        EXPECT_NEAR(impact->part, *c.part, 0.0002f);
        EXPECT_LT(glm::distance(impact->gap.normal, c.normal), 0.001f);
    }
}

// Balls that aim at places on a turning bat must touch it, and not before they are there.
TEST(Shape, NothingSlipsThroughASwingingBat)
{
    const Shape bat{ { 0.06f, 0.45f, 0.02f } };
    // The radius gives the flat square a thickness of 2 cm to each side.
    const Shape mesh{ Zero, 0.02f, &GetSquare() };
    Random      random(7);
    for (int i = 0; i < 20000; ++i)
    {
        const Shape&     second = i % 2 ? bat : mesh;
        const Quaternion before = FromEulerDegrees(random.OnUnitSphere() * 180.0f);
        // Turns by up to half a radian around any axis, in the time of one flight.
        const Quaternion after  = glm::angleAxis(random.Float(-0.5f, 0.5f), random.OnUnitSphere()) * before;
        const Motion     swing{ { random.OnUnitSphere() * 0.2f, before }, { random.OnUnitSphere() * 0.2f, after } };

        const float   meets  = random.Part();
        // A place within the second shape, in its own space: on the square, or in the middle plane
        // of the bat.
        const Vector3 inside = second.mesh ? Vector3(random.Float(-1, 1), 0, random.Float(-1, 1))
                                           : second.halfSize * Vector3(random.Float(-1, 1), random.Float(-1, 1), 0);
        const Vector3 target = swing.At(meets).ToWorld(inside);
        const Vector3 way    = random.OnUnitSphere() * 0.36f;  // 45 m/s for 8 ms
        // The way is laid so that the ball's centre is at the target exactly at the part "meets":
        // with 0.25, a quarter of the way lies before it and three quarters behind.
        const Motion  flight = Straight(target - way * meets, target + way * (1 - meets));

        const std::optional<Impact> impact = Sweep(Ball, flight, second, swing);
        ASSERT_TRUE(impact) << i;
        // At "meets" the centre is inside the shape, so the first touch can't come later.
        EXPECT_LE(impact->part, meets + 0.001f) << i;
        // Both shapes are put where they are at the impact, and there they must just touch.
        const std::optional<Gap> gap = MeasureGap(Ball, flight.At(impact->part), second, swing.At(impact->part), 1);
        ASSERT_TRUE(gap) << i;
        EXPECT_LE(gap->distance, 0.0002f) << i;
        // Only a ball that starts in the shape may be deeper in it than the tolerance.
        EXPECT_TRUE(impact->part == 0 || gap->distance >= -0.0001f) << i;
    }
}
