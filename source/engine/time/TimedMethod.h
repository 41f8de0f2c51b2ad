#pragma once

class Component;

// A component's method without arguments, for Component::CallLater.
struct TimedMethod
{
    using Pointer = void (Component::*)();

    template <class Owner>
    TimedMethod(void (Owner::*method)())
        : pointer(static_cast<Pointer>(method))
    {}

    // By the name of a reflected method. Prefer a pointer, because the compiler checks it.
    TimedMethod(const char* reflectedName)
        : name(reflectedName)
    {}

    Pointer     pointer = nullptr;
    const char* name    = nullptr;
};
