/*
 * Starts the particle systems below the object, then leaves the rest to a routine that waits,
 * lowers their emission rates to zero and destroys the whole object, so an object serves for one
 * effect.
 */
#include "core/util/ParticleStystemEmissionController.h"

#include "engine/drawing/Particles.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"

REFLECT(ParticleStystemEmissionController)
{
    FIELD(m_SmoothlyStopTime);
    METHOD(StartEmmisionEffect);
}

void ParticleStystemEmissionController::StartEmmisionEffect(float seconds)
{
    for (Particles* particles : GetGameObject().GetAllBelow<Particles>())
        particles->Play();
    StartRoutine(StopSmoothly(seconds));
}

Routine ParticleStystemEmissionController::StopSmoothly(float seconds)
{
    co_await Seconds(seconds);
    for (Particles* particles : GetGameObject().GetAllBelow<Particles>())
        Tweens::Get().Start({ *particles,
                              &Particles::GetRate,
                              &Particles::SetRate,
                              0,
                              m_SmoothlyStopTime,
                              { .ease = Ease::Linear, .clock = TweenOptions::Clock::Game } });
    // The tweens run beside this routine, so it waits as long as they take before it destroys the
    // object.
    co_await Seconds(m_SmoothlyStopTime);
    GetGameObject().Destroy();
}
