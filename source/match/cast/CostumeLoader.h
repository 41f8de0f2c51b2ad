#pragma once

#include "engine/Math.h"

#include <memory>
#include <string>
#include <string_view>

struct ImageData;
class Texture;

// The colours that a team can choose.
struct CostumeColors
{
    Color main;
    Color pad;
    Color shoulder;  // also of the headgear
    Color line;      // of the trims
};

// Jerseys that are mixed on this device from the layers of Textures/TeamCostume, because no artist has drawn them. They are
// kept as pictures in the game's folder, so the next start only reads them.
namespace CostumeLoader
{
// An id with "custom" in it is a team whose player still tries colours: its jersey is mixed anew each time.
std::shared_ptr<Texture> LoadTexture(std::string_view jerseyId, const CostumeColors& colors);

// A jersey with the team's crest on it: one of the signs of Textures/Logo, in two colours. Null if the pictures are missing.
std::shared_ptr<Texture> PrintCrest(const std::shared_ptr<Texture>& jersey, std::string_view sign, const Color& first,
                                    const Color& second);

// Of its file in the folder TeamCostume. There is one for all: pads and gloves are in the same picture as the shirt.
std::string GetTextureName(std::string_view jerseyId);
ImageData   MixCostume(const CostumeColors& colors);
}
