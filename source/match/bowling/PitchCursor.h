#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

// The disc on the pitch that shows where the ball will land. The animator on the same object shows whether it can still be
// moved.
class PitchCursor : public Component
{
    REFLECTED(PitchCursor);

public:
    // `place` is across and along the pitch.
    void Show(Vector2 place, float scale, bool isChosen);
    void Hide();

protected:
    void OnCreate() override;

private:
    // Set by its clips: where the wave is, and how much of the disc is filled, both from 0 to 1.
    void SetWave(float radius) { SetLook("_Wave", radius); }
    void SetFull(float part) { SetLook("_Chosen", part); }
    void SetLook(const char* name, float value);

    bool m_IsChosen = false;
};
