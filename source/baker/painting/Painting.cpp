/*
 * Holds the basic tools for painting: distances to simple shapes, access to pixels, and conversion
 * between bytes and parts from 0 to 1. PaintImage fills a new image from a function, while
 * BlendPixel draws onto an existing one through GetPixel and SetPixel. Distances become soft edges
 * through Cover.
 */
#include "baker/painting/Painting.h"

#include <algorithm>
#include <cmath>

namespace
{
std::uint8_t ToByte(float part)
{
    // Clamps first, because a float outside the byte's range can't be converted; 0.5 rounds to
    // nearest, so that bytes survive GetPixel and SetPixel unchanged.
    return static_cast<std::uint8_t>(Clamp01(part) * 255 + 0.5f);
}
}

Paint FromHex(std::uint32_t redGreenBlue)
{
    return Paint(redGreenBlue >> 16 & 255, redGreenBlue >> 8 & 255, redGreenBlue & 255) / 255.0f;
}

float DistanceToLine(Vector2 place, Vector2 from, Vector2 to)
{
    const Vector2 way    = to - from;
    // This is the squared length, which makes `part` run from 0 to 1 along the line. When both
    // ends are equal, the distance to that point is left.
    const float   length = glm::dot(way, way);
    const float   part   = length > 0 ? Clamp01(glm::dot(place - from, way) / length) : 0;
    return glm::length(place - from - way * part);
}

float DistanceToBox(Vector2 place, Vector2 center, Vector2 halfSize)
{
    const Vector2 beyond = glm::abs(place - center) - halfSize;
    // Negative inside. Beyond a corner it is less than the real distance: 3 and 4 beyond the sides
    // give 4, not 5.
    return std::max(beyond.x, beyond.y);
}

float DistanceToStripe(float place, float stripesPerUnit, float shift)
{
    const float phase = place * stripesPerUnit + shift;
    return 0.5f - std::abs(phase - std::floor(phase) - 0.5f);
}

void SetPixel(ImageData& image, int x, int y, Paint paint, float alpha)
{
    // The place isn't checked here; callers must stay within the image.
    std::uint8_t* pixel = image.At(x, y);
    pixel[0]            = ToByte(paint.x);
    pixel[1]            = ToByte(paint.y);
    pixel[2]            = ToByte(paint.z);
    pixel[3]            = ToByte(alpha);
}

Paint GetPixel(const ImageData& image, int x, int y)
{
    const std::uint8_t* pixel = image.At(x, y);
    return Paint(pixel[0], pixel[1], pixel[2]) / 255.0f;
}

void BlendPixel(ImageData& image, int x, int y, Paint paint, float cover)
{
    // Shapes may reach beyond the image, so places outside are skipped.
    if (cover <= 0 || x < 0 || y < 0 || x >= image.width || y >= image.height)
        return;
    const float alpha  = static_cast<float>(image.At(x, y)[3]) / 255;
    const Paint ground = GetPixel(image, x, y);
    // Alpha never decreases. A cover of 0.25 on an opaque pixel mixes in a quarter of the paint
    // and leaves it opaque; on a transparent one it sets the full paint with alpha 0.25.
    SetPixel(image, x, y, alpha > 0 ? glm::mix(ground, paint, Clamp01(cover)) : paint, std::max(alpha, cover));
}

ImageData PaintImage(int width, int height, const std::function<Vector4(Vector2)>& paintAt)
{
    ImageData image(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
        {
            const Vector4 color = paintAt((Vector2(x, y) + 0.5f) / Vector2(width, height));
            SetPixel(image, x, y, Paint(color), color.w);
        }
    return image;
}

Vector4 SampleImage(const ImageData& image, Vector2 part)
{
    if (image.pixels.empty() || std::min(part.x, part.y) < 0 || std::max(part.x, part.y) > 1)
        return Vector4(0);
    // Pixel middles lie at halves, hence the -0.5: in a picture 4 wide, part 0.5 gives 1.5, an
    // equal mix of pixels 1 and 2. At the borders, the clamping below repeats the outermost
    // pixels.
    const Vector2 place = part * Vector2(image.width, image.height) - 0.5f, corner = glm::floor(place), within = place - corner;
    const auto    at = [&](int right, int down) {
        const std::uint8_t* pixel = image.At(std::clamp(static_cast<int>(corner.x) + right, 0, image.width - 1),
                                                std::clamp(static_cast<int>(corner.y) + down, 0, image.height - 1));
        return Vector4(pixel[0], pixel[1], pixel[2], pixel[3]) / 255.0f;
    };
    return glm::mix(glm::mix(at(0, 0), at(1, 0), within.x), glm::mix(at(0, 1), at(1, 1), within.x), within.y);
}
