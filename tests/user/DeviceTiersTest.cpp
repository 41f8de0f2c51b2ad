/*
 * Checks DetectTiers with a table of two processors: name and memory together give the tiers, so
 * one processor can land in different ones.
 */
#include "user/manager/DeviceTiers.h"

#include <gtest/gtest.h>

TEST(DeviceTiers, AListedProcessorDecidesAndOtherwiseTheMemory)
{
    using enum ShaderTier;
    using enum MemoryTier;
    const GPUClassificationData table[]{ { "fast", 70, "ARM", { "G76" } }, { "fair", 60, "ARM", { "G57" } } };
    struct Case
    {
        const char* gpu;
        int         megabytes;
        DeviceTiers tiers;
    };
    // Case matters: "Mali-g57" misses the G57 entry, and 6144 alone gives ShaderTier1, where
    // "Mali-G57" gets ShaderTier3.
    const Case cases[]{
        { "Mali-G76", 6144, { ShaderTier2, MemoryTier2 } },   { "Mali-G57", 6144, { ShaderTier3, MemoryTier1 } },
        { "Mali-G57", 4096, { ShaderTier4, MemoryTier2 } },   { "Mali-g57", 6144, { ShaderTier1, MemoryTier1 } },
        { "Adreno G76", 5120, { ShaderTier2, MemoryTier1 } }, { "", 3072, { ShaderTier4, MemoryTier2 } },
    };
    for (const Case& c : cases)
        EXPECT_EQ(DetectTiers(c.gpu, c.megabytes, table), c.tiers) << c.gpu << " with " << c.megabytes;
}
