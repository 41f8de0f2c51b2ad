#pragma once

#include "core/defines/Constants.h"

class GameObject;

// The guided tour lifts a control above everything else and puts a frame around it.
namespace Extensions
{
// Drawn and pressed above its screen.
void AddCanvasComponent(GameObject& object, int order = Defines::ftueDefaultSortingOrder);
void RemoveCanvasComponent(GameObject& object);

// There is one frame: it moves to the object named last.
void AddHighlightBox(GameObject& object, bool isInside = false);
void RemoveHighlightBox();
}
