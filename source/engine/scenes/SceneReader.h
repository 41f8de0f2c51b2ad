#pragma once

#include "engine/scenes/ScenePlan.h"

class GameObject;

// Creates the objects of a scene file. All fields are set before any hook runs, also those of inactive objects.
//
// A handle gets the object or component named in its text: the nearest one, first below its own object, then around it. A
// handle that isn't in the file gets the descendant with its own name: m_TitleText gets "TitleText".
class SceneReader
{
public:
    // Creates the objects below a parent, or as roots of the active scene. Returns them in the plan's order.
    static std::vector<GameObject*> Build(const ScenePlan& plan, GameObject* parent = nullptr);
};
