#pragma once

#include "engine/scenes/Component.h"

// The very first screen shows who we are, then makes room for the login scene.
class FirstSceneHandler : public Component
{
    REFLECTED(FirstSceneHandler);

protected:
    void OnStart() override;

private:
    Routine LoadLoginScene();

    float m_ShownSeconds = 0.5f;
};
