#pragma once

#include "engine/drawing/ImageData.h"

// Half as wide and high, for devices with less memory: a quarter of the pixels is left.
ImageData Halve(const ImageData& image);
