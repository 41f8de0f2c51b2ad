#pragma once

#include "core/singletons/Manager.h"

// Tells the event pixel how long the game was in front of the player.
class PixelSession : public Manager<PixelSession>
{
    REFLECTED(PixelSession);

public:
    static int GetCount();  // of this installation's runs

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnFocusChanged(bool hasFocus);

    double m_StartedAt = 0;  // real seconds
    bool   m_IsRunning = false;
};
