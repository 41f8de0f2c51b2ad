#pragma once

#include "core/defines/ManagerTypes.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

// A family of GPUs: a row of Data/GamePlay/GPUClassification.
struct GPUClassificationData
{
    std::string              gridIndex;  // its name
    float                    benchmark = 0;
    std::string              manufacturer;
    std::vector<std::string> gpuKeywords;  // parts of the names that drivers report
};

// The memory tier decides about stadiums and textures, the shader tier about lights and shadows.
struct DeviceTiers
{
    ShaderTier shader = ShaderTier::ShaderTier1;
    MemoryTier memory = MemoryTier::MemoryTier1;

    bool operator==(const DeviceTiers&) const = default;
};

// Uses the first row that matches the GPU; for an unknown GPU only the memory.
DeviceTiers DetectTiers(std::string_view gpuName, int memoryMegabytes, std::span<const GPUClassificationData> table);
DeviceTiers DetectTiersOfThisDevice();

QualityLevel GetRecommendedQualityLevel(ShaderTier tier);
