#pragma once

#include "core/singletons/MonoSingleton.h"

#include <memory>
#include <string>
#include <vector>

struct Sprite;

// Finds images by name in several atlases. Each atlas is loaded when a name isn't in the ones before.
class AtlasLoader : public MonoSingleton<AtlasLoader>
{
    REFLECTED(AtlasLoader);

public:
    // Null, with a message in the log, if no atlas has it.
    std::shared_ptr<Sprite> GetSprite(const std::string& name);

private:
    std::vector<std::string>                          m_AtlasURL;  // paths of the atlases, in the order of search
    std::vector<std::vector<std::shared_ptr<Sprite>>> m_Atlases;   // the loaded ones
};
