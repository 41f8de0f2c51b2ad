#pragma once

#include "engine/scenes/Component.h"

// Stands on a text: counts its number up or down to a new value.
class AnimateScore : public Component
{
    REFLECTED(AnimateScore);

public:
    // Stops a running count. The final value is shown exactly.
    void StartCount(int from, int to, float seconds, float delaySeconds = 0);
    int  GetShown() const { return m_Shown; }  // also during a count

private:
    int m_Shown = 0;
};
