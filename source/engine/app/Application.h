#pragma once

#include "engine/Listeners.h"
#include "engine/Service.h"

// What the system tells the whole program. Another window in front only takes the focus; paused means minimised, or put
// away on a phone. Two copies side by side must both run on, and a pause leaves an online match.
class Application : public Service<Application>
{
public:
    Listeners<bool> onFocusChanged;  // has it now
    Listeners<bool> onPauseChanged;  // is paused now
    Listeners<>     onQuitting;      // everything still stands

    bool GetHasFocus() const { return m_HasFocus; }
    bool GetIsPaused() const { return m_IsPaused; }

    // For the window, and for scripts and tests that play its part. Nobody hears what is no change.
    void SetHasFocus(bool hasFocus);
    void SetIsPaused(bool isPaused);

private:
    friend class Engine;

    void TellQuitting();

    bool m_HasFocus = true;
    bool m_IsPaused = false;
};
