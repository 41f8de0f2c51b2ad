#pragma once

#include "engine/scenes/ScenePlan.h"

class GameObject;
class Resources;

// Objects that are written in a file and made as often as they are needed:
//
//     if (const auto row = Resources::Get().Load<Template>("ui/TeamRow"))
//         row->Instantiate(&list);
//     else
//         ...  // a plain look from code
class Template
{
public:
    static void RegisterWith(Resources& resources);

    // The first object of the file, with its children, below a parent or as a root of the active scene.
    GameObject& Instantiate(GameObject* parent = nullptr) const;

    const ScenePlan& GetPlan() const { return m_Plan; }

private:
    ScenePlan m_Plan;
};
