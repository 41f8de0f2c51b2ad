#pragma once

#include <string>
#include <string_view>

// How powerful a device is. Compared by number: 0 and 1 are low, 2 and 3 medium, 4 and 5 high.
enum class eQuality { Level_0, Level_1, Level_2, Level_3, Level_4, Level_5, MAX };

namespace QualityControl
{
// The facts about a device that decide its level.
struct DeviceInfo
{
    std::string gpu;  // as its driver names it
    int         memoryMegabytes = 0;
    int         width           = 0;  // of the screen, in pixels
    int         height          = 0;
    bool        isSoftware      = false;  // drawing without a GPU
};

// Determines the level of a device.
class QualityIdentifier
{
public:
    static inline eQuality QualityLevel = eQuality::Level_5;

    // For this device; stores the result in QualityLevel.
    static eQuality Initialize(bool forceHighQuality = false);

    static eQuality GetLevel(const DeviceInfo& device);

    // Whether it is a phone's or tablet's chip.
    static bool GetIsMobile(std::string_view gpu);
};
}
