#include "engine/Math.h"

#include <gtest/gtest.h>

TEST(Math, EulerAnglesTurnTheWayTheWorldDoes)
{
    struct Case
    {
        const char* name;
        Vector3     pitchYawRoll;
        Vector3     forward;
    };
    const Case cases[] = {
        { "yaw turns forward to the right", { 0, 90, 0 }, Right },
        { "pitch looks down", { 90, 0, 0 }, -Up },
        { "roll keeps the direction", { 0, 0, 30 }, Forward },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        const Quaternion rotation = FromEulerDegrees(c.pitchYawRoll);
        EXPECT_LT(glm::distance(rotation * Forward, c.forward), 1e-5f);
        EXPECT_GT(std::abs(glm::dot(rotation, FromEulerDegrees(ToEulerDegrees(rotation)))), 0.9999f);
    }
    EXPECT_LT(glm::distance(LookRotation({ 3, 4, 5 }) * Forward, glm::normalize(Vector3(3, 4, 5))), 1e-5f);
}
