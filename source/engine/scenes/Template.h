#pragma once

#include "engine/scenes/ScenePlan.h"

class GameObject;
class Resources;

// Objects in a file that can be created as often as necessary:
//
//     if (const auto row = Resources::Get().Load<Template>("ui/TeamRow"))
//         row->Instantiate(&list);
//     else
//         ...  // a plain look from code
class Template
{
public:
    static void RegisterWith(Resources& resources);

    // Creates the file's first object with its children, below a parent or as a root of the active scene.
    GameObject& Instantiate(GameObject* parent = nullptr) const;

    const ScenePlan& GetPlan() const { return m_Plan; }

private:
    ScenePlan m_Plan;
};
