#pragma once

#include "core/defines/ManagerTypes.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

// A family of graphics processors: a row of Data/GamePlay/GPUClassification.
struct GPUClassificationData
{
    std::string              gridIndex;  // its name
    float                    benchmark = 0;
    std::string              manufacturer;
    std::vector<std::string> gpuKeywords;  // parts of what drivers call them
};

// The memory tier chooses grounds and textures, the shader tier lights and shadows.
struct DeviceTiers
{
    ShaderTier shader = ShaderTier::ShaderTier1;
    MemoryTier memory = MemoryTier::MemoryTier1;

    bool operator==(const DeviceTiers&) const = default;
};

// By the first row that names the processor; for an unlisted one, by the memory alone.
DeviceTiers DetectTiers(std::string_view gpuName, int memoryMegabytes, std::span<const GPUClassificationData> table);
DeviceTiers DetectTiersOfThisDevice();

QualityLevel GetRecommendedQualityLevel(ShaderTier tier);
