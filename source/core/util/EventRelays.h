#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Animator;
struct Contact;

// Starts an animation with its scene.
class AnimationTrigger : public Component
{
    REFLECTED(AnimationTrigger);

protected:
    void OnStart() override;

private:
    Handle<Animator> m_Animator;
    std::string      m_TriggerName;
};

// Tells every object above that this one was touched: OnTriggerEnterParent and OnCollisionEnterParent.
class CollisionEventListener : public Component
{
    REFLECTED(CollisionEventListener);

private:
    void OnTriggerEnter(const Contact* contact);
    void OnCollisionEnter(const Contact* contact);
};
