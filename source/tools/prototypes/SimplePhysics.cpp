/*
 * Moves a ball along a computed curve and hands it to the physics near the ground. Throw puts it
 * back where OnCreate found it, and OnStep places it anew until it has landed. Gravity stays off
 * during the flight, since the curve already contains the fall.
 */
#include "tools/prototypes/SimplePhysics.h"

#include "engine/physics/Body.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"

REFLECT(SimplePhysics)
{
    METHOD(Throw);
}

void SimplePhysics::OnCreate()
{
    m_InitialPos = GetTransform().GetPosition();
    GetComponent<Body>()->SetUsesGravity(false);
}

void SimplePhysics::Throw()
{
    Body& body = *GetComponent<Body>();
    body.SetUsesGravity(false);
    body.SetVelocity(Zero);
    body.SetSpin(Zero);
    body.Place(m_InitialPos);
    m_Seconds  = 0;
    m_IsFlying = true;
}

void SimplePhysics::OnStep()
{
    constexpr float HalfGravity = 4.905f, LowestHeight = 0.15f, ImpulseByVelocity = 5;

    // A ball that starts on the ground stays there.
    if (!m_IsFlying || m_InitialPos.y < LowestHeight)
        return;
    Body& body = *GetComponent<Body>();
    m_Seconds += Clock::Get().GetStepSeconds();
    // The ball gets faster along the pitch while it falls.
    const float   fallen = HalfGravity * m_Seconds * m_Seconds;
    // After 1 s, 4.905 is taken off both y and z.
    const Vector3 place  = m_InitialPos + Velocity * m_Seconds - Vector3(0, fallen, fallen);
    body.Place(place);
    if (place.y > LowestHeight)
        return;
    // From here on the body moves by itself, so it needs gravity and a push.
    m_IsFlying = false;
    body.SetUsesGravity(true);
    body.AddImpulse(Velocity * ImpulseByVelocity);
}
