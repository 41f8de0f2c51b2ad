#pragma once

class Component;

// Makes a simple look for a view without a scene file: a panel with a text, button or image for each of its empty handles, with
// the names that a scene file would use. Does nothing if the object has children.
void GivePlainLook(Component& view);
