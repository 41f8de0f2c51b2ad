#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <string>

class Animator;
struct Contact;

// Hands the events of an animation on to its listeners.
class OnAnimationEvent : public Component
{
    REFLECTED(OnAnimationEvent);

public:
    Listeners<>                   onAnimationFinishedEvent;
    Listeners<const std::string&> onAnimEvent;

    // For clips to call
    void OnAnimationEventTriggered() { onAnimationFinishedEvent.Call(); }
    void RelayAnimEvent(const std::string& eventId) { onAnimEvent.Call(eventId); }
};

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

// Remembers for other objects of its scene that something is done.
class CheckStatus : public Component
{
    REFLECTED(CheckStatus);

public:
    void SetDoneStatus() { m_Done = true; }
    void ResetDoneStatus() { m_Done = false; }
    bool GetIsDone() const { return m_Done; }

private:
    bool m_Done = false;
};

// Tells every object above that this one was touched: OnTriggerEnterParent and OnCollisionEnterParent.
class CollisionEventListener : public Component
{
    REFLECTED(CollisionEventListener);

private:
    void OnTriggerEnter(const Contact* contact);
    void OnCollisionEnter(const Contact* contact);
};
