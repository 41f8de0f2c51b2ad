/*
 * Rates a device by the name of its GPU and the size of its memory. The name leads to a maker,
 * maker and keywords lead to a table row, and the row's benchmark picks a band of tiers. If one of
 * these steps finds nothing, memory alone decides.
 */
#include "user/manager/DeviceTiers.h"

#include "core/logging/LoggerUtil.h"
#include "data/tables/EncryptedTable.h"
#include "engine/Words.h"
#include "engine/device/Machine.h"
#include "engine/drawing/Device.h"
#include "engine/reflection/Reflect.h"
#include "user/manager/StadiumScenes.h"

REFLECT(GPUClassificationData)
{
    Field("GPU", &GPUClassificationData::gridIndex);
    Field("Benchmark", &GPUClassificationData::benchmark);
    Field("Manufacturer", &GPUClassificationData::manufacturer);
    Field("Keywords", &GPUClassificationData::gpuKeywords);
}

namespace
{
// Searched in this order within the name in small letters. The second word must equal the
// manufacturer in the table exactly.
constexpr std::pair<std::string_view, std::string_view> GpuMakers[]{
    { "adreno", "Qualcomm" }, { "mali", "ARM" }, { "power", "PowerVR" }, { "nvidia", "Nvidia" }, { "apple", "Apple" }
};

// One step of the scale: it holds for benchmarks from least upwards, until the band before it
// takes over.
struct BenchmarkBand
{
    float       least;
    DeviceTiers withMuchMemory;
    ShaderTier  withLittleMemory;
};
// Must stay sorted from high to low, because the first band that is reached wins. With much memory
// a band sets both tiers: a benchmark of 70 gives ShaderTier2 and lowers the memory tier to
// MemoryTier2. With less memory it sets only the shader tier.
constexpr BenchmarkBand BenchmarkBands[]{
    { 79, { ShaderTier::ShaderTier1, MemoryTier::MemoryTier1 }, ShaderTier::ShaderTier2 },
    { 68, { ShaderTier::ShaderTier2, MemoryTier::MemoryTier2 }, ShaderTier::ShaderTier2 },
    { 54, { ShaderTier::ShaderTier3, MemoryTier::MemoryTier1 }, ShaderTier::ShaderTier4 },
    { 45, { ShaderTier::ShaderTier4, MemoryTier::MemoryTier2 }, ShaderTier::ShaderTier4 },
    { 0, { ShaderTier::ShaderTier5, MemoryTier::MemoryTier2 }, ShaderTier::ShaderTier5 },
};

constexpr int MegabytesForBestShaders = 5200;

std::optional<float> FindBenchmark(std::string_view gpuName, std::span<const GPUClassificationData> table)
{
    if (gpuName.empty())
    {
        LoggerUtil::Log("graphicsDeviceName is null or empty!");
        return {};
    }
    // Only the search for the maker ignores case. Keywords are compared with the name as the
    // driver spells it.
    const std::string name = ToSmallLetters(gpuName);
    const auto maker = std::ranges::find_if(GpuMakers, [&](const auto& one) { return name.find(one.first) != name.npos; });
    LoggerUtil::Log(maker == std::end(GpuMakers) ? "manufacturer is unknown" : "manufacturer: " + std::string(maker->second));
    if (maker == std::end(GpuMakers))
        return {};
    for (const GPUClassificationData& row : table)
        for (const std::string& keyword : row.gpuKeywords)
            if (row.manufacturer == maker->second && gpuName.find(keyword) != gpuName.npos)
                return row.benchmark;
    LoggerUtil::Log("Couldn't Find GPU from list!");
    return {};
}
}

DeviceTiers DetectTiers(std::string_view gpuName, int memoryMegabytes, std::span<const GPUClassificationData> table)
{
    const MemoryTier memory        = GetMemoryTier(memoryMegabytes);
    const bool       hasMuchMemory = memory == MemoryTier::MemoryTier1;
    if (const std::optional<float> benchmark = FindBenchmark(gpuName, table))
        for (const BenchmarkBand& band : BenchmarkBands)
            if (*benchmark >= band.least)
                return hasMuchMemory ? band.withMuchMemory : DeviceTiers{ band.withLittleMemory, memory };

    // No benchmark was found, so the memory tier stays as measured. 6000 MB give ShaderTier1; at
    // 5200 or less it is ShaderTier2 with MemoryTier1, or else ShaderTier4.
    if (memoryMegabytes > MegabytesForBestShaders)
        return { ShaderTier::ShaderTier1, memory };
    return { hasMuchMemory ? ShaderTier::ShaderTier2 : ShaderTier::ShaderTier4, memory };
}

DeviceTiers DetectTiersOfThisDevice()
{
    // If the table is missing, that is logged, and only the memory decides.
    std::vector<GPUClassificationData> table;
    [[maybe_unused]] const bool        hasTable = LoadTable("Data/GamePlay/GPUClassification", table);
    return DetectTiers(Device::Get().GetDriverName(), Machine::Get().GetInfo().memoryMegabytes, table);
}

QualityLevel GetRecommendedQualityLevel(ShaderTier tier)
{
    // Tiers count down from the best while levels count up to it: a tier with the value 1 gives
    // the level just below Ultra.
    return static_cast<QualityLevel>(static_cast<int>(QualityLevel::Ultra) - static_cast<int>(tier));
}
