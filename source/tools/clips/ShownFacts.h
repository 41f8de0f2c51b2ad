#pragma once

#include "engine/Math.h"

#include <string>

// The baker's measurements of a clip that tools show.
struct ShownFacts
{
    float   contactSeconds = 0;  // 0: no contact with the ball
    Vector3 contactPlace   = Zero;
};

ShownFacts ReadClipFacts(const std::string& clip);  // "Clips/Shots/Pull"
