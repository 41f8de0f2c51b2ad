#pragma once

#include "engine/scenes/ScenePlan.h"

class GameObject;

// Builds the objects of a scene file. All their fields are filled before any hook runs, those of inactive objects too.
//
// A handle finds the object or component that its text names: the nearest one, below its own object first, then around
// it. A handle that the file doesn't mention binds itself to the descendant of its own name: m_TitleText to "TitleText".
class SceneReader
{
public:
    // Below the parent, or as roots of the active scene. The plan's first object comes first.
    static std::vector<GameObject*> Build(const ScenePlan& plan, GameObject* parent = nullptr);
};
