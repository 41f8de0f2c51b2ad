/*
 * Paints the pictures for seats with people, a facade, advertising boards and a big screen. Each
 * painter hands PaintImage a function that turns a position in the picture, as a share of its
 * size, into a colour. Seats and windows divide that position into cells, and column and row seed
 * RandomAt, so all pixels of a cell agree on its person or its light. Layers go on from back to
 * front with PaintOver. The boards get their letters in a second step, on the painted image.
 */
#include "baker/ground/GroundPainter.h"
#include "baker/painting/Noise.h"
#include "baker/painting/StrokeFont.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace
{
// Coordinates are in metres from the middle of the seat; the row in front is below. People don't wear the colours of a team,
// because any teams may play.
void AddPersonFromAbove(Paint& paint, Vector2 place, int column, int row)
{
    const std::array Shirts{ Paint(0.50f),      Paint(0.42f, 0.45f, 0.52f), FromHex(0x2C3444),
                             FromHex(0x5B6A80), FromHex(0x9C5A50),          FromHex(0x4F7F8C) };
    const std::array Hair{ FromHex(0x1D1512), FromHex(0x3A2A20), FromHex(0x6A5238), FromHex(0x7C7C78) };
    // `what` separates the choices, so shirt and hair don't depend on each other. The index needs
    // a random number below 1; a 1 would read past the end.
    const auto       choose = [&](const auto& paints, int what) {
        return paints[static_cast<std::size_t>(RandomAt(column, row, what) * static_cast<float>(paints.size()))];
    };
    // A soft ellipse. `outside` is 0 on its edge, where the cover is one half. For the shirt the
    // cover falls to 0 at 1.5 cm beyond the edge at its side and is full 1.5 cm within it.
    const auto add = [&](Vector2 middle, Vector2 radii, Paint color) {
        const float outside = glm::length((place - middle) / radii) - 1;
        PaintOver(paint, color, Clamp01(0.5f - outside * radii.x / 0.03f));
    };
    const Paint shirt = choose(Shirts, 5);
    // Painted from below to above: legs, shoulders, head. The legs end at 0.46 and half a row is
    // 0.47, so they stay in their own cell; anything beyond it would be cut off.
    add({ 0, 0.22f }, { 0.17f, 0.24f }, FromHex(0x27304A));
    add({ 0, 0 }, { 0.25f, 0.15f }, shirt * 0.9f);
    add({ 0, -0.02f }, { 0.11f, 0.12f }, choose(Hair, 6));
}
}

ImageData PaintSeats(Paint seats, Paint odd)
{
    constexpr int     Size       = 512;
    constexpr float   EmptySeats = 0.12f;
    constexpr Vector2 SeatMetres(0.55f, 0.94f);
    return PaintImage(Size, Size, [&](Vector2 part) {
        // The whole part of `place` names the seat and the rest, from 0 to 1, is the position
        // within it.
        const Vector2 place = part * Vector2(SeatsAcross, SeatRows), cell = glm::floor(place), inSeat = place - cell;
        const auto    column = static_cast<int>(cell.x), row = static_cast<int>(cell.y);

        // Squares of three pixels, so the grain of the concrete doesn't vanish in single pixels.
        const Vector2 speck    = glm::floor(part * static_cast<float>(Size) / 3.0f);
        const Paint   concrete = Paint(0.38f) * (0.9f + 0.1f * RandomAt(static_cast<int>(speck.x), static_cast<int>(speck.y)));
        const Paint   shell    = RandomAt(column, row, 4) < 0.15f ? odd : seats;
        const bool    isSeat   = inSeat.y > 0.30f && inSeat.y < 0.92f && inSeat.x > 0.10f && inSeat.x < 0.90f;

        // Light on the far edge of the seat and dark on the near one, which makes the flat picture
        // look deep.
        Paint paint = isSeat             ? shell * (inSeat.y < 0.45f  ? 1.1f
                                                    : inSeat.y > 0.8f ? 0.55f
                                                                      : 0.85f)
                      : inSeat.y > 0.92f ? concrete * 0.55f  // the step's edge lies in shade
                                         : concrete;
        // The person comes last and hides the seat. The cell's shares become metres from its
        // middle: (0.5, 0.75) is (0, 0.235), on the legs.
        if (RandomAt(column, row, 7) > EmptySeats)
            AddPersonFromAbove(paint, (inSeat - Vector2(0.5f)) * SeatMetres, column, row);
        return Vector4(paint, 1);
    });
}

