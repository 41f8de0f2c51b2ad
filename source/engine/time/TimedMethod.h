#pragma once

class Component;

// A component's method without arguments, as Component::CallLater takes it.
struct TimedMethod
{
    using Pointer = void (Component::*)();

    template <class Owner>
    TimedMethod(void (Owner::*method)())
        : pointer(static_cast<Pointer>(method))
    {}

    // The name of a reflected method. Prefer a pointer, which the compiler checks.
    TimedMethod(const char* reflectedName)
        : name(reflectedName)
    {}

    Pointer     pointer = nullptr;
    const char* name    = nullptr;
};
