#pragma once

#include "engine/scenes/Component.h"

// Bends the LineRenderer of its object into a ring that lies on the ground.
class GroundRing : public Component
{
    REFLECTED(GroundRing);

protected:
    void OnCreate() override;

private:
    float m_Radius = 1;
};
