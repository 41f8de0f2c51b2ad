/*
 * Repeats a flight in a routine: the trail rises from its local origin to the stars' position,
 * stops, and the stars burst.
 */
#include "presentation/stadium/Rocket.h"

#include "engine/drawing/Particles.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"
#include "engine/time/Routine.h"

REFLECT(Rocket)
{
    FIELD(m_DelaySeconds);
    FIELD(m_Trail);
    FIELD(m_Stars);
}

void Rocket::OnEnable()
{
    StartRoutine(Fly());
}

Routine Rocket::Fly()
{
    constexpr float RisingSeconds = 1.3f, SecondsBetween = 2.4f;

    co_await Seconds(m_DelaySeconds);
    while (m_Trail && m_Stars)
    {
        m_Trail.Get()->Play();
        for (float seconds = 0; seconds < RisingSeconds; seconds += Clock::Get().GetFrameSeconds())
        {
            // Both positions are local, so trail and stars need the same parent space. The sine
            // easing slows the rocket down towards the top.
            const Vector3 top = m_Stars.Get()->GetTransform().GetLocalPosition();
            m_Trail.Get()->GetTransform().SetLocalPosition(top * Apply(Ease::OutSine, seconds / RisingSeconds));
            co_await NextPass();
        }
        m_Trail.Get()->Stop();
        m_Stars.Get()->Play();
        co_await Seconds(SecondsBetween);
    }
}
