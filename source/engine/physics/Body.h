#pragma once

#include "engine/physics/Shape.h"
#include "engine/scenes/Component.h"

// Selects some of an object's axes.
struct Axes
{
    bool x = false, y = false, z = false;
};

// Moves an object by physics, and lets it and its colliders touch others: see Contact.h for the events.
//
// A free body moves by its velocity, falls, bounces and rolls. That is made for balls: other shapes don't turn when they
// bounce. A kinematic body only moves where code puts it, and isn't stopped by anything.
class Body : public Component
{
    REFLECTED(Body);

public:
    Vector3 GetVelocity() const { return m_Velocity; }
    void    SetVelocity(Vector3 velocity);
    Vector3 GetSpin() const { return m_Spin; }  // about its axis, in radians per second
    void    SetSpin(Vector3 spin);              // limited to the highest spin

    void AddForce(Vector3 force);      // during the next step, in newtons
    void AddImpulse(Vector3 impulse);  // immediately, in newton seconds

    // Moves to a place during this step, and touches what is on the way. For a free body, this replaces its own movement.
    void MoveTo(Vector3 position);
    // Moves there immediately, without touching anything on the way. A free body continues with its velocity.
    void Place(Vector3 position, Quaternion rotation = NoRotation);

    // Moves like a person who walks: stops at solid things, and slides along them. Returns true if it then stands on the
    // ground. For kinematic bodies; `way` must include the fall.
    bool Walk(Vector3 way);

    void SetDrag(float drag) { m_Drag = drag; }
    void SetSpinDrag(float drag) { m_SpinDrag = drag; }
    void SetUsesGravity(bool usesGravity) { m_UsesGravity = usesGravity; }
    void SetKinematic(bool isKinematic);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Simulation;

    enum class Order { None, Move, Place };

    Vector3 m_Velocity    = Zero;
    Vector3 m_Spin        = Zero;
    Vector3 m_Force       = Zero;
    float   m_SpinLimit   = 150;
    float   m_Mass        = 1;
    float   m_Drag        = 0;
    float   m_SpinDrag    = 0.05f;
    bool    m_UsesGravity = true;
    bool    m_IsKinematic = false;
    Axes    m_FrozenPlaces;
    Axes    m_FrozenTurns;

    Order         m_Order   = Order::None;  // how it has moved since the last step
    std::uint32_t m_Changes = 0;            // number of changes of its motion
};
