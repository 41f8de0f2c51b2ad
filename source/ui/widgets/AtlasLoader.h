#pragma once

#include "core/singletons/MonoSingleton.h"

#include <memory>
#include <string>
#include <vector>

struct Sprite;

// Finds pictures by name in several sheets, which are loaded when a name isn't found in those before them.
class AtlasLoader : public MonoSingleton<AtlasLoader>
{
    REFLECTED(AtlasLoader);

public:
    // None, with a message in the log, if no sheet has it.
    std::shared_ptr<Sprite> GetSprite(const std::string& name);

private:
    std::vector<std::string>                          m_AtlasURL;  // paths of sheets, in the order of search
    std::vector<std::vector<std::shared_ptr<Sprite>>> m_Atlases;   // the first of them, as far as they were needed
};
