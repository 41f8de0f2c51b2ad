#pragma once

#include "engine/ui/Graphic.h"

#include <optional>

// The stump microphone's trace over a short clip: flat noise, a sharp spike for the bat and a dull swell for the pad.
class EdgeTrace final : public Graphic
{
    REFLECTED(EdgeTrace);

public:
    // All are parts of the clip, from 0 to 1.
    void SetSounds(std::optional<float> bat, std::optional<float> pad);
    void SetPlayhead(float part);  // the trace is drawn as far as that has ever come

protected:
    void Draw(Canvas2D& canvas, Vector2 size) override;

private:
    float GetLevel(float part) const;  // from -1 to 1

    std::optional<float> m_Bat, m_Pad;
    float                m_Playhead = 0;
    float                m_Reach    = 0;
};
