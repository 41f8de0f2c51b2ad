#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Particles;
class Routine;

// A firework rocket, which rises with a trail of sparks and bursts, again and again.
class Rocket : public Component
{
    REFLECTED(Rocket);

protected:
    void OnEnable() override;

private:
    Routine Fly();

    float             m_DelaySeconds = 0;  // before the first time
    Handle<Particles> m_Trail;
    Handle<Particles> m_Stars;  // placed where the rocket bursts
};
