#pragma once

#include "engine/scenes/Component.h"

// Beside an image and the animator that moves it over the screen, while another one takes its place behind it.
class TransitionEffects : public Component
{
    REFLECTED(TransitionEffects);

public:
    void OnTransitionBegin() { Show(true); }
    void OnTransitionEnd() { Show(false); }

protected:
    void OnCreate() override { Show(false); }

private:
    void Show(bool isShown);
};
