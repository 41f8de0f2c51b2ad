/*
 * Starts one particle system per call, counting m_Next up to the size of the list; the call after
 * the last one stops them all and, if looping, starts the first again.
 */
#include "presentation/cutscenes/ParticleRig.h"

#include "engine/drawing/Particles.h"
#include "engine/reflection/Reflect.h"

REFLECT(ParticleRig)
{
    FIELD(m_ParticleList);
    FIELD(m_Loop);
    METHOD(TriggerParticle);
    METHOD(Stop);
}

void ParticleRig::TriggerParticle()
{
    if (m_Next == m_ParticleList.size())
    {
        Stop();
        if (!m_Loop)
            return;
    }
    // Tested again for an empty list, where Stop leaves m_Next equal to the size. A missing system
    // still uses up its turn.
    if (m_Next < m_ParticleList.size())
        if (Particles* next = m_ParticleList[m_Next++].Get())
            next->Play();
}

void ParticleRig::Stop()
{
    m_Next = 0;
    for (const Handle<Particles>& system : m_ParticleList)
        if (system)
            system.Get()->Stop();
}
