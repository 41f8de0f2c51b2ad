#pragma once

#include "engine/Math.h"
#include "engine/drawing/ImageData.h"

#include <string>

enum class KitPattern { Plain, Chevrons, Band, Pinstripes, Hoops, Sash, Halves, Rays };

// Whites only have piping and a crest. Official kits have a pocket.
enum class KitCut { Colored, Whites, Official };

// The clothes of a team, from its record in content/Kits. Shirt, trousers, headgear, pads and gloves share one texture.
struct Kit
{
    std::string folder;  // the folder of Textures/ in which the modes look for it
    std::string title;   // the text on the chest
    std::string logo;    // the name of a file in Textures/Logo
    bool        hasWhites = true;
    Color       whites{ 0.84f, 0.83f, 0.79f, 1 };  // purer white would lose its folds in the sun
    KitCut      cut     = KitCut::Colored;
    KitPattern  pattern = KitPattern::Plain;
    Color       main{ 0.94f, 0.93f, 0.90f, 1 };
    Color       second{ 0.1f, 0.14f, 0.35f, 1 };
    Color       trim{ 1, 0.95f, 0.84f, 1 };
    Color       trousers{ 0.93f, 0.92f, 0.89f, 1 };
    Color       headgear{ 0.1f, 0.14f, 0.35f, 1 };
    Color       headgearTrim{ 1, 0.95f, 0.84f, 1 };
    Color       pads{ 0.93f, 0.93f, 0.94f, 1 };
    Color       shoes{ 0.94f, 0.94f, 0.95f, 1 };
};

// The clothes of the same team for Test matches.
Kit MakeWhites(const Kit& kit);

ImageData PaintKit(const Kit& kit, const ImageData& logo);  // `logo` may be empty

// A texture that all kits share, for close pictures: red is the height of folds, green the brightness of threads. As part of
// each kit's own texture, it would need four times the memory.
ImageData PaintCloth();
// The same folds as slopes, for materials that take a normal map.
ImageData PaintFoldSlopes(const ImageData& cloth);