ImageData PaintFacade()
{
    // The walls in Pavilions.cpp choose their storeys by these counts: a quarter of the height is
    // one floor. Other counts would cut through windows there.
    constexpr int Size = 512, WindowsAcross = 8, FloorsDown = 4;
    return PaintImage(Size, Size, [&](Vector2 part) {
        const Vector2 place = part * Vector2(WindowsAcross, FloorsDown), cell = glm::floor(place), at = place - cell;
        const auto    column = static_cast<int>(cell.x), row = static_cast<int>(cell.y);

        Paint wall = Paint(0.93f, 0.91f, 0.86f) *
                     (0.97f + 0.04f * RandomAt(static_cast<int>(part.x * 128), static_cast<int>(part.y * 128)));
        const bool isWindow = at.x > 0.14f && at.x < 0.86f && at.y > 0.20f && at.y < 0.78f;
        // The darker line just below the window is its sill.
        if (!isWindow)
            return Vector4(at.y > 0.80f && at.y < 0.84f ? wall * 0.7f : wall, 1);
        // A cell is 64 by 128 pixels, so these different shares give bars of about three pixels
        // both ways.
        if (std::abs(at.x - 0.5f) < 0.025f || std::abs(at.y - 0.42f) < 0.012f)
            return Vector4(Paint(0.95f), 1);

        // The reflection fades from 0.96 at the top of the window to 0.26 at the bottom. The
        // random part lifts each window as a whole, so they don't all look the same.
        const float reflection = Clamp01(1.2f - at.y * 1.2f + 0.25f * RandomAt(column, row));
        Paint       glass      = glm::mix(Paint(0.22f, 0.33f, 0.42f), Paint(0.55f, 0.68f, 0.78f), reflection);
        if (RandomAt(column, row, 8) < 0.35f && at.y > 0.42f)
            PaintOver(glass, Paint(0.95f, 0.80f, 0.50f), 0.45f);  // a room with light
        return Vector4(glass, 1);
    });
}

