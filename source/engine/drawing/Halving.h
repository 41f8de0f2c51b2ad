#pragma once

#include "engine/drawing/ImageData.h"

// Halves a picture's width and height, for distant things and devices with less memory. At least one pixel remains.
int                       HalveSize(int size);
std::vector<std::uint8_t> HalvePixels(const std::vector<std::uint8_t>& pixels, int width, int height);
ImageData                 Halve(const ImageData& image);
