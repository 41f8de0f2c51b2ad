/*
 * Draws text from line segments instead of a font file. Draw builds each letter with a Pen, and
 * GetGlyph keeps the results in a table that is filled on first use. GetWidth and GetDistance walk
 * along the text with the same widths and gaps, so layout and painting agree. Write visits the
 * pixels around the text, converts each to glyph units and blends it by its distance to the
 * nearest stroke.
 */
#include "baker/painting/StrokeFont.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

namespace
{
struct Stroke
{
    // In glyph units, from the lower left corner of the letter, with y up.
    Vector2 from, to;
};

struct Glyph
{
    std::vector<Stroke> strokes;
    // How far the next letter moves on, without the gap. Strokes may reach slightly beyond it.
    float               width = 4;
};

// Collects the strokes of one letter.
class Pen
{
public:
    explicit Pen(float width = 4) { m_Glyph.width = width; }

    Pen& Line(std::initializer_list<Vector2> points)
    {
        // Each point is joined to the one before, so n points make n - 1 strokes. The list must
        // not be empty, since the loop starts at the second point.
        for (const Vector2* point = points.begin() + 1; point != points.end(); ++point)
            m_Glyph.strokes.push_back({ point[-1], point[0] });
        return *this;
    }

    // Angles are in degrees, anticlockwise from the right.
    Pen& Arc(Vector2 center, Vector2 radii, float fromDegrees, float toDegrees, int steps = 8)
    {
        // The arc becomes `steps` straight pieces: half a circle in 8 steps turns 22.5 degrees
        // each. When `toDegrees` is the smaller angle, it runs clockwise. `steps` must be above 0.
        const auto at = [&](int step) {
            const float angle =
                glm::mix(fromDegrees, toDegrees, static_cast<float>(step) / static_cast<float>(steps)) * RadiansPerDegree;
            return center + radii * Vector2(std::cos(angle), std::sin(angle));
        };
        for (int step = 0; step < steps; ++step)
            m_Glyph.strokes.push_back({ at(step), at(step + 1) });
        return *this;
    }

    Pen& Star()
    {
        // Joins each tip to the next but one, which gives a five-pointed star in one closed line.
        // Indices 5 and 6 go round the circle again, to tips 0 and 1.
        for (int point = 0; point < 5; ++point)
        {
            const auto tip = [](int index) {
                const float angle = Pi / 2 + 2 * Pi * static_cast<float>(index) / 5;
                return Vector2(2 + 2 * std::cos(angle), 3 + 2 * std::sin(angle));
            };
            m_Glyph.strokes.push_back({ tip(point), tip(point + 2) });
        }
        return *this;
    }

