#pragma once

#include "engine/Math.h"

#include <string>

// What the baker measured of a clip, as far as tools show it.
struct ShownFacts
{
    float   contactSeconds = 0;  // 0: it meets no ball
    Vector3 contactPlace   = Zero;
};

ShownFacts ReadClipFacts(const std::string& clip);  // "Clips/Shots/Pull"
