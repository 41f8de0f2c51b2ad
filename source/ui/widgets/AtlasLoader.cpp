/*
 * Searches the atlases in list order, loading each at most once, when a search first reaches it.
 */
#include "ui/widgets/AtlasLoader.h"

#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Sprite.h"

REFLECT(AtlasLoader)
{
    FIELD(m_AtlasURL);
}

std::shared_ptr<Sprite> AtlasLoader::GetSprite(const std::string& name)
{
    for (std::size_t i = 0; i < m_AtlasURL.size(); ++i)
    {
        // Loading in order keeps m_Atlases[i] matched to m_AtlasURL[i].
        if (i == m_Atlases.size())
            m_Atlases.push_back(LoadSpriteSheet(m_AtlasURL[i]));
        for (const std::shared_ptr<Sprite>& sprite : m_Atlases[i])
            if (sprite->name == name)
                return sprite;
    }
    Log::Error(name + " Not Exist");
    return nullptr;
}
