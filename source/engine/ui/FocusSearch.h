#pragma once

#include "engine/Math.h"

#include <vector>

class Component;
class Control;

// Where keys and gamepads can go from a control. Focus decides whether they do.
namespace FocusSearch
{
bool GetIsInSight(const Component& target);  // its middle is seen, and would be hit there
bool GetIsReachable(Control& control);       // in sight, or in a list that can scroll to it
bool GetIsAside(const Control& control);     // see Canvas::GetIsAside
bool GetIsCovered(Control& control);         // for example by a transition, while its screen already waits below

std::vector<Control*> FindReachable();
Control*              FindFirst(const std::vector<Control*>& reachable);  // the first one in sight with words, in reading order
Control*              FindDefault();  // where keys begin if neither the player nor a screen has chosen a control

// The nearest one in this direction. Null if there is none.
Control* FindNext(Control& from, const std::vector<Control*>& reachable, Vector2 direction);
bool     GetIsBeyondEnd(Control& from, Control& to, Vector2 direction);  // out of a list, or sideways into another row

// Moves a list, so that those can be read that have no controls, or none in this direction.
void Scroll(const Control* from, Vector2 direction);

Vector2 GetScreenPixels();
}