    // Lets a chain of calls be returned as a Glyph. It copies, because the pen is a temporary that
    // ends with the statement.
    operator Glyph() const { return m_Glyph; }

private:
    Glyph m_Glyph;
};

// An upper and a lower half circle, joined by straight sides from height 2 to 4. O, 0 and Q share
// it.
Glyph DrawOval()
{
    return Pen()
        .Arc({ 2, 4 }, { 2, 2 }, 0, 180)
        .Line({ { 0, 4 }, { 0, 2 } })
        .Arc({ 2, 2 }, { 2, 2 }, 180, 360)
        .Line({ { 4, 2 }, { 4, 4 } });
}

// Capitals stand on y = 0 and reach up to 6; x runs from 0 to the width given to the Pen. A wider
// or narrower letter needs that width changed along with its points, or the spacing of the text is
// wrong. Where an arc continues a line, its end has to be calculated to meet it.
Glyph Draw(char letter)
{
    switch (letter)
    {
    case 'A': return Pen().Line({ { 0, 0 }, { 2, 6 }, { 4, 0 } }).Line({ { 0.7f, 2 }, { 3.3f, 2 } });
    // The bowls meet at height 3.2: the lower one is 1.6 around 1.6, the upper one 1.4 around 4.6.
    // The lower one reaches further right, to 4 instead of 3.6.
    case 'B':
        return Pen()
            .Line({ { 2.3f, 3.2f }, { 0, 3.2f }, { 0, 0 }, { 2.4f, 0 } })
            .Arc({ 2.4f, 1.6f }, { 1.6f, 1.6f }, -90, 90)
            .Line({ { 0, 3.2f }, { 0, 6 }, { 2.2f, 6 } })
            .Arc({ 2.2f, 4.6f }, { 1.4f, 1.4f }, 90, -90);
    case 'C': return Pen().Arc({ 2, 4 }, { 2, 2 }, 25, 180).Line({ { 0, 4 }, { 0, 2 } }).Arc({ 2, 2 }, { 2, 2 }, 180, 335);
    case 'D':
        return Pen()
            .Line({ { 1.8f, 0 }, { 0, 0 }, { 0, 6 }, { 1.8f, 6 } })
            .Arc({ 1.8f, 3.8f }, { 2.2f, 2.2f }, 90, 0)
            .Line({ { 4, 3.8f }, { 4, 2.2f } })
            .Arc({ 1.8f, 2.2f }, { 2.2f, 2.2f }, 0, -90);
    case 'E': return Pen().Line({ { 3.8f, 0 }, { 0, 0 }, { 0, 6 }, { 3.8f, 6 } }).Line({ { 0, 3.1f }, { 3.2f, 3.1f } });
    case 'F': return Pen().Line({ { 0, 0 }, { 0, 6 }, { 3.8f, 6 } }).Line({ { 0, 3.1f }, { 3.2f, 3.1f } });
    case 'G':
        return Pen()
            .Arc({ 2, 4 }, { 2, 2 }, 25, 180)
            .Line({ { 0, 4 }, { 0, 2 } })
            .Arc({ 2, 2 }, { 2, 2 }, 180, 360)
            .Line({ { 4, 2 }, { 4, 2.9f }, { 2.3f, 2.9f } });
    case 'H': return Pen().Line({ { 0, 0 }, { 0, 6 } }).Line({ { 4, 0 }, { 4, 6 } }).Line({ { 0, 3 }, { 4, 3 } });
    // The width is almost nothing, because the visible thickness comes from the weight of the
    // stroke.
    case 'I': return Pen(0.2f).Line({ { 0.1f, 0 }, { 0.1f, 6 } });
    case 'J': return Pen(3.6f).Line({ { 3.6f, 6 }, { 3.6f, 1.8f } }).Arc({ 1.8f, 1.8f }, { 1.8f, 1.8f }, 0, -170);
    case 'K': return Pen().Line({ { 0, 0 }, { 0, 6 } }).Line({ { 3.8f, 6 }, { 0, 2.4f } }).Line({ { 1.4f, 3.7f }, { 4, 0 } });
    case 'L': return Pen(3.6f).Line({ { 0, 6 }, { 0, 0 }, { 3.6f, 0 } });
    case 'M': return Pen(4.6f).Line({ { 0, 0 }, { 0, 6 }, { 2.3f, 2.2f }, { 4.6f, 6 }, { 4.6f, 0 } });
    case 'N': return Pen().Line({ { 0, 0 }, { 0, 6 }, { 4, 0 }, { 4, 6 } });
    case 'O':
    case '0': return DrawOval();
    case 'P':
        return Pen()
            .Line({ { 0, 0 }, { 0, 6 }, { 2.3f, 6 } })
            .Arc({ 2.3f, 4.3f }, { 1.7f, 1.7f }, 90, -90)
            .Line({ { 2.3f, 2.6f }, { 0, 2.6f } });
    // The tail goes slightly below the line on which the letters stand.
    case 'Q':
    {
        Glyph glyph = DrawOval();
        glyph.strokes.push_back({ { 2.4f, 1.6f }, { 4.2f, -0.3f } });
        return glyph;
    }
    case 'R':
        return Pen()
            .Line({ { 0, 0 }, { 0, 6 }, { 2.3f, 6 } })
            .Arc({ 2.3f, 4.4f }, { 1.6f, 1.6f }, 90, -90)
            .Line({ { 2.3f, 2.8f }, { 0, 2.8f } })
            .Line({ { 1.9f, 2.8f }, { 4, 0 } });
    // Both arcs meet at (2, 3): the upper one arrives there anticlockwise at 270 degrees, the
    // lower one leaves clockwise from 90.
    case 'S': return Pen().Arc({ 2, 4.5f }, { 1.9f, 1.5f }, 25, 270).Arc({ 2, 1.5f }, { 2, 1.5f }, 90, -155);
    case 'T': return Pen().Line({ { 2, 0 }, { 2, 6 } }).Line({ { 0, 6 }, { 4, 6 } });
    case 'U': return Pen().Line({ { 0, 6 }, { 0, 2 } }).Arc({ 2, 2 }, { 2, 2 }, 180, 360).Line({ { 4, 2 }, { 4, 6 } });
    case 'V': return Pen().Line({ { 0, 6 }, { 2, 0 }, { 4, 6 } });
    case 'W': return Pen(5.2f).Line({ { 0, 6 }, { 1.3f, 0 }, { 2.6f, 4.4f }, { 3.9f, 0 }, { 5.2f, 6 } });
    case 'X': return Pen().Line({ { 0, 0 }, { 4, 6 } }).Line({ { 0, 6 }, { 4, 0 } });
    case 'Y': return Pen().Line({ { 0, 6 }, { 2, 3 }, { 4, 6 } }).Line({ { 2, 3 }, { 2, 0 } });
    case 'Z': return Pen().Line({ { 0, 6 }, { 4, 6 }, { 0, 0 }, { 4, 0 } });
    case '1': return Pen(1.8f).Line({ { 0.2f, 4.7f }, { 1.6f, 6 }, { 1.6f, 0 } });
    // The line begins where the arc ends: at -25 degrees, x is 2 + 1.9 * 0.906 = 3.72 and y is 4.1
    // - 1.9 * 0.423 = 3.3.
    case '2': return Pen().Arc({ 2, 4.1f }, { 1.9f, 1.9f }, 165, -25).Line({ { 3.72f, 3.3f }, { 0, 0 }, { 4, 0 } });
    case '3': return Pen().Arc({ 1.9f, 4.6f }, { 1.7f, 1.4f }, 155, -90).Arc({ 1.9f, 1.6f }, { 2, 1.6f }, 90, -155);
    case '4': return Pen().Line({ { 3, 0 }, { 3, 6 }, { 0, 1.7f }, { 4.1f, 1.7f } });
    case '5': return Pen().Line({ { 3.7f, 6 }, { 0.5f, 6 }, { 0.3f, 3.2f } }).Arc({ 1.9f, 2 }, { 2, 2 }, 135, -150);
    // Full circles get more steps, to stay round. The stem starts at the bowl's leftmost point,
    // (0, 2). The 9 is the same shape turned by half a circle around (2, 3).
    case '6': return Pen().Arc({ 2, 2 }, { 2, 2 }, 0, 360, 14).Arc({ 3.6f, 2 }, { 3.6f, 4 }, 180, 105);
    case '7': return Pen().Line({ { 0, 6 }, { 4, 6 }, { 1.4f, 0 } });
    case '8': return Pen().Arc({ 2, 4.5f }, { 1.7f, 1.5f }, 0, 360, 12).Arc({ 2, 1.5f }, { 2, 1.5f }, 0, 360, 12);
    case '9': return Pen().Arc({ 2, 4 }, { 2, 2 }, 0, 360, 14).Arc({ 0.4f, 4 }, { 3.6f, 4 }, 0, -75);
    case '-': return Pen(3).Line({ { 0.5f, 3 }, { 2.5f, 3 } });
    // A very short stroke; its weight makes it a dot.
    case '.': return Pen(0.3f).Line({ { 0.1f, 0 }, { 0.2f, 0 } });
    case '\'': return Pen(0.3f).Line({ { 0.1f, 6 }, { 0.1f, 4.8f } });
    case '&':
        return Pen(4.4f)
            .Line({ { 4.2f, 0 }, { 0.8f, 4.2f } })
            .Arc({ 1.8f, 4.8f }, { 1.2f, 1.2f }, 200, -30)
            .Line({ { 2.8f, 4.2f }, { 0.6f, 2.4f } })
            .Arc({ 1.7f, 1.5f }, { 1.6f, 1.5f }, 140, 350);
    case ':': return Pen(0.3f).Line({ { 0.1f, 1 }, { 0.2f, 1 } }).Line({ { 0.1f, 4 }, { 0.2f, 4 } });
    case '/': return Pen(3).Line({ { 0, -0.5f }, { 3, 6.5f } });
    case '+': return Pen().Line({ { 0, 3 }, { 4, 3 } }).Line({ { 2, 1 }, { 2, 5 } });
    case '!': return Pen(0.3f).Line({ { 0.1f, 6 }, { 0.1f, 2 } }).Line({ { 0.1f, 0 }, { 0.2f, 0 } });
    case '*': return Pen().Star();
    // The space and unknown characters have no strokes and only take up room.
    default: return Pen(1.8f);
    }
}

const Glyph& GetGlyph(char letter)
{
    constexpr std::size_t GlyphCount = 128;  // ASCII
    // Drawn once, at the first call, and constant from then on, so the returned references stay
    // valid.
    static const auto     glyphs     = [] {
        std::array<Glyph, GlyphCount> drawn;
        for (std::size_t i = 0; i < drawn.size(); ++i)
            drawn[i] = Draw(static_cast<char>(i));
        return drawn;
    }();

    const bool isLowerCase = letter >= 'a' && letter <= 'z';
    // Unsigned, because a char can be negative. Bytes from 128 up become a space, so a UTF-8
    // letter of two bytes takes the room of two spaces.
    const auto index       = static_cast<unsigned char>(isLowerCase ? letter - 'a' + 'A' : letter);
    return glyphs[index < GlyphCount ? index : ' '];
}
}

