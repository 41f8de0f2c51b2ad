#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Text;

// Frames a second, the time of one, and the memory in use. F10 shows and hides it over any tool.
class FpsDisplay : public Component
{
    REFLECTED(FpsDisplay);

protected:
    void OnFrame() override;

private:
    Handle<Text> m_FrameText;
    int          m_Frames  = 0;  // since the last figure
    double       m_SinceAt = 0;
};
