#pragma once

#include "engine/scenes/Component.h"

// The first screen: shows who made the game, then loads the login scene.
class FirstSceneHandler : public Component
{
    REFLECTED(FirstSceneHandler);

protected:
    void OnStart() override;

private:
    Routine LoadLoginScene();

    float m_ShownSeconds = 0.5f;
};
