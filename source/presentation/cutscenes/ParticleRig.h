#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class Particles;

// Particle systems that go off one after the other, each when it is asked for: cannons of confetti, jets of flame.
class ParticleRig : public Component
{
    REFLECTED(ParticleRig);

public:
    void TriggerParticle();  // after the last one: all over again, or silence
    void Stop();

private:
    std::vector<Handle<Particles>> m_ParticleList;
    bool                           m_Loop = false;
    std::size_t                    m_Next = 0;
};
