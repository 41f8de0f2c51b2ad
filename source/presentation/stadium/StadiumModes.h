#pragma once

#include "core/defines/ManagerTypes.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

// The times of day of a stadium, each a child object with its name. Only the one for the match stays, with the set of "Lights"
// that this device can draw; the others lose their "toDestroy". "Rain" has a child for each time of day too, with the light
// under clouds.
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
