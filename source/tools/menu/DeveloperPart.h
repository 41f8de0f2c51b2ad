#pragma once

#include "engine/scenes/Component.h"

#include <string>

// Adds cheats to a screen of the game. They are only loaded with --developer.
class DeveloperPart : public Component
{
    REFLECTED(DeveloperPart);

protected:
    void OnCreate() override;

private:
    std::string m_File;  // a template: "UI/Tools/OnlineCheats"
};
