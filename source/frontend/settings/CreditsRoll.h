#pragma once

#include "engine/scenes/Component.h"

// Beside a ScrollView: rolls its content upwards, and starts again after the end. The player may still drag it.
class CreditsRoll : public Component
{
    REFLECTED(CreditsRoll);

protected:
    void OnEnable() override;
    void OnFrame() override;

private:
    float m_RollSeconds = 24;  // from the top to the end
    float m_RestSeconds = 2;   // at either
    float m_Rested      = 0;
};
