#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"

#include <vector>

class Component;
class GameObject;

// Borrows an object from the running game. While the loan lasts the object's own components (its animator, its controller) and
// every collider on it are switched off, and it has its natural size: hands of a larger actor would miss each other and all that
// they hold. When the loan ends, the object and all below it get back their places, poses and switches.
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
