#pragma once

#include "engine/scenes/Component.h"

// Emits particles for a while, then fewer and fewer, and finally destroys the object.
class ParticleStystemEmissionController : public Component
{
    REFLECTED(ParticleStystemEmissionController);

public:
    void StartEmmisionEffect(float seconds);

private:
    Routine StopSmoothly(float seconds);

    float m_SmoothlyStopTime = 1;  // seconds
};
