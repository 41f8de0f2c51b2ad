#pragma once

#include "engine/time/Tweens.h"

class IAnimatable;

// Moves views in and out of sight, in real time: the pause menu opens while the match stands still.
//
// The animation is over when its tween is, also if the view was destroyed on the way. A new animation of a view takes the
// place of the one that runs, whose end then never comes.
namespace AnimatableUIComponentController
{
TweenId Reveal(IAnimatable& view);
TweenId Conceal(IAnimatable& view);  // its object stays active until the view hides it

// For one that has to wait for its turn: in its place, but neither seen nor pressed.
void InitializeStateForReveal(IAnimatable& view);
}
