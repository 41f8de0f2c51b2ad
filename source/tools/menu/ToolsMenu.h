#pragma once

#include "engine/scenes/Component.h"

#include <string>

// `--developer` begins here. Each button of content/scenes/Tools.scene opens the scene of a tool.
class ToolsMenu : public Component
{
    REFLECTED(ToolsMenu);

public:
    static constexpr const char* SceneName = "Tools";

private:
    void Open(const std::string& scene);
};

// A tab at the edge of every tool, and F12, lead back to the menu. It outlives the scenes in between, so a tool needs nothing for it.
class WayBack : public Component
{
    REFLECTED(WayBack);

public:
    static void Show();

protected:
    void OnFrame() override;

private:
    void Leave();
};
