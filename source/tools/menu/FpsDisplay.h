#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Text;

// Shows frames per second, the time per frame, and the used memory. F10 shows and hides it over any tool.
class FpsDisplay : public Component
{
    REFLECTED(FpsDisplay);

protected:
    void OnFrame() override;

private:
    Handle<Text> m_FrameText;
    int          m_Frames  = 0;  // since the last update
    double       m_SinceAt = 0;
};
