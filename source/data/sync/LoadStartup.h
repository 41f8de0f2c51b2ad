#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Text;

namespace VyreX
{
// Stands beside the FileManager in the first scene: the game begins once the files of its launch are there.
class LoadStartup : public Component
{
    REFLECTED(LoadStartup);

protected:
    void OnFrame() override;

private:
    std::string  m_Scene = "FirstScene";
    Handle<Text> m_StatusText;
};
}
