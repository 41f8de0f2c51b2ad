/*
 * Shrinks an image by averaging each block of 2 x 2 pixels, separately for all four channels.
 */
#include "baker/painting/Halving.h"

ImageData Halve(const ImageData& image)
{
    // An odd last column or row is dropped: 5 pixels become 2.
    ImageData half(image.width / 2, image.height / 2);
    for (int y = 0; y < half.height; ++y)
        for (int x = 0; x < half.width; ++x)
            for (int channel = 0; channel < 4; ++channel)
            {
                const auto at          = [&](int right, int down) { return image.At(2 * x + right, 2 * y + down)[channel]; };
                // Adding 2 rounds to nearest: 0, 0, 1 and 1 give 1.
                half.At(x, y)[channel] = static_cast<std::uint8_t>((at(0, 0) + at(1, 0) + at(0, 1) + at(1, 1) + 2) / 4);
            }
    return half;
}
