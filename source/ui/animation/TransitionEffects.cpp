/*
 * Switches the image and the animator's trigger together, so that the cover is visible just
 * between the beginning and the end of a transition.
 */
#include "ui/animation/TransitionEffects.h"

#include "engine/animation/Animator.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"

REFLECT(TransitionEffects)
{
    METHOD(OnTransitionBegin);
    METHOD(OnTransitionEnd);
}

void TransitionEffects::Show(bool isShown)
{
    if (Image* image = GetComponent<Image>())
        image->SetEnabled(isShown);
    // Hiding withdraws a trigger that is still pending, which could otherwise start the animation
    // later.
    if (Animator* animator = GetComponent<Animator>(); animator && isShown)
        animator->SetTrigger("Play");
    else if (animator)
        animator->ResetTrigger("Play");
}
