#pragma once

#include "engine/scenes/Component.h"

// Stands on an image with an animator, which covers the screen while the screen behind it changes.
class TransitionEffects : public Component
{
    REFLECTED(TransitionEffects);

public:
    void OnTransitionBegin() { Show(true); }
    void OnTransitionEnd() { Show(false); }

protected:
    void OnCreate() override { Show(false); }
    void OnDisable() override { Show(false); }  // the animator won't reach its end if the screen is left halfway

private:
    void Show(bool isShown);
};
