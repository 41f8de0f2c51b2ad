#pragma once

#include "engine/physics/Shape.h"
#include "engine/scenes/Component.h"

// Which of an object's axes something applies to.
struct Axes
{
    bool x = false, y = false, z = false;
};

inline constexpr Axes AllAxes{ true, true, true };

// Makes an object move by itself, and lets it and its colliders meet others: see Contact.h for how it hears of them.
//
// A free body flies by its velocity, falls, bounces and rolls: it is made for balls, so others than spheres don't turn
// when they bounce. A kinematic body goes only where it is put or carried, and passes through everything.
class Body : public Component
{
    REFLECTED(Body);

public:
    Vector3 GetVelocity() const { return m_Velocity; }
    void    SetVelocity(Vector3 velocity);
    Vector3 GetSpin() const { return m_Spin; }  // about its axis, in radians per second
    void    SetSpin(Vector3 spin);              // held within the spin limit

    void AddForce(Vector3 force);      // through the next step, in newtons
    void AddImpulse(Vector3 impulse);  // at once, in newton seconds

    // To a place within this step, meeting what is on the way. Takes the place of a free body's own movement.
    void MoveTo(Vector3 position);
    // There at once, meeting nothing in between. A free body goes on from there by its velocity.
    void Place(Vector3 position, Quaternion rotation = NoRotation);

    // Goes a way on foot, as far as solid things let it, and along them. True if it came to stand on ground.
    // Meant for kinematic bodies; the caller adds the falling to the way.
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

    Order         m_Order   = Order::None;  // how it got where it is since physics last moved it
    std::uint32_t m_Changes = 0;            // of its motion
};
