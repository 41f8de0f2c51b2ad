#pragma once

#include "core/defines/Constants.h"

class GameObject;

// For the guide: shows a control above everything else, with a frame around it.
namespace Extensions
{
// Draws the control above its screen, where it can also be pressed.
void AddCanvasComponent(GameObject& object, int order = Defines::ftueDefaultSortingOrder);
void RemoveCanvasComponent(GameObject& object);

// There is only one frame, which moves to the new object.
void AddHighlightBox(GameObject& object, bool isInside = false);
void RemoveHighlightBox();
}
