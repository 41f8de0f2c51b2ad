#pragma once

#include "core/singletons/MonoSingleton.h"

// F11 and Alt+Enter switch between a window and the full screen, in every scene. The next start begins as this one ended.
class FullscreenKey : public MonoSingleton<FullscreenKey>
{
    REFLECTED(FullscreenKey);

public:
    static bool GetIsFullscreen();

protected:
    void OnStart() override;
    void OnFrame() override;
};
