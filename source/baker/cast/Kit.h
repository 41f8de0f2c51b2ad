#pragma once

#include "engine/Math.h"
#include "engine/drawing/ImageData.h"

#include <string>

enum class KitPattern { Plain, Chevrons, Band, Pinstripes, Hoops, Sash, Halves, Rays };
enum class Emblem { Ring, Star, Diamond, Bolt, Crescent, Sun, Leaf, Waves, Crown, Shield };

// What a team wears, from its record in content/Kits. Shirt, trousers, headgear, pads and gloves share one texture.
struct Kit
{
    std::string title;  // across the chest; none on Test whites
    KitPattern  pattern = KitPattern::Plain;
    Emblem      emblem  = Emblem::Ring;
    Color       main{ 0.94f, 0.93f, 0.90f, 1 };
    Color       second{ 0.1f, 0.14f, 0.35f, 1 };
    Color       trim{ 1, 0.95f, 0.84f, 1 };
    Color       trousers{ 0.93f, 0.92f, 0.89f, 1 };
    Color       headgear{ 0.1f, 0.14f, 0.35f, 1 };
    Color       headgearTrim{ 1, 0.95f, 0.84f, 1 };
    Color       pads{ 0.93f, 0.93f, 0.94f, 1 };
    Color       shoes{ 0.94f, 0.94f, 0.95f, 1 };
    bool        isOfficial = false;  // umpires: pocket and piping in place of name and crest
};

ImageData PaintKit(const Kit& kit);

// What all kits share, for close-ups: the height of folds in red, the brightness of threads in green. In each kit's own
// texture it would take four times the room of its colours.
ImageData PaintCloth();

// Negative inside; the emblem is about one unit wide and high.
float DistanceToEmblem(Emblem emblem, Vector2 place);