ImageData PaintBoards()
{
    struct Brand
    {
        std::string_view name;
        std::uint32_t    ground, letters, accent;
    };
    constexpr std::array<Brand, BoardCount> Brands{
        Brand{ "MOSSWELL TEA", 0x0E5A3A, 0xF4EBC8, 0xE8B23A },  Brand{ "ZINGABO", 0xD91E4A, 0xFFFFFF, 0xFFD23A },
        Brand{ "NIMBUSK AIR", 0x123A8C, 0xFFFFFF, 0x59C7F2 },   Brand{ "PEPPERVANE", 0xF2F2EE, 0xB0231C, 0x222222 },
        Brand{ "TALLOWAY BANK", 0x2A1650, 0xF3D9FF, 0xF08A2C }, Brand{ "HUMBLEBOLT", 0xFFC21F, 0x1A1A1A, 0xD03A1A },
        Brand{ "DOODLEBERRY", 0x14A3A8, 0xFFFFFF, 0xFFE66B },   Brand{ "THWOK BATS", 0x171A22, 0xFFFFFF, 0xFF6A2A },
    };
    constexpr int   Width = 1024, Height = 128, StripesWidth = 96, Frame = 4;
    constexpr float TallestLetters = 74, WidestText = 760;

    // All boards lie below each other in one picture. The whole part of `down` picks the brand and
    // the rest becomes the pixel row within that board, so `part.y` must stay below 1.
    ImageData image = PaintImage(Width, Height * BoardCount, [&](Vector2 part) {
        const float  x = part.x * Width, down = part.y * BoardCount;
        const float  y     = (down - std::floor(down)) * Height;
        const Brand& brand = Brands[static_cast<std::size_t>(down)];

        Paint      paint     = FromHex(brand.ground) * (1.04f - 0.10f * y / Height);
        const bool isAtEnd   = x < StripesWidth || x > Width - StripesWidth;
        // Adding a part of y to x slants the stripes. They repeat every 48 pixels and half of that
        // is coloured.
        const bool isStriped = std::fmod(x + y * 0.8f, 48.0f) < 24;
        if (isAtEnd && isStriped)
            paint = FromHex(brand.accent);
        return Vector4(y < Frame || y > Height - Frame ? paint * 0.6f : paint, 1);
    });
    for (std::size_t i = 0; i < Brands.size(); ++i)
    {
        // Letters get the full 74 unless the text would then be wider than 760. A name 12 times as
        // wide as its capitals are high gets 63. Between the striped ends there are 832 pixels, so
        // 36 stay free on each side.
        const float height =
            std::min(TallestLetters, WidestText * StrokeFont::CapitalHeight / StrokeFont::GetWidth(Brands[i].name));
        // The middle of board i in the whole picture, 320 for the third one. Half the letters'
        // height above it is where the text starts.
        const float middle = (static_cast<float>(i) + 0.5f) * Height;
        StrokeFont::Write(
            image, Brands[i].name, { Width / 2, middle - height / 2 },
            { .height = height, .paint = FromHex(Brands[i].letters), .weight = 0.80f, .slant = 0.10f, .isCentred = true });
    }
    return image;
}

// A ball in the sun. Without words, because players read different languages.
ImageData PaintScreen()
{
    constexpr int   Width = 1024, Height = 512;
    constexpr float Radius = 170, Rays = 9, SeamBend = 2.4f, ThreadsPerRadius = 9;
    const Paint     leather = FromHex(0xC2242B), thread = FromHex(0xF6E7CF), sun = FromHex(0xF05C1F);

    return PaintImage(Width, Height, [&](Vector2 part) {
        const Vector2 place = (part - Vector2(0.5f)) * Vector2(Width, Height) / Radius;  // in radii from the ball's middle
        const float   far   = glm::length(place);

        Paint paint = glm::mix(Paint(0.05f, 0.09f, 0.22f), Paint(0.12f, 0.07f, 0.28f), part.x) * (1.25f - 0.4f * part.y);
        // Dividing by a full turn spreads the rays evenly. Their number must be whole, or the
        // pattern would break where the angle jumps from pi to -pi.
        PaintOver(paint, sun, 0.45f * Cover(DistanceToStripe(std::atan2(place.y, place.x), Rays / (2 * Pi)) - 0.25f, 0.02f));
        // A disc larger than the ball, which later covers all but a ring of 0.2 radii, or 34
        // pixels.
        PaintOver(paint, sun, Cover(far - 1.2f, 0.01f));

        // The distance from a large circle whose edge passes through the ball's middle. That bends
        // the seam, and a larger SeamBend would make it straighter.
        const float acrossSeam = std::abs(glm::length(place + Vector2(SeamBend, 0)) - SeamBend);
        // Brightest at the upper left, as if the sun stood there, and darker with the distance
        // from that point.
        Paint       ball       = leather * (1.15f - 0.35f * glm::distance(place, { -0.4f, -0.4f }));
        // The inner difference gives two rows, 0.13 to each side of the seam, and the second
        // factor cuts them into stitches.
        PaintOver(ball, thread,
                  Cover(std::abs(acrossSeam - 0.13f) - 0.055f, 0.02f) *
                      Cover(DistanceToStripe(place.y, ThreadsPerRadius) - 0.22f, 0.15f));
        // The ball's colour is worked out for each pixel, and only here is it limited to its
        // circle.
        PaintOver(paint, ball, Cover(far - 1, 0.01f));
        return Vector4(paint, 1);
    });
}
