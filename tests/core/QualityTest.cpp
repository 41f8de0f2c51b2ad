#include "core/quality/QualityIdentifier.h"

#include <gtest/gtest.h>

using QualityControl::DeviceInfo;
using QualityControl::QualityIdentifier;

TEST(Quality, FollowsChipMemoryAndScreen)
{
    struct Case
    {
        const char* why;
        DeviceInfo  device;
        int         level;
    };
    const Case cases[] = {
        { "newer than every known chip", { "Adreno (TM) 640", 6000, 2340, 1080 }, 5 },
        { "too little memory", { "Adreno (TM) 640", 3000, 2340, 1080 }, 0 },
        { "a weak model with a high number", { "Mali-T720", 6000, 1920, 1080 }, 0 },
        { "between two models", { "Adreno (TM) 504", 4000, 1920, 1080 }, 3 },
        { "a small screen, upright", { "Mali-G76", 6000, 690, 1400 }, 0 },
        { "a computer, whatever its window", { "NVIDIA GeForce GT 710/PCIe/SSE2", 3000, 640, 480 }, 5 },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.why);
        EXPECT_EQ(static_cast<int>(QualityIdentifier::GetLevel(c.device)), c.level);
    }
}
