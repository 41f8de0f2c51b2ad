#pragma once

#include "engine/scenes/Component.h"

// Moves to one side of the screen and back, endlessly: for clouds, lights or mist. The side is random.
class MoveLeft : public Component
{
    REFLECTED(MoveLeft);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    float m_TimeTakenToTravelAcross = 20;
};
