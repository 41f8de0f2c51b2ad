#include "core/quality/QualitySetting.h"

#include "core/quality/QualityIdentifier.h"
#include "core/quality/QualitySettingHandler.h"
#include "core/settings/Settings.h"
#include "engine/Log.h"
#include "engine/drawing/Device.h"
#include "engine/drawing/Renderer.h"
#include "engine/reflection/Reflect.h"

#include <fmt/format.h>

REFLECT(QualityControl::QualitySetting)
{}

namespace QualityControl
{
namespace
{
struct Preset
{
    DrawingQuality quality;
    float          resolution;
    float          work;  // the cost of a match's frame, compared with the best quality
};
// By QualityLevel
constexpr Preset Presets[] = { { DrawingQuality::Low, 0.85f, 0.25f },
                               { DrawingQuality::Middle, 0.85f, 0.50f },
                               { DrawingQuality::Middle, 1, 0.62f },
                               { DrawingQuality::High, 1, 0.73f },
                               { DrawingQuality::Full, 1, 1 } };

// Out of 16.7 ms per frame. A match usually needs as long as the frame that is measured while it loads; the rest is a reserve
// for more expensive ones.
constexpr double SecondsForPicture = 0.0125;

// The lowest level looks coarse, so the level above it is used even at 30 frames a second.
double GetMostSeconds(QualityLevel level)
{
    return level == QualityLevel::Medium ? 2 * SecondsForPicture : SecondsForPicture;
}

QualityLevel GuessLevel()
{
    if (QualityIdentifier::QualityLevel <= eQuality::Level_1)
        return QualityLevel::Low;
    return QualityIdentifier::QualityLevel <= eQuality::Level_3 ? QualityLevel::Balanced : QualityLevel::Ultra;
}

QualityLevel GetDrawnLevel()
{
    const QualityLevel chosen = Settings::GetChosenQuality();
    return chosen == QualityLevel::None ? QualitySetting::GetDeviceLevel() : chosen;
}
}

void ResolutionManager::SetCustomResolution(float part)
{
    Renderer::Get().GetSettings().resolution = part;
}

void QualitySetting::OnCreate()
{
    MonoSingleton::OnCreate();
    if (!GetIsInstance())
        return;
    QualityIdentifier::Initialize();
    QualitySettingHandler::Apply();
    Apply();
}

QualityLevel QualitySetting::GetDeviceLevel()
{
    return IsIntanceCreated() ? Instance().m_Measured.value_or(GuessLevel()) : GuessLevel();
}

void QualitySetting::Measure()
{
    const std::pair    size(Device::Get().GetWidth(), Device::Get().GetHeight());
    const QualityLevel drawn = GetDrawnLevel();
    // If the result was lower than expected, the device may have been busy, so the next match measures again.
    if (m_Measured >= GuessLevel() && m_MeasuredSize == size)
        return;
    const double seconds = Renderer::Get().MeasureDrawing();
    if (seconds == 0)
        return;

    const double secondsOfBest = seconds / Presets[static_cast<int>(drawn)].work;
    auto         level         = QualityLevel::Ultra;
    while (level > QualityLevel::Low && secondsOfBest * Presets[static_cast<int>(level)].work > GetMostSeconds(level))
        level = static_cast<QualityLevel>(static_cast<int>(level) - 1);
    Log::Info(fmt::format("A match's picture takes {:.1f} ms at quality {} of 4: this device draws quality {}.", seconds * 1000,
                          static_cast<int>(drawn), static_cast<int>(level)));
    m_Measured     = level;
    m_MeasuredSize = size;
    if (GetDrawnLevel() != drawn)
        Apply();
}

void QualitySetting::Apply()
{
    const Preset& preset                  = Presets[static_cast<int>(GetDrawnLevel())];
    Renderer::Get().GetSettings().quality = preset.quality;
    ResolutionManager::SetCustomResolution(preset.resolution);
    OnQualityChanged.Call();
}
}
