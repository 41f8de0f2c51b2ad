#pragma once

#include <string>
#include <vector>

// Pictures for the digits of a number, such as the plates of a scoreboard: Load<NumberSpritesSO>("UI/ScorePlates"). They are names
// of icons, for an Icon or the <sprite> tag of a Text.
struct NumberSpritesSO
{
    struct MapData
    {
        int         number = 0;
        std::string icon;
    };
    std::vector<MapData> maps;

    std::vector<std::string> GetSprite(int number) const;  // one for each digit, from the left; never negative
    std::string              GetIcon(int value) const;     // the first one, if the value has none
};
