#pragma once

#include <cstdint>
#include <vector>

// A picture in memory: rows from the top, four bytes a pixel, sRGB with straight alpha.
struct ImageData
{
    int                       width  = 0;
    int                       height = 0;
    std::vector<std::uint8_t> pixels;

    ImageData() = default;
    ImageData(int imageWidth, int imageHeight)
        : width(imageWidth)
        , height(imageHeight)
        , pixels(static_cast<std::size_t>(imageWidth) * static_cast<std::size_t>(imageHeight) * 4)
    {}

    std::uint8_t* At(int x, int y)
    {
        return &pixels[(static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x)) * 4];
    }
    const std::uint8_t* At(int x, int y) const { return const_cast<ImageData*>(this)->At(x, y); }
};
