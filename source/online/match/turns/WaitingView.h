#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

// Shows the ground from the stands while another player loads the match or sends it, or chooses the next batsman or bowler.
class WaitingView : public Component
{
    REFLECTED(WaitingView);

protected:
    void OnLateFrame() override;  // after the match, which goes on when a screen has closed
    void OnDestroy() override { Show(false); }

private:
    bool GetIsDue() const;
    void Show(bool isShown);

    Handle<GameObject> m_View;
    float              m_DueSeconds    = 0;
    bool               m_IsAfterScreen = false;  // one was open in the last frame
};
