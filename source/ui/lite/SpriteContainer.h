/*
 * Holds a list of shared assets on a component and finds them by name with a linear search;
 * SpriteContainer is the variant for sprites.
 */
#pragma once

#include "engine/Log.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Sprite.h"

#include <algorithm>
#include <memory>
#include <string_view>
#include <vector>

namespace KeltraLite::Data::Media
{
// Assets of a scene that code finds by their names.
template <class T>
class Container : public Component
{
public:
    std::vector<std::shared_ptr<T>> objectArray;

    std::shared_ptr<T> GetResource(std::string_view name) const
    {
        // Empty entries are skipped, and of several assets with the same name the first one wins.
        const auto found = std::ranges::find_if(objectArray, [name](const auto& one) { return one && one->name == name; });
        if (found != objectArray.end())
            return *found;
        // A missing name is only logged, so callers have to be ready for null.
        Log::Warning("A Resource of type " + Type::Of<T>().GetName() + " with name " + std::string(name) + " is missing in " +
                     GetGameObject().GetName());
        return nullptr;
    }
};
}

// Images, for example those of the ranks.
class SpriteContainer : public KeltraLite::Data::Media::Container<Sprite>
{
    REFLECTED(SpriteContainer);
};
