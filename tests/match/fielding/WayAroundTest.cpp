#include "match/fielding/WayAround.h"

#include <gtest/gtest.h>

#include <vector>

TEST(WayAround, LeadsPastWhateverStandsThereAndArrives)
{
    constexpr float Step = 0.05f, Arrived = 0.1f, LongestDetour = 3, Rounding = 0.02f;
    struct Case
    {
        const char*           name;
        Vector3               from, to;
        std::vector<Obstacle> obstacles;
    };
    const Obstacle wicket{ { 0, 0, 10 }, 0.45f };
    const Case     cases[] = {
        { "an umpire right in the way", { 0, 0, -20 }, { 0, 0, 0 }, { { { 0, 0, -12 } } } },
        { "a keeper to the front of his wicket", { 0, 0, 12 }, { 0, 0, 9.28f }, { wicket } },
        { "between a batsman and his wicket", { -9, 0, 9.4f }, { 9, 0, 9.4f }, { wicket, { { 0.35f, 0, 8.8f } } } },
        { "three shoulder to shoulder", { 0, 0, 0 }, { 0, 0, 9 }, { { { -1, 0, 5 } }, { { 0, 0, 5 } }, { { 1, 0, 5 } } } },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        Vector3 place = c.from;
        float   way   = 0;
        for (; glm::distance(place, c.to) > Arrived && way < glm::distance(c.from, c.to) + LongestDetour; way += Step)
        {
            place = MoveTowards(place, FindWayAround(place, c.to, c.obstacles), Step);
            for (const Obstacle& one : c.obstacles)
                ASSERT_GT(glm::distance(place, one.place), one.radius - Rounding);
        }
        EXPECT_LE(glm::distance(place, c.to), Arrived);
    }
}
