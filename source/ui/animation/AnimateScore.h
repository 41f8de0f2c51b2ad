#pragma once

#include "engine/scenes/Component.h"

// Beside a text: counts it up or down to a new number.
class AnimateScore : public Component
{
    REFLECTED(AnimateScore);

public:
    // A count that is under way ends where it is. The goal is shown exactly.
    void StartCount(int from, int to, float seconds);
};
