#include "engine/app/Application.h"

void Application::SetHasFocus(bool hasFocus)
{
    if (std::exchange(m_HasFocus, hasFocus) != hasFocus)
        onFocusChanged.Call(hasFocus);
}

void Application::SetIsPaused(bool isPaused)
{
    if (std::exchange(m_IsPaused, isPaused) != isPaused)
        onPauseChanged.Call(isPaused);
}
