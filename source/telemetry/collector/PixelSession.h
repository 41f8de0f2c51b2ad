#pragma once

#include "core/singletons/Manager.h"

// Reports to the event pixel how long the game's window had the focus.
class PixelSession : public Manager<PixelSession>
{
    REFLECTED(PixelSession);

public:
    static int GetCount();  // counts the runs of this installation

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnFocusChanged(bool hasFocus);

    double m_StartedAt = 0;  // real seconds
    bool   m_IsRunning = false;
};
