/*
 * Adapts a stadium to the device when it starts. Details and shadows depend on
 * QualityIdentifier::QualityLevel, so that must have been determined before; the player's chosen
 * quality plays no part in it. After that the ways part: phones get a resolution that depends on
 * their memory, which OnDestroy takes back, while computers measure their drawing speed and keep
 * their resolution.
 */
#include "core/quality/IngameQualityController.h"

#include "core/quality/QualityIdentifier.h"
#include "core/quality/QualitySetting.h"
#include "engine/device/Machine.h"
#include "engine/drawing/Device.h"
#include "engine/drawing/Light.h"
#include "engine/drawing/Renderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"

using namespace QualityControl;

REFLECT(IngameQualityController)
{
    FIELD(m_directionalLight);
    FIELD(m_midEndExclusionList);
    FIELD(m_lowEndExclusionList);
    FIELD(m_resolutionForBelow2Gb);
    FIELD(m_resolutionForBelow4Gb);
    FIELD(m_resolutionForAbove4Gb);
}

namespace
{
constexpr int MegabytesOf2GbPhone = 2500;  // phones with 2 GB report a little more than 2000
constexpr int MegabytesOf4GbPhone = 4200;

// Skips handles whose object doesn't exist.
void Hide(const std::vector<Handle<GameObject>>& objects)
{
    for (const Handle<GameObject>& object : objects)
        if (object)
            object.Get()->SetActive(false);
}

// From the second frame on, all players have their clothes; the loading screen still hides the scene.
Routine MeasureDrawing()
{
    co_await NextPass();
    QualitySetting::Instance().Measure();
}
}

void IngameQualityController::OnStart()
{
    // The steps add up: Level_3 hides only the first list, while Level_1 hides both and also turns
    // off the sun's shadows.
    const eQuality level = QualityIdentifier::QualityLevel;
    if (level <= eQuality::Level_3)
        Hide(m_midEndExclusionList);
    if (level <= eQuality::Level_1)
    {
        Hide(m_lowEndExclusionList);
        if (Light* sun = m_directionalLight.Get())
            sun->SetHasShadows(false);
    }

    if (!QualityIdentifier::GetIsMobile(Device::Get().GetDriverName()))
    {
        // Returns with m_ResolutionBefore still empty, so OnDestroy leaves alone whatever
        // resolution the measurement has led to.
        StartRoutine(MeasureDrawing());
        return;
    }
    // Must be read before the call below overwrites it.
    m_ResolutionBefore = Renderer::Get().GetSettings().resolution;
    // With 3800 MB, for example, a phone is past the first limit of 2500 but below 4200, so it
    // gets m_resolutionForBelow4Gb.
    const int memory   = Machine::Get().GetInfo().memoryMegabytes;
    ResolutionManager::SetCustomResolution(memory < MegabytesOf2GbPhone   ? m_resolutionForBelow2Gb
                                           : memory < MegabytesOf4GbPhone ? m_resolutionForBelow4Gb
                                                                          : m_resolutionForAbove4Gb);
}

void IngameQualityController::OnDestroy()
{
    // Restores the player's own resolution, which may be lower than the full one.
    if (m_ResolutionBefore)
        ResolutionManager::SetCustomResolution(*m_ResolutionBefore);
}
