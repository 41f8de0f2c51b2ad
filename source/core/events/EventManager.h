#pragma once

#include "core/events/GameEvents.h"
#include "engine/Listeners.h"

#include <any>

// Passes game events to their listeners. Listeners with and without an argument are separate. A listener must stop listening,
// usually when it is disabled.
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

    // If the same method was added twice, this removes the latest one.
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

    // If a listener throws, the remaining ones aren't called, and the exception reaches the caller.
    static void TriggerEvent(GameEvents event);
    static void TriggerEvent(GameEvents event, const std::any& argument);

    // Removes all listeners: the game can start again in the same process, after a sign-out and in tests.
    static void Reset();

private:
    static Plain*        FindPlain(GameEvents event);
    static Plain&        GetPlain(GameEvents event);
    static WithArgument& GetWithArgument(GameEvents event);
};
