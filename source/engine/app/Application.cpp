/*
 * Keeps whether the program has the focus and is paused, and tells listeners about changes only.
 * The new value is stored before they are called, so a listener that asks for it already gets it.
 */
#include "engine/app/Application.h"

#include "engine/Attempt.h"
#include "engine/files/Preferences.h"

void Application::SetHasFocus(bool hasFocus)
{
    if (std::exchange(m_HasFocus, hasFocus) != hasFocus)
        Attempt([&] { onFocusChanged.Call(hasFocus); }, "The notice that the focus has changed");
}

void Application::SetIsPaused(bool isPaused)
{
    if (std::exchange(m_IsPaused, isPaused) == isPaused)
        return;
    Attempt([&] { onPauseChanged.Call(isPaused); }, "The notice that the game is paused or goes on");
    // Saved after the listeners have run, so that preferences they change are included.
    if (isPaused)
        Preferences::Get().SaveNow();  // phones may end a paused game without notice
}

void Application::TellQuitting()
{
    Attempt([&] { onQuitting.Call(); }, "The notice that the game ends");
}
