/*
 * Records what code wants of a body, for the Simulation that it joins while enabled. MoveTo and
 * Place both write the transform at once and differ in m_Order, where the later call wins.
 * Velocity, placement and kinematic changes also raise m_Changes.
 */
#include "engine/physics/Body.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Simulation.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(Axes)
{
    FIELD(x);
    FIELD(y);
    FIELD(z);
}

REFLECT(Body)
{
    FIELD(m_SpinLimit);
    FIELD(m_Mass);
    FIELD(m_Drag);
    FIELD(m_SpinDrag);
    FIELD(m_UsesGravity);
    FIELD(m_IsKinematic);
    FIELD(m_FrozenPlaces);
    FIELD(m_FrozenTurns);
}

void Body::OnEnable()
{
    Physics::Get().m_Simulation->Add(*this);
}

void Body::OnDisable()
{
    Physics::Get().m_Simulation->Remove(*this);
}

void Body::SetVelocity(Vector3 velocity)
{
    m_Velocity = velocity;
    ++m_Changes;
}

void Body::SetSpin(Vector3 spin)
{
    // Keeps the axis and shortens the vector: with a limit of 150, a speed of 300 is halved.
    const float speed = glm::length(spin);
    m_Spin            = speed > m_SpinLimit ? spin * (m_SpinLimit / speed) : spin;
}

void Body::AddForce(Vector3 force)
{
    m_Force += force;
}

void Body::AddImpulse(Vector3 impulse)
{
    SetVelocity(m_Velocity + impulse / m_Mass);
}

void Body::MoveTo(Vector3 position)
{
    GetTransform().SetPosition(position);
    m_Order = Order::Move;
    ++m_Changes;
}

void Body::Place(Vector3 position, Quaternion rotation)
{
    GetTransform().SetPose(position, rotation);
    m_Order = Order::Place;
    ++m_Changes;
}

// Moves up to the first hit, then spends the rest of the way along that surface. A way of (3, -1,
// 0) that meets a floor halfway leaves (1.5, -0.5, 0), and without its part into the floor (1.5,
// 0, 0). The next cast ignores that floor, as the way no longer closes in on it. Without a
// collider, nothing moves and the result is false.
bool Body::Walk(Vector3 way)
{
    constexpr int   MostTurns       = 4;     // enough for floor, wall and corner
    constexpr float SteepestGroundY = 0.7f;  // of its normal, for 45 degrees

    const Collider* collider = GetComponent<Collider>();
    bool            stands   = false;
    for (int i = 0; i < MostTurns && collider && way != Zero; ++i)
    {
        const std::optional<Physics::Hit> hit  = Physics::Get().CastCollider(*collider, way);
        const float                       part = hit ? hit->distance / glm::length(way) : 1;
        MoveTo(GetTransform().GetPosition() + way * part);
        if (!hit)
            break;
        way *= 1 - part;
        way -= hit->normal * glm::dot(way, hit->normal);
        stands = stands || hit->normal.y > SteepestGroundY;
    }
    return stands;
}

void Body::SetKinematic(bool isKinematic)
{
    if (m_IsKinematic == isKinematic)
        return;
    m_IsKinematic = isKinematic;
    ++m_Changes;
}
