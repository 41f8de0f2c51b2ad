#pragma once

#include <string>
#include <string_view>

// How much a device can do. Compared by number: 0 and 1 are low, 2 and 3 middle, 4 and 5 high.
enum class eQuality { Level_0, Level_1, Level_2, Level_3, Level_4, Level_5, MAX };

namespace QualityControl
{
// What decides the level.
struct DeviceInfo
{
    std::string gpu;  // as its driver names it
    int         memoryMegabytes = 0;
    int         width           = 0;  // of the screen, in pixels
    int         height          = 0;
    bool        isSoftware      = false;  // the processor draws
};

// Puts devices into classes, from what they tell of themselves.
class QualityIdentifier
{
public:
    static inline eQuality QualityLevel = eQuality::Level_5;

    // Of this device; kept in QualityLevel.
    static eQuality Initialize(bool forceHighQuality = false);

    static eQuality GetLevel(const DeviceInfo& device);

    // Its graphics chip is one for phones and tablets.
    static bool GetIsMobile(std::string_view gpu);
};
}
