/*
 * Rates the device from 0 to 3 by its memory and turns that into a frame rate and a costume
 * detail. Apply takes a quarter of the system memory as graphics memory, has GetAutoLevel rate
 * both numbers, stores the level and then sets the frame rate. CostumeLevel uses the same estimate
 * with limits of its own, so the two levels can differ.
 */
#include "core/quality/QualitySettingHandler.h"

#include "core/quality/QualityIdentifier.h"
#include "engine/app/Engine.h"
#include "engine/device/Machine.h"
#include "engine/drawing/Device.h"
#include "engine/files/Preferences.h"

namespace
{
constexpr const char* AutoLevelKey         = "KEY_AUTO_QUALITY_LEVEL";
constexpr int         LevelOfFullFrameRate = 3;
constexpr int         LowFramesPerSecond   = 30;
constexpr int         PhoneFramesPerSecond = 60;
constexpr int         AsManyAsTheScreen    = 0;
}

int QualitySettingHandler::EstimateGraphicsMegabytes()
{
    return Machine::Get().GetInfo().memoryMegabytes / 4;
}

// With the estimate of a quarter, 8192 MB gives 2048 and level 3, and 3000 MB gives 750 and level
// 2.
int QualitySettingHandler::GetAutoLevel(int graphicsMegabytes, int systemMegabytes)
{
    if (graphicsMegabytes < 1000 && systemMegabytes > 1000)
        return graphicsMegabytes <= 256 ? 0 : graphicsMegabytes <= 500 ? 1 : 2;
    return graphicsMegabytes >= 1000 && systemMegabytes >= 2000 ? 3 : 1;
}

void QualitySettingHandler::Apply()
{
    const int level = GetAutoLevel(EstimateGraphicsMegabytes(), Machine::Get().GetInfo().memoryMegabytes);
    // Stored before the check for phones, so that computers have a level in the preferences too.
    Preferences::Get().SetInt(AutoLevelKey, level);

    // On computers, memory says little about the GPU, and a limit of 60 frames would stutter on faster screens.
    if (!QualityControl::QualityIdentifier::GetIsMobile(Device::Get().GetDriverName()))
        return Engine::Get().SetFramesPerSecond(AsManyAsTheScreen);
    Engine::Get().SetFramesPerSecond(level < LevelOfFullFrameRate ? LowFramesPerSecond : PhoneFramesPerSecond);
}

int QualitySettingHandler::CostumeLevel()
{
    const int megabytes = EstimateGraphicsMegabytes();
    return megabytes < 512 ? 0 : megabytes < 1024 ? 1 : megabytes < 2048 ? 2 : 3;
}
