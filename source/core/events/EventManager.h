#pragma once

#include "core/events/GameEvents.h"
#include "engine/Listeners.h"

#include <any>

// Tells everybody who listens what happened in the game. Events with an argument and events without one never mix.
// A listener must stop listening again, usually when it is disabled.
class EventManager
{
public:
    using Plain        = Listeners<>;
    using WithArgument = Listeners<const std::any&>;

    template <class Owner, class Base>
    static void StartListening(GameEvents event, Owner* owner, void (Base::*method)())
    {
        GetPlain(event).Add(owner, method);
    }
    template <class Owner, class Base>
    static void StartListening(GameEvents event, Owner* owner, void (Base::*method)(const std::any&))
    {
        GetWithArgument(event).Add(owner, method);
    }

    // Takes off the one added last, if the same was added more than once.
    template <class Owner, class Base>
    static void StopListening(GameEvents event, Owner* owner, void (Base::*method)())
    {
        if (Plain* listeners = FindPlain(event))
            listeners->Remove(owner, method);
    }
    template <class Owner, class Base>
    static void StopListening(GameEvents event, Owner* owner, void (Base::*method)(const std::any&))
    {
        GetWithArgument(event).Remove(owner, method);
    }

    // An exception of a listener ends the call and reaches the caller.
    static void TriggerEvent(GameEvents event);
    static void TriggerEvent(GameEvents event, const std::any& argument);

    // Nobody listens any more. The game starts anew in one process: after a sign-out, and in every test.
    static void Reset();

private:
    static Plain*        FindPlain(GameEvents event);
    static Plain&        GetPlain(GameEvents event);
    static WithArgument& GetWithArgument(GameEvents event);
};
