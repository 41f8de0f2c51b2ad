#pragma once

#include "engine/ui/Graphic.h"

#include <optional>

// Draws the sound of the stump microphone for a short clip: noise, with a sharp spike for the bat and a low wave for the pad.
class EdgeTrace final : public Graphic
{
    REFLECTED(EdgeTrace);

public:
    // Times as parts of the clip, from 0 to 1. None: no such sound.
    void SetSounds(std::optional<float> bat, std::optional<float> pad);
    void SetPlayhead(float part);  // the trace is drawn up to the farthest position so far

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    float GetLevel(float part) const;  // from -1 to 1

    std::optional<float> m_Bat, m_Pad;
    float                m_Playhead = 0;
    float                m_Reach    = 0;
};
