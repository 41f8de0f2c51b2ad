/*
 * Finds icon names for a number by splitting its decimal text into digits and looking each up: 305
 * gives the icons of 3, 0 and 5.
 */
#include "ui/widgets/NumberSpritesSO.h"

#include "engine/reflection/Reflect.h"

REFLECT(NumberSpritesSO::MapData)
{
    FIELD(number);
    FIELD(icon);
}

REFLECT(NumberSpritesSO)
{
    FIELD(maps);
}

std::vector<std::string> NumberSpritesSO::GetSprite(int number) const
{
    std::vector<std::string> icons;
    for (const char digit : std::to_string(number))
        icons.push_back(GetIcon(digit - '0'));
    return icons;
}

std::string NumberSpritesSO::GetIcon(int value) const
{
    // With duplicate numbers the first entry wins; an empty list makes at(0) throw.
    const auto found = std::ranges::find(maps, value, &MapData::number);
    return found != maps.end() ? found->icon : maps.at(0).icon;
}
