#pragma once

#include "ui/framework/State.h"

namespace Orvel::UI
{
// A screen that slides, fades or grows into sight. Its object fills the canvas; what is seen stands below it.
class AnimatableState : public State, public IAnimatable
{
    REFLECTED(AnimatableState);

public:
    // In from the right, out to the left, a quarter of a second each.
    bool IsLeftRightTransitionEnable = false;
    void SetTransitionLeftToRight();

    void Hide() override;

    void OnAnimationRevealStart() override;
    void OnAnimationHideStart() override;
    void OnAnimationRevealEnd() override;
    void OnAnimationHideEnd() override;

private:
    void FadeBackButton(float alpha, float seconds);

    bool m_IsBackButtonAnimatable = true;  // it comes after its screen and goes before it
};
}
