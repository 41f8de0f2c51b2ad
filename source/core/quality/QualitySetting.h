#pragma once

#include "core/defines/ManagerTypes.h"
#include "core/singletons/MonoSingleton.h"
#include "engine/Listeners.h"

#include <optional>
#include <utility>

namespace QualityControl
{
// Scenes are drawn with a part of the screen's pixels, which costs as much less. Menus and letters always have all of them.
namespace ResolutionManager
{
void SetCustomResolution(float part);
}

// Sets the drawing to what the device can do, or to what the player has chosen.
class QualitySetting : public MonoSingleton<QualitySetting>
{
    REFLECTED(QualitySetting);

public:
    static inline Listeners<> OnQualityChanged;

    void Apply();  // after the player's choice has changed

    // What this device can draw. A guess by its kind, until a match was measured.
    static QualityLevel GetDeviceLevel();

    // In a match that a loading screen still covers: finds the best level that holds 60 frames a second in this window, or 30
    // before it comes to the lowest, and applies it unless the player has chosen another.
    void Measure();

protected:
    void OnCreate() override;

private:
    std::optional<QualityLevel> m_Measured;
    std::pair<int, int>         m_MeasuredSize;  // of the window then
};
}
