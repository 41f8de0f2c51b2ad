#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class Particles;

// Particle systems that are triggered one after the other, for cannons of confetti or jets of flame.
class ParticleRig : public Component
{
    REFLECTED(ParticleRig);

public:
    void TriggerParticle();  // after the last one it starts again, or does nothing
    void Stop();

private:
    std::vector<Handle<Particles>> m_ParticleList;
    bool                           m_Loop = false;
    std::size_t                    m_Next = 0;
};
