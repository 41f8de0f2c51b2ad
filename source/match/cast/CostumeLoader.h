#pragma once

#include "engine/Math.h"

#include <memory>
#include <string>
#include <string_view>

struct ImageData;
class Texture;

// What a team may choose for itself.
struct CostumeColors
{
    Color main;
    Color pad;
    Color shoulder;  // and headgear
    Color line;      // trims
};

// Jerseys that no artist has drawn. They are mixed on this device from the layers of Textures/TeamCostume, and kept as pictures in
// the game's folder: the next start only reads them.
namespace CostumeLoader
{
// A team whose id has "custom" in it still tries colours: its jersey is made anew each time.
std::shared_ptr<Texture> LoadTexture(std::string_view jerseyId, const CostumeColors& colors);

// A jersey with a team's own crest on it: one of the signs of Textures/Logo, in two colours. None without such pictures.
std::shared_ptr<Texture> PrintCrest(const std::shared_ptr<Texture>& jersey, std::string_view sign, const Color& first,
                                    const Color& second);

std::string GetTextureName(std::string_view jerseyId);  // of its file in the folder TeamCostume
ImageData   MixCostume(const CostumeColors& colors);
}
