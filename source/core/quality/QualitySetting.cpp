#include "core/quality/QualitySetting.h"

#include "core/quality/QualityIdentifier.h"
#include "core/quality/QualitySettingHandler.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"

REFLECT(QualityControl::QualitySetting)
{}

namespace QualityControl
{
namespace
{
constexpr const char* ChosenKey = "KEY_USERDEFINED_QUALITY_LEVEL";  // a DrawingQuality
constexpr int         NotChosen = -1;

struct Preset
{
    eQuality       upTo;
    DrawingQuality quality;
    float          resolution;
};
constexpr Preset Presets[] = {
    { eQuality::Level_1, DrawingQuality::Low, 0.85f },
    { eQuality::Level_3, DrawingQuality::Middle, 1 },
    { eQuality::Level_5, DrawingQuality::Full, 1 },
};
}

void ResolutionManager::SetCustomResolution(float part)
{
    Renderer::Get().GetSettings().resolution = part;
}

void ResolutionManager::SetLowResolution()
{
    SetCustomResolution(LowResolution);
}

void ResolutionManager::SetHighResolution()
{
    SetCustomResolution(1);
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
    const eQuality level  = QualityIdentifier::QualityLevel;
    const Preset&  preset = *std::ranges::find_if(Presets, [level](const Preset& one) { return level <= one.upTo; });
    const int      chosen = Preferences::Get().GetInt(ChosenKey, NotChosen);
    const bool     isMade = chosen >= 0 && chosen < static_cast<int>(DrawingQuality::Count);

    Renderer::Get().GetSettings().quality = isMade ? static_cast<DrawingQuality>(chosen) : preset.quality;
    ResolutionManager::SetCustomResolution(preset.resolution);
    OnQualityChanged.Call();
}
}
