#pragma once

#include "engine/Math.h"
#include "engine/drawing/ImageData.h"

// All players share the pictures of arms and hands. They are nearly white: each player's material adds the colour of his skin.
namespace Arms
{
enum class Tattoo { Bands, Waves, Stars, Count };

ImageData PaintBare();
ImageData PaintTattooed(Tattoo tattoo);

Color GetTint(Color skin);
}
