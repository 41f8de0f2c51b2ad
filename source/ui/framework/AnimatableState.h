#pragma once

#include "ui/framework/State.h"

namespace Orvel::UI
{
// A screen with an animation for showing and hiding. Its object fills the canvas and contains everything visible.
class AnimatableState : public State, public IAnimatable
{
    REFLECTED(AnimatableState);

public:
    // Moves in from the right and out to the left, in a quarter of a second each.
    bool IsLeftRightTransitionEnable = false;
    void SetTransitionLeftToRight();

    void Hide() override;

    void OnAnimationRevealStart() override;
    void OnAnimationHideStart() override;
    void OnAnimationRevealEnd() override;
    void OnAnimationHideEnd() override;

private:
    void FadeBackButton(float alpha, float seconds);

    bool m_IsBackButtonAnimatable = true;  // it appears after the screen, and disappears before it
};
}
