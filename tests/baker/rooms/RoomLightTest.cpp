#include "baker/rooms/RoomLight.h"

#include <gtest/gtest.h>

TEST(RoomLight, ALampLightsItsConeAndFurnitureThrowsItsOwnShadow)
{
    const RoomSolid plank{ .at = { 0, 0.2f, 0 }, .size = { 3, 0.05f, 0.6f }, .yaw = 45 };
    const RoomSolid disc{ .at = { 0, 0.2f, 0 }, .size = { 2, 0.05f, 2 }, .isRound = true };
    RoomSolid       glowing = disc;
    glowing.glow            = 1;

    struct Case
    {
        const char* name;
        RoomSolid   solid;
        Vector3     floor;
        bool        isLit;
    };
    const Case cases[] = {
        { "below a turned plank", plank, { 0.8f, 0, -0.8f }, false },
        { "beside it", plank, { 0.8f, 0, 0.8f }, true },
        { "below a round table", disc, { 0.9f, 0, 0 }, false },
        { "where a square one would have its corner", disc, { 0.95f, 0, 0.95f }, true },
        { "below what glows", glowing, Zero, true },
        { "outside the cone", disc, { 6, 0, 0 }, false },
    };
    for (const Case& c : cases)
    {
        const RoomLight light({ c.solid }, { { .at = { 0, 3, 0 } } }, Color{ 0, 0, 0, 1 });
        EXPECT_EQ(light.GetAt(c.floor, Up).r > 0.05f, c.isLit) << c.name;
    }
}
