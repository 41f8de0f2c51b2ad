#pragma once

#include "engine/drawing/ImageData.h"

// Half as wide and high, for what is far away and for devices with less memory: a quarter of the pixels is left, at least one.
int                       HalveSize(int size);
std::vector<std::uint8_t> HalvePixels(const std::vector<std::uint8_t>& pixels, int width, int height);
ImageData                 Halve(const ImageData& image);
