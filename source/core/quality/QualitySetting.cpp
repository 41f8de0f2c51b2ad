#include "core/quality/QualitySetting.h"

#include "core/quality/QualityIdentifier.h"
#include "core/quality/QualitySettingHandler.h"
#include "core/settings/Settings.h"
#include "engine/drawing/Renderer.h"
#include "engine/reflection/Reflect.h"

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
};
// By QualityLevel
constexpr Preset Presets[] = { { DrawingQuality::Low, 0.85f },
                               { DrawingQuality::Middle, 0.85f },
                               { DrawingQuality::Middle, 1 },
                               { DrawingQuality::Full, 0.85f },
                               { DrawingQuality::Full, 1 } };

QualityLevel GetDrawnLevel()
{
    if (const QualityLevel chosen = Settings::GetChosenQuality(); chosen != QualityLevel::None)
        return chosen;
    if (QualityIdentifier::QualityLevel <= eQuality::Level_1)
        return QualityLevel::Low;
    return QualityIdentifier::QualityLevel <= eQuality::Level_3 ? QualityLevel::Balanced : QualityLevel::Ultra;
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

void QualitySetting::Apply()
{
    const Preset& preset                  = Presets[static_cast<int>(GetDrawnLevel())];
    Renderer::Get().GetSettings().quality = preset.quality;
    ResolutionManager::SetCustomResolution(preset.resolution);
    OnQualityChanged.Call();
}
}
