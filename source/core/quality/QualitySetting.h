#pragma once

#include "core/singletons/MonoSingleton.h"
#include "engine/Listeners.h"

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

protected:
    void OnCreate() override;
};
}
