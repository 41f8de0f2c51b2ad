#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"

#include <vector>

class Component;
class GameObject;

// Borrows an actor from the running game. During the loan, its own components (its animator, its controller) and all its
// colliders are switched off, and it has its normal size, so that hands of two actors can meet. At the end, it and everything
// below it get their places, poses and switches back.
class ActorLoan
{
public:
    explicit ActorLoan(GameObject& actor);
    ~ActorLoan();
    ActorLoan(const ActorLoan&)            = delete;
    ActorLoan& operator=(const ActorLoan&) = delete;

private:
    struct ObjectState
    {
        Handle<GameObject> object;
        Vector3            position;
        Quaternion         rotation;
        bool               isActive;
    };

    struct ComponentState
    {
        Handle<Component> component;
        bool              isEnabled;
    };

    void Remember(GameObject& object);

    Vector3                     m_Scale;  // of the actor
    std::vector<ObjectState>    m_Objects;
    std::vector<ComponentState> m_Components;
};
