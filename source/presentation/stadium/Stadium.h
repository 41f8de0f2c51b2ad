#pragma once

#include "engine/scenes/Component.h"

enum class PitchType;

// The ground on which a match is played. It has a scene of its own, which is loaded before that of the match.
class Stadium : public Component
{
    REFLECTED(Stadium);

public:
    void SetPitch(PitchType pitch);
};
