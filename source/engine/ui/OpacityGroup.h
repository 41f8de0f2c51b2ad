#pragma once

#include "engine/scenes/Component.h"

// Settings for everything on its object and below it.
class OpacityGroup final : public Component
{
public:
    // Multiplied with those of the groups above.
    float GetAlpha() const { return m_Alpha; }
    void  SetAlpha(float alpha) { m_Alpha = alpha; }

    // If false, controls below are disabled, and look so.
    bool GetTakesInput() const { return m_TakesInput; }
    void SetTakesInput(bool takesInput) { m_TakesInput = takesInput; }

    static bool GetLetsInputTo(const GameObject& object);  // no group on it or above it refuses input

    // If false, the pointer hits what is behind.
    bool GetBlocksInput() const { return m_BlocksInput; }
    void SetBlocksInput(bool blocksInput) { m_BlocksInput = blocksInput; }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    REFLECTED(OpacityGroup);

    float m_Alpha       = 1;
    bool  m_TakesInput  = true;
    bool  m_BlocksInput = true;
};
