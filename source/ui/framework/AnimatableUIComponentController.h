#pragma once

#include "engine/time/Tweens.h"

class IAnimatable;

// Animates views when they are shown and hidden, in real time, because the pause menu opens while the game is stopped.
//
// An animation is over when its tween is, also if the view was destroyed. A new animation of a view replaces the running one,
// whose end is then never reported.
namespace AnimatableUIComponentController
{
TweenId Reveal(IAnimatable& view);
TweenId Conceal(IAnimatable& view);  // the view itself must deactivate its object

// For a view that must wait for another animation: puts it in its place, invisible and without input.
void InitializeStateForReveal(IAnimatable& view);
}
