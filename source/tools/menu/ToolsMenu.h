#pragma once

#include "engine/scenes/Component.h"

#include <string>

// The first screen with `--developer`. Each button of content/scenes/Tools.scene opens a tool's scene.
class ToolsMenu : public Component
{
    REFLECTED(ToolsMenu);

public:
    static constexpr const char* SceneName = "Tools";

private:
    void Open(const std::string& scene);
};

// Leads back to the menu from every tool, by F12 and by a tab at the screen's edge. It survives scene changes, so tools don't
// need to do anything.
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
