#pragma once

#include "core/defines/ManagerTypes.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

// The times of day of a stadium: a child for each, named like it. The one of its scene stays, with that set of its "Lights" which
// the device can draw; the others lose their "toDestroy". "Rain" has a child for each too, with the light under clouds.
class StadiumModes : public Component
{
    REFLECTED(StadiumModes);

public:
    StadiumMode GetMode() const { return m_Mode; }

    void SetCurrentModeLightsForRain(bool isRaining);

protected:
    void OnCreate() override;

private:
    StadiumMode        m_Mode = StadiumMode::Morning;
    Handle<GameObject> m_WhiteSightScreens;
};
