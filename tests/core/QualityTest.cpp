#include "core/quality/QualityIdentifier.h"
#include "core/quality/QualitySettingHandler.h"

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
        { "graphics built into the processor", { "Mesa Intel(R) UHD Graphics 620", 8000, 1920, 1080 }, 3 },
        { "no GPU at all", { "llvmpipe (LLVM 15.0.6, 256 bits)", 8000, 1920, 1080, true }, 3 },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.why);
        EXPECT_EQ(static_cast<int>(QualityIdentifier::GetLevel(c.device)), c.level);
    }
}

TEST(Quality, TheFrameRatesLevelFollowsMemory)
{
    for (const auto& [graphics, system, level] : { std::tuple(256, 1024, 0),
                                                   { 500, 2000, 1 },
                                                   { 999, 4000, 2 },
                                                   { 1000, 4000, 3 },
                                                   { 128, 512, 1 },
                                                   { 4000, 1500, 1 } })
        EXPECT_EQ(QualitySettingHandler::GetAutoLevel(graphics, system), level) << graphics << " " << system;
}
