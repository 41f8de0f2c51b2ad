/*
 * Turns the player's quality choice into a shader tier and a memory tier, or takes the detected
 * tiers if nothing was chosen. The tiers go to the GameManager as a selection first, are then
 * activated, and QualitySetting is applied last. The two getters answer which level holds without
 * changing anything.
 */
#include "user/manager/ActiveQuality.h"

#include "core/defines/ManagerTypes.h"
#include "core/quality/QualityIdentifier.h"
#include "core/quality/QualitySetting.h"
#include "core/settings/Settings.h"
#include "engine/drawing/Device.h"
#include "user/manager/GameManager.h"

void ApplyQualityLevel(GameManager& game)
{
    using enum MemoryTier;
    // Indexed by the number of the level, which must be 0 to 4. The steps aren't even: 2 gets
    // MemoryTier1, but 3 gets MemoryTier2.
    constexpr MemoryTier MemoryByLevel[] = { MemoryTier3, MemoryTier2, MemoryTier1, MemoryTier2, MemoryTier1 };

    if (const QualityLevel chosen = Settings::GetChosenQuality(); chosen == QualityLevel::None)
        game.OnApplyDeviceConfiguration();
    else
    {
        const int level = static_cast<int>(chosen);
        game.SetQualityTier(static_cast<ShaderTier>(static_cast<int>(QualityLevel::Ultra) - level), MemoryByLevel[level]);
    }
    game.ActivateSelectedTiers();
    QualityControl::QualitySetting::Instance().Apply();
}

QualityLevel GetRecommendedQualityLevel()
{
    // The tables only contain phones. On computers the speed is measured.
    if (!QualityControl::QualityIdentifier::GetIsMobile(Device::Get().GetDriverName()))
        return QualityControl::QualitySetting::GetDeviceLevel();
    return GetRecommendedQualityLevel(DetectTiersOfThisDevice().shader);
}

QualityLevel GetQualityLevel()
{
    const QualityLevel chosen = Settings::GetChosenQuality();
    return chosen == QualityLevel::None ? GetRecommendedQualityLevel() : chosen;
}
