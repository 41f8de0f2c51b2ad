#include "engine/app/Application.h"

#include "engine/Log.h"

namespace
{
template <class... Arguments>
void Tell(Listeners<Arguments...>& listeners, const char* notice, Arguments... arguments)
{
    try
    {
        listeners.Call(arguments...);
    }
    catch (const std::exception& error)
    {
        Log::Error(std::string("A listener failed when told that ") + notice + ": " + error.what() +
                   ". Those after it were not told.");
    }
}
}

void Application::SetHasFocus(bool hasFocus)
{
    if (std::exchange(m_HasFocus, hasFocus) != hasFocus)
        Tell(onFocusChanged, "the focus changed", hasFocus);
}

void Application::SetIsPaused(bool isPaused)
{
    if (std::exchange(m_IsPaused, isPaused) != isPaused)
        Tell(onPauseChanged, "the game was paused or goes on", isPaused);
}

void Application::TellQuitting()
{
    Tell(onQuitting, "the game ends");
}
