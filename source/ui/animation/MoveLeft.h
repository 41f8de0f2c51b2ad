#pragma once

#include "engine/scenes/Component.h"

// Drifts to one side of the screen and back, for ever: clouds, lights, mist. The side is chance.
class MoveLeft : public Component
{
    REFLECTED(MoveLeft);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    float m_TimeTakenToTravelAcross = 20;
};
