#pragma once

#include "engine/scenes/Component.h"

// The back key until the player is signed in: it closes an overlay, but leaves no screen.
class StartBackKey : public Component
{
    REFLECTED(StartBackKey);

protected:
    void OnFrame() override;
    void OnLateFrame() override;

private:
    bool m_IsOverlayOpen     = false;
    bool m_IsPressForOverlay = false;
};
