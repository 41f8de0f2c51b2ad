/*
 * Rates a device by the name of its graphics chip, its memory and its size in pixels. The name
 * leads to a family of mobile chips, and the number in it to a level in that family's table; a
 * name without a known family is treated as a computer's. Initialize gathers the facts, lets
 * GetLevel decide and stores the result in QualityLevel, which other code reads without asking
 * again.
 */
#include "core/quality/QualityIdentifier.h"

#include "core/logging/VyreLog.h"
#include "engine/Words.h"
#include "engine/app/Window.h"
#include "engine/device/Machine.h"
#include "engine/drawing/Device.h"

#include <charconv>
#include <fmt/format.h>
#include <span>

namespace QualityControl
{
namespace
{
// One row stands for all numbers above the previous row's, up to and including its own. The rows
// must be sorted by number, because GetChipLevel takes the first that is large enough.
struct Model
{
    int number;
    int level;
};

// The model with the highest number for each level. Higher numbers aren't always faster.
constexpr Model Adreno[]  = { { 200, 0 }, { 205, 0 }, { 220, 0 }, { 225, 0 }, { 302, 0 }, { 305, 0 }, { 306, 0 }, { 320, 0 },
                              { 330, 0 }, { 405, 0 }, { 420, 5 }, { 430, 5 }, { 505, 3 }, { 506, 3 }, { 510, 5 }, { 520, 5 } };
constexpr Model Mali[]    = { { 31, 5 },  { 51, 5 },  { 52, 5 },  { 71, 5 },  { 72, 5 },  { 76, 5 },
                              { 400, 0 }, { 450, 0 }, { 610, 0 }, { 628, 3 }, { 710, 0 }, { 720, 0 },
                              { 759, 5 }, { 760, 5 }, { 800, 0 }, { 830, 3 }, { 860, 5 }, { 880, 5 } };
constexpr Model PowerVR[] = { { 520, 0 }, { 530, 0 }, { 531, 0 }, { 535, 0 }, { 540, 0 },
                              { 543, 0 }, { 544, 0 }, { 545, 0 }, { 554, 0 }, { 600, 5 } };
// With a single row, each chip of this family gets level 5, whatever its number.
constexpr Model Tegra[]   = { { 4, 5 } };

struct Family
{
    // Must be in small letters, since FindFamily compares it with a name converted to them.
    std::string_view       sign;  // part of the chip's name
    std::span<const Model> models;
};
constexpr Family Families[] = { { "adreno", Adreno }, { "sgx", PowerVR }, { "mali", Mali }, { "tegra", Tegra } };

constexpr int LeastMemoryMegabytes = 3500;
constexpr int LeastScreenPixels    = 700;  // of the shorter side

// The result points into the constant table, so it stays valid; null means that no sign occurs in
// the name.
const Family* FindFamily(std::string_view gpu)
{
    const std::string name = ToSmallLetters(gpu);
    const auto        found =
        std::ranges::find_if(Families, [&](const Family& family) { return name.find(family.sign) != std::string::npos; });
    return found != std::end(Families) ? &*found : nullptr;
}

// The first number in a name, or 0.
int FindNumber(std::string_view name)
{
    // Without a digit, min turns npos into the end of the name. from_chars then gets an empty
    // range and leaves the number at 0.
    int               number = 0;
    const std::size_t start  = std::min(name.find_first_of("0123456789"), name.size());
    std::from_chars(name.data() + start, name.data() + name.size(), number);
    return number;
}

int GetChipLevel(const Family& family, std::string_view gpu)
{
    const int  number = FindNumber(gpu);
    // An Adreno 512 isn't listed, so it takes the row of 520 and gets level 5; a 308 takes that of
    // 320 and gets 0. Numbers above the last row, such as 640, use the last row's level.
    const auto model  = std::ranges::find_if(family.models, [number](const Model& one) { return one.number >= number; });
    return model != family.models.end() ? model->level : family.models.back().level;
}
}

bool QualityIdentifier::GetIsMobile(std::string_view gpu)
{
    return FindFamily(gpu) != nullptr;
}

eQuality QualityIdentifier::GetLevel(const DeviceInfo& device)
{
    // Among computers only integrated graphics are known to be weak; even old cards are faster than a phone.
    const Family* family = FindFamily(device.gpu);
    // Software drawing and Intel graphics get Level_3, which still hides some of a stadium's
    // details but keeps its shadows.
    if (!family)
        return device.isSoftware || ToSmallLetters(device.gpu).find("intel") != std::string::npos ? eQuality::Level_3
                                                                                                  : eQuality::Level_5;

    // This comes before the chip's level, so even a fast chip ends at Level_0 with 3000 MB or a
    // picture of 1024 x 600, while 1280 x 720 passes the limit for pixels.
    if (device.memoryMegabytes < LeastMemoryMegabytes || std::min(device.width, device.height) < LeastScreenPixels)
        return eQuality::Level_0;
    // The cast relies on the tables, whose levels are all 0, 3 or 5 and so within eQuality.
    return static_cast<eQuality>(GetChipLevel(*family, device.gpu));
}

eQuality QualityIdentifier::Initialize(bool forceHighQuality)
{
    const DeviceInfo device{ .gpu             = Device::Get().GetDriverName(),
                             .memoryMegabytes = Machine::Get().GetInfo().memoryMegabytes,
                             .width           = Window::Get().GetWidth(),
                             .height          = Window::Get().GetHeight(),
                             .isSoftware      = Device::Get().GetIsSoftware() };
    // If high quality is forced, the facts gathered above serve only the log line below.
    QualityLevel = forceHighQuality ? eQuality::Level_5 : GetLevel(device);
    VyreLog::Log(fmt::format("Quality level {} for {}, {} MB, {} x {}", static_cast<int>(QualityLevel), device.gpu,
                             device.memoryMegabytes, device.width, device.height),
                 DebugTags::Init);
    return QualityLevel;
}
}
