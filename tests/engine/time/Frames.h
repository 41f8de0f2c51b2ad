#pragma once

#include "engine/app/Engine.h"

// Lets time pass for a test, at a frame rate of its choice.
inline void RunSeconds(Engine& engine, double seconds, int framesPerSecond = 60)
{
    const int frames = static_cast<int>(seconds * framesPerSecond + 0.5);
    for (int i = 0; i < frames; ++i)
        engine.RunFrame(1.0 / framesPerSecond);
}
