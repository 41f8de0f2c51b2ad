/*
 * Shrinks a picture to half its size by averaging blocks of two by two pixels. Halve takes the new
 * size from HalveSize and the content from HalvePixels, which copies two source rows at a time and
 * lets Mix average them. An odd last column or row is left out, unless the picture is only one
 * pixel wide or high.
 */
#include "engine/drawing/Halving.h"

#include <algorithm>
#include <cstring>

namespace
{
// The mean of four pixels, two channels at a time.
std::uint32_t Mix(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d)
{
    // Leaves eight free bits above each channel. The largest sum, 4 * 255 + 2 = 1022, needs ten
    // bits, so nothing spills into the other channel.
    constexpr std::uint32_t Channels = 0x00FF00FF;
    // Adds 2 to each channel, so that the division by 4 rounds: 1, 2, 2 and 2 give 9 / 4 = 2
    // instead of 7 / 4 = 1.
    constexpr std::uint32_t Rounding = 0x00020002;
    const std::uint32_t     even     = (a & Channels) + (b & Channels) + (c & Channels) + (d & Channels) + Rounding;
    const std::uint32_t odd = (a >> 8 & Channels) + (b >> 8 & Channels) + (c >> 8 & Channels) + (d >> 8 & Channels) + Rounding;
    return (even >> 2 & Channels) | (odd >> 2 & Channels) << 8;
}
}

int HalveSize(int size)
{
    return std::max(size / 2, 1);
}

std::vector<std::uint8_t> HalvePixels(const std::vector<std::uint8_t>& pixels, int width, int height)
{
    constexpr std::size_t      PixelBytes = sizeof(std::uint32_t);
    const auto                 rowLength  = static_cast<std::size_t>(width);
    const auto                 halfLength = static_cast<std::size_t>(HalveSize(width));
    std::vector<std::uint8_t>  half(halfLength * static_cast<std::size_t>(HalveSize(height)) * PixelBytes);
    // The additional element is there for a width of 1, where the loop below reads upper[1] and
    // lower[1].
    std::vector<std::uint32_t> upper(rowLength + 1), lower(rowLength + 1), mixed(halfLength);
    for (int y = 0; y < HalveSize(height); ++y)
    {
        for (auto* const row : { &upper, &lower })
        {
            // A picture one pixel high has no second row, so its only row is used twice.
            const int at = std::min(2 * y + (row == &lower ? 1 : 0), height - 1);
            std::memcpy(row->data(), &pixels[static_cast<std::size_t>(at) * rowLength * PixelBytes], rowLength * PixelBytes);
            row->back() = row->front();  // for a picture one pixel wide
        }
        for (std::size_t x = 0; x < halfLength; ++x)
            mixed[x] = Mix(upper[2 * x], upper[2 * x + 1], lower[2 * x], lower[2 * x + 1]);
        std::memcpy(&half[static_cast<std::size_t>(y) * halfLength * PixelBytes], mixed.data(), halfLength * PixelBytes);
    }
    return half;
}

ImageData Halve(const ImageData& image)
{
    ImageData half;
    half.width  = HalveSize(image.width);
    half.height = HalveSize(image.height);
    half.pixels = HalvePixels(image.pixels, image.width, image.height);
    return half;
}
