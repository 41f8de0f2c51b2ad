#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <string>

class Animator;
struct Contact;

// Passes events of an animation on to listeners.
class OnAnimationEvent : public Component
{
    REFLECTED(OnAnimationEvent);

public:
    Listeners<>                   onAnimationFinishedEvent;
    Listeners<const std::string&> onAnimEvent;

    // Called by animation clips
    void OnAnimationEventTriggered();
    void RelayAnimEvent(const std::string& eventId) { onAnimEvent.Call(eventId); }
};

// Starts an animation when the scene starts.
class AnimationTrigger : public Component
{
    REFLECTED(AnimationTrigger);

protected:
    void OnStart() override;

private:
    Handle<Animator> m_Animator;
    std::string      m_TriggerName;
};

// A flag that other objects of the scene can check.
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

// Forwards touches to all parent objects, as OnTriggerEnterParent and OnCollisionEnterParent.
class CollisionEventListener : public Component
{
    REFLECTED(CollisionEventListener);

private:
    void OnTriggerEnter(const Contact* contact);
    void OnCollisionEnter(const Contact* contact);
};
