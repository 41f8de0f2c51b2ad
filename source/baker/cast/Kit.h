#pragma once

#include "engine/Math.h"
#include "engine/drawing/ImageData.h"

#include <string>

enum class KitPattern { Plain, Chevrons, Band, Pinstripes, Hoops, Sash, Halves, Rays };

// Whites have only piping and a crest; officials have a pocket.
enum class KitCut { Colored, Whites, Official };

// What a team wears, from its record in content/Kits. Shirt, trousers, headgear, pads and gloves share one texture.
struct Kit
{
    std::string folder;  // of Textures/, where the modes look for it
    std::string title;   // across the chest
    std::string logo;    // a file of Textures/Logo
    bool        hasWhites = true;
    KitCut      cut       = KitCut::Colored;
    KitPattern  pattern   = KitPattern::Plain;
    Color       main{ 0.94f, 0.93f, 0.90f, 1 };
    Color       second{ 0.1f, 0.14f, 0.35f, 1 };
    Color       trim{ 1, 0.95f, 0.84f, 1 };
    Color       trousers{ 0.93f, 0.92f, 0.89f, 1 };
    Color       headgear{ 0.1f, 0.14f, 0.35f, 1 };
    Color       headgearTrim{ 1, 0.95f, 0.84f, 1 };
    Color       pads{ 0.93f, 0.93f, 0.94f, 1 };
    Color       shoes{ 0.94f, 0.94f, 0.95f, 1 };
};

// What the same team wears in Test matches.
Kit MakeWhites(const Kit& kit);

ImageData PaintKit(const Kit& kit, const ImageData& logo);  // which may be empty

// What all kits share, for close-ups: the height of folds in red, the brightness of threads in green. In each kit's own
// texture it would take four times the room of its colours.
ImageData PaintCloth();
// The same folds as slopes, for materials that take a normal map.
ImageData PaintFoldSlopes(const ImageData& cloth);
