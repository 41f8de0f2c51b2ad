/*
 * Turns an outline into a grid of distances from its edge. The constructor first lets each edge
 * lower the squared distances of the pixels near it, then goes through the rows and finds out
 * which pixels are inside, which decides the sign. Both steps treat each loop as a closed polygon
 * and measure at pixel centers, hence the added 0.5. Grow and Cut then work on the finished bytes
 * alone.
 */
#include "engine/ui/text/DistanceField.h"

// FreeType can also create distance fields, but needs 5 ms per letter; this needs a hundredth of that.
namespace
{
constexpr float Spread = DistanceField::SpreadPixels;

// Stores the squared distance to the nearest edge. Each edge only affects the pixels around it.
void MeasureEdge(Vector2 from, Vector2 to, int width, int height, std::vector<float>& squared)
{
    const Vector2 along     = to - from;
    // The lower limit avoids a division by zero for an edge without length, which then counts as a
    // single point.
    const float   perLength = 1 / std::max(glm::dot(along, along), 1e-12f);
    const int     left      = std::max(0, static_cast<int>(std::min(from.x, to.x) - Spread));
    const int     right     = std::min(width, static_cast<int>(std::max(from.x, to.x) + Spread) + 1);
    const int     top       = std::max(0, static_cast<int>(std::min(from.y, to.y) - Spread));
    const int     bottom    = std::min(height, static_cast<int>(std::max(from.y, to.y) + Spread) + 1);
    for (int y = top; y < bottom; ++y)
    {
        float* const row     = &squared[static_cast<std::size_t>(y) * static_cast<std::size_t>(width)];
        const float  offsetY = static_cast<float>(y) + 0.5f - from.y;
        for (int x = left; x < right; ++x)
        {
            const float offsetX = static_cast<float>(x) + 0.5f - from.x;
            // The nearest point of the edge as a part of its length; limited to 0 to 1, so that
            // beyond the ends the distance to the end point counts.
            const float part    = std::min(std::max((offsetX * along.x + offsetY * along.y) * perLength, 0.0f), 1.0f);
            const float restX   = offsetX - part * along.x;
            const float restY   = offsetY - part * along.y;
            row[x]              = std::min(row[x], restX * restX + restY * restY);
        }
    }
}

struct Crossing
{
    float x;
    int   turn;  // +1 where the edge runs down
};

void FindCrossings(const Outline& outline, float y, std::vector<Crossing>& crossings)
{
    crossings.clear();
    for (const std::vector<Vector2>& loop : outline.GetLoops())
        for (std::size_t i = 0; i < loop.size(); ++i)
        {
            const Vector2 from = loop[i];
            const Vector2 to   = loop[(i + 1) % loop.size()];
            // Counting only one end as inclusive means that a corner exactly on the line is
            // counted once where the outline passes through it, and that level edges, which would
            // divide by zero, are left out.
            if ((from.y <= y) != (to.y <= y))
                crossings.push_back({ from.x + (y - from.y) / (to.y - from.y) * (to.x - from.x), from.y <= y ? 1 : -1 });
        }
    std::sort(crossings.begin(), crossings.end(), [](const Crossing& a, const Crossing& b) { return a.x < b.x; });
}
}

DistanceField::DistanceField(const Outline& outline, int fieldWidth, int fieldHeight)
    : width(fieldWidth)
    , height(fieldHeight)
    , values(static_cast<std::size_t>(fieldWidth) * static_cast<std::size_t>(fieldHeight))
{
    // The start value is also the largest: a pixel that no edge comes near keeps the full spread
    // of 8 pixels.
    std::vector<float> squared(values.size(), Spread * Spread);
    for (const std::vector<Vector2>& loop : outline.GetLoops())
        for (std::size_t i = 0; i < loop.size(); ++i)
            MeasureEdge(loop[i], loop[(i + 1) % loop.size()], width, height, squared);

    std::vector<Crossing> crossings;
    for (int y = 0; y < height; ++y)
    {
        FindCrossings(outline, static_cast<float>(y) + 0.5f, crossings);
        std::size_t next = 0;
        int         turn = 0;
        for (int x = 0; x < width; ++x)
        {
            // Crossings are sorted by x, so one pass over the row is enough; next is the number of
            // crossings to the left of the pixel's center.
            for (; next < crossings.size() && crossings[next].x <= static_cast<float>(x) + 0.5f; ++next)
                turn += crossings[next].turn;
            // With the even-odd rule, a loop within another is a hole. Otherwise it is only one if
            // it runs the opposite way, so that the turns add up to zero.
            const bool        isInside = outline.rule == Outline::Rule::EvenOdd ? next % 2 == 1 : turn != 0;
            const std::size_t at = static_cast<std::size_t>(y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(x);
            const float       distance = std::sqrt(squared[at]) / Spread * 127;
            // Four pixels from the edge, the distance is 63.5, which gives 191 inside and 64
            // outside.
            values[at]                 = static_cast<std::uint8_t>(128 + (isInside ? distance : -distance));
        }
    }
}

void DistanceField::Grow(float pixels)
{
    // Two pixels add 31.75 to each value. Without the limits, values near the ends would leave the
    // range of a byte.
    for (std::uint8_t& value : values)
        value = static_cast<std::uint8_t>(std::clamp(static_cast<float>(value) + pixels / Spread * 127, 0.0f, 255.0f));
}

void DistanceField::Cut(const DistanceField& within)
{
    assert(values.size() == within.values.size());
    // The smaller value is the one further outside, so only what is inside both stays inside.
    for (std::size_t i = 0; i < values.size(); ++i)
        values[i] = std::min(values[i], within.values[i]);
}
