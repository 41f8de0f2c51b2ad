#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

// The disc on the pitch that shows where the ball will land. It glows while it can be moved.
class PitchCursor : public Component
{
    REFLECTED(PitchCursor);

public:
    // Across and along the pitch.
    void Show(Vector2 place, float scale, bool isChosen);
    void Hide();

protected:
    void OnCreate() override;
};
