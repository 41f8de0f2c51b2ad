#pragma once

#include "engine/Log.h"

#include <exception>
#include <string>

// For calls from the engine into the game. An exception only ends that call; it is logged, and the result is false. `name` is
// for the log: a text, or a function that makes one when needed:
//
//     Attempt([&] { onEnd(); }, "A tween");
template <class Work, class Name>
bool Attempt(const Work& work, const Name& name)
{
    try
    {
        work();
        return true;
    }
    catch (const std::exception& error)
    {
        std::string what;
        if constexpr (std::is_invocable_v<Name>)
            what = name();
        else
            what = name;
        Log::Error(what + " ended early: " + error.what());
        return false;
    }
}
