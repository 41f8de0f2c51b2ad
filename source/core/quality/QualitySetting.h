#pragma once

#include "core/defines/ManagerTypes.h"
#include "core/singletons/MonoSingleton.h"
#include "engine/Listeners.h"

#include <optional>
#include <utility>

namespace QualityControl
{
// The part of the screen's pixels with which scenes are drawn. Menus and texts always use all pixels.
namespace ResolutionManager
{
void SetCustomResolution(float part);
}

// Sets the drawing quality: the player's choice, or what the device can draw.
class QualitySetting : public MonoSingleton<QualitySetting>
{
    REFLECTED(QualitySetting);

public:
    static inline Listeners<> OnQualityChanged;

    void Apply();  // call it after the player's choice has changed

    // The best level for this device: first a guess from its hardware, later measured in a match.
    static QualityLevel GetDeviceLevel();

    // Call it while a loading screen still hides the match. Finds the best level that reaches 60 frames a second in this
    // window, or 30 before it uses the lowest one. Applies it unless the player has chosen a level.
    void Measure();

protected:
    void OnCreate() override;

private:
    std::optional<QualityLevel> m_Measured;
    std::pair<int, int>         m_MeasuredSize;  // of the window at that time
};
}
