#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Text;

namespace VyreX
{
// Part of the first scene, beside the FileManager: the game continues when the files of its launch are downloaded.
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
