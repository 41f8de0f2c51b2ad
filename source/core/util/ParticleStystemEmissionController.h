#pragma once

#include "engine/scenes/Component.h"

// Lets particles fly for a while, thins them out and removes the whole object.
class ParticleStystemEmissionController : public Component
{
    REFLECTED(ParticleStystemEmissionController);

public:
    void StartEmmisionEffect(float seconds);

private:
    Routine StopSmoothly(float seconds);

    float m_SmoothlyStopTime = 1;  // seconds
};
