#pragma once

#include "engine/Log.h"

#include <exception>
#include <string>

// Where the engine calls the game: an exception ends only that call, and is logged. False then. What was attempted is a
// text, or a function that makes one when it is needed:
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
