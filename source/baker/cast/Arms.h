#pragma once

#include "engine/Math.h"
#include "engine/drawing/ImageData.h"

// Everybody's arms and hands share their pictures, which are nearly white: his material gives them the colour of his skin.
namespace Arms
{
enum class Tattoo { Bands, Waves, Stars, Count };

ImageData PaintBare();
ImageData PaintTattooed(Tattoo tattoo);

Color GetTint(Color skin);
}
