#pragma once

#include "engine/scenes/Component.h"

#include <string>

// Brings cheats into a player's screen, and only with --developer: nobody else loads them.
class DeveloperPart : public Component
{
    REFLECTED(DeveloperPart);

protected:
    void OnCreate() override;

private:
    std::string m_File;  // a template: "UI/Tools/OnlineCheats"
};
