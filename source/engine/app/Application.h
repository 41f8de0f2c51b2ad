#pragma once

#include "engine/Listeners.h"
#include "engine/Service.h"

// Events of the system for the whole program. If another window is in front, the game only loses the focus. "Paused" means
// minimised, or in the background of a phone. The two differ because two copies side by side must both keep running, while a
// pause leaves an online match.
class Application : public Service<Application>
{
public:
    Listeners<bool> onFocusChanged;  // has it now
    Listeners<bool> onPauseChanged;  // is paused now
    Listeners<>     onQuitting;      // called while all services still exist

    bool GetHasFocus() const { return m_HasFocus; }
    bool GetIsPaused() const { return m_IsPaused; }

    // Called by the window, and by scripts and tests. Listeners are only called for changes.
    void SetHasFocus(bool hasFocus);
    void SetIsPaused(bool isPaused);

private:
    friend class Engine;

    void TellQuitting();

    bool m_HasFocus = true;
    bool m_IsPaused = false;
};
