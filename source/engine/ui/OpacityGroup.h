#pragma once

#include "engine/scenes/Component.h"

// Three things that hold for everything on its object and below.
class OpacityGroup final : public Component
{
public:
    // Multiplies with those of the groups above.
    float GetAlpha() const { return m_Alpha; }
    void  SetAlpha(float alpha) { m_Alpha = alpha; }

    // Off: controls below look and act as if switched off.
    bool GetTakesInput() const { return m_TakesInput; }
    void SetTakesInput(bool takesInput) { m_TakesInput = takesInput; }

    // Off: the pointer goes through to what lies behind.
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
