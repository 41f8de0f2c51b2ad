#pragma once

class Component;

// A view that nobody has drawn yet can be used all the same: a panel with a text, button or picture for each of its empty
// handles, under the names that a scene file would give them. Does nothing for an object that has children.
void GivePlainLook(Component& view);