float StrokeFont::GetWidth(std::string_view text, float gap)
{
    float width = 0;
    for (const char letter : text)
        width += GetGlyph(letter).width + gap;
    // The loop adds a gap after every letter, so the last is removed: "AI" is 4 + 1.6 + 0.2 = 5.8
    // wide. For an empty text this would be negative, hence the maximum.
    return std::max(0.0f, width - gap);
}

float StrokeFont::GetDistance(std::string_view text, Vector2 place, float gap)
{
    // Letters further to the side are skipped to save time, so distances above this may come out
    // too large. Weights and outlines have to stay below it.
    constexpr float Reach = 2;  // the widest outline

    // The large start value is also the result when no stroke is near, which counts as far
    // outside.
    float nearest = 1e9f, left = 0;
    for (const char letter : text)
    {
        const Glyph& glyph = GetGlyph(letter);
        if (place.x > left - Reach && place.x < left + glyph.width + Reach)
            for (const Stroke& stroke : glyph.strokes)
                nearest = std::min(nearest, DistanceToLine(place - Vector2(left, 0), stroke.from, stroke.to));
        // Skipped letters must move the position on too.
        left += glyph.width + gap;
    }
    return nearest;
}

void StrokeFont::Write(ImageData& image, std::string_view text, Vector2 topLeft, const Style& style)
{
    constexpr float Margin = 0.4f;  // for slanted and heavy letters, in capital heights

    // A height of 32 pixels gives 6 / 32 = 0.1875 units for each pixel. The height must not be 0.
    const float unitsPerPixel = CapitalHeight / style.height;
    const float width         = GetWidth(text) / unitsPerPixel;
    // Here `topLeft.x` was the middle of the text; it has to become the left side before the loops
    // use it.
    if (style.isCentred)
        topLeft.x -= width / 2;

    const float margin = Margin * style.height;
    // The margin can reach outside the image, where BlendPixel ignores the pixels.
    for (int y = static_cast<int>(topLeft.y - margin); y <= static_cast<int>(topLeft.y + style.height + margin); ++y)
        for (int x = static_cast<int>(topLeft.x - margin); x <= static_cast<int>(topLeft.x + width + margin); ++x)
        {
            const Vector2 pixel = (Vector2(x, y) + 0.5f - topLeft) * unitsPerPixel;
            // Image rows run downwards, but glyphs are drawn upwards.
            Vector2       place(pixel.x, CapitalHeight - pixel.y);
            // Moves the sampled place instead of the letter. With a slant of 0.2, the top looks up
            // 0.6 units further left, so the letter leans right there, and as far left at the
            // bottom; the middle stays in place.
            place.x -= (place.y - CapitalHeight / 2) * style.slant;
            // Below 0 is inside the stroke. The division turns units into pixels, so the soft edge
            // is one pixel wide at any text height. Since the whole text gives one distance,
            // crossing strokes are not blended twice.
            BlendPixel(image, x, y, style.paint, Cover((GetDistance(text, place) - style.weight) / unitsPerPixel, 1));
        }
}
