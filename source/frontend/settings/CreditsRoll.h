#pragma once

#include "engine/scenes/Component.h"

// Stands on a ScrollView: scrolls its content up, and starts again after the end. The player can still drag it.
class CreditsRoll : public Component
{
    REFLECTED(CreditsRoll);

protected:
    void OnEnable() override;
    void OnFrame() override;

private:
    float m_RollSeconds = 24;  // from the top to the end, at a reader's pace
    float m_Rested      = 0;
};
