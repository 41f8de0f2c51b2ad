/*
 * Paints the images of the turf: the outfield, a repeating tile of grass blades, and the pitch.
 * PaintOutfield and PaintPitch work on each pixel alone: they turn it into a place around the
 * image's centre, mix a base colour from noise and lay dry grass, wear or cracks over it, later
 * layers on top of earlier ones. PaintBlades instead strews random strokes over a buffer, one
 * after the other, and then scales the whole to a fixed average.
 */
#include "baker/ground/GroundPainter.h"
#include "baker/painting/Noise.h"
#include "engine/Random.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float SquareHalfWidth = 16, SquareHalfLength = 13.5f;  // the area of prepared strips, one of which is the pitch
constexpr float StripWidth = 3.66f;

void AddSquare(Paint& paint, const OutfieldPlan& plan, Vector2 place, float noise)
{
    const Vector2 half = glm::abs(place);
    if (half.x > SquareHalfWidth || half.y > SquareHalfLength)
        return;
    // Each strip looks and ends differently, or the whole area would look like a carpet.
    const int   strip = static_cast<int>(std::floor((place.x + StripWidth / 2) / StripWidth)) + 40;
    // Squaring keeps half-used strips faint: 0.5 gives 0.05 + 0.34 * 0.25 = 0.135, but 1 gives
    // 0.39.
    const float used  = RandomAt(strip, 3);
    const float end   = SquareHalfLength - 2.5f * RandomAt(strip, 7);
    // The larger edge comes first, so the cover falls outwards: it is full until 3 m before the
    // strip's end and 0 beyond it. The noise frays that line.
    const float cover =
        SmoothStep(end, end - 3.0f, half.y + (noise - 0.5f) * 2.0f) * SmoothStep(SquareHalfWidth, 14.0f, half.x);
    PaintOver(paint, FromColor(plan.dry), cover * (0.05f + 0.34f * used * used) * (0.75f + 0.5f * noise));
}

void AddRunUps(Paint& paint, const OutfieldPlan& plan, Vector2 place, float noise)
{
    for (const float end : { -1.0f, 1.0f })
    {
        // Multiplying both x and y by end turns the ground by half a turn instead of mirroring it:
        // the run-up is centred on x = 0.9 at one end and on x = -0.9 at the other.
        const float along = place.y * end;
        if (along < 10 || along > 32)
            continue;
        const float fromRun = std::abs(place.x * end - 0.9f);
        PaintOver(paint, FromColor(plan.dry) * 0.95f,
                  0.30f * SmoothStep(1.0f, 0.2f, fromRun + noise - 0.5f) * SmoothStep(32, 20, along));
    }
}

// Only rings are painted. The shader draws straight bands, because they depend on the view.
float GetRingBand(Vector2 place, float noise)
{
    constexpr float RingWidth = 5.5f;
    const float     radius    = glm::length(place) + noise;
    // The result goes from -1 in dark rings to 1 in light ones, and 0 leaves the grass as it is.
    // The inner 22 m hold no rings, which spares the square: its corners are 20.9 m from the
    // centre.
    return radius < 22 ? 0 : Clamp01((0.25f - DistanceToStripe(radius, 1 / (2 * RingWidth))) * 12 + 0.5f) * 2 - 1;
}
}

ImageData PaintOutfield(const OutfieldPlan& plan)
{
    constexpr int Size  = 1024;
    const Paint   green = FromColor(plan.grass);
    return PaintImage(Size, Size, [&](Vector2 part) {
        const Vector2 place = (part - 0.5f) * OutfieldMetres;
        const float   drift = CloudNoise(Vector3(place * 0.06f, 1), 4);
        const float   patch = CloudNoise(Vector3(place * 0.45f, 5), 3);
        const float   fine  = CloudNoise(Vector3(place * 2.2f, 9), 2);
        const float   speck = RandomAt(static_cast<int>(part.x * Size), static_cast<int>(part.y * Size));

        Paint paint = glm::mix(green * 0.92f, green * 1.08f, Clamp01(drift * 1.6f - 0.3f));
        paint *= 0.91f + 0.10f * patch + 0.06f * fine + 0.07f * speck;
        // Dryness works twice: it lowers the noise needed for a dry patch, and it tints the whole
        // field a little. With 0.5, a patch of 0.6 gets 0.18 * 2.2 * 0.35 + 0.05 = 0.19.
        PaintOver(paint, FromColor(plan.dry), Clamp01((patch + plan.dryness - 0.92f) * 2.2f) * 0.35f + plan.dryness * 0.1f);
        if (plan.mowing == MowingKind::Rings)
            paint *= 1 + 0.045f * GetRingBand(place, fine * 0.3f);
        AddSquare(paint, plan, place, fine);
        AddRunUps(paint, plan, place, fine);
        return Vector4(paint, 1);
    });
}

ImageData PaintBlades()
{
    constexpr int Size = 1024, BladeCount = 90000;
    const Paint   soil(0.40f, 0.41f, 0.36f), green(0.47f, 0.50f, 0.36f), straw(0.56f, 0.52f, 0.40f);

    std::vector<Paint> texels(Size * Size, soil);
    const auto         at = [&](float x, float y) -> Paint& {
        // Blades that leave the image come in again on the opposite side, so the tile has no
        // seams. The mask does this for negative places too, as -1 & 1023 is 1023, but only while
        // Size is a power of two. Without the floor, -0.5 would become 0 rather than -1.
        const int column = static_cast<int>(std::floor(x)) & (Size - 1), row = static_cast<int>(std::floor(y)) & (Size - 1);
        return texels[static_cast<std::size_t>(row * Size + column)];
    };

    Random random(7);
    for (int blade = 0; blade < BladeCount; ++blade)
    {
        constexpr float Step       = 0.6f;
        const float     layer      = blade < BladeCount / 2 ? 0.82f : 1;  // the first ones are lower and darker
        const float     brightness = random.Float(0.62f, 1.38f) * layer;
        const float     length     = random.Float(7, 22);
        const float     turn       = random.Float(-2.4f, -0.7f) + (random.Part() < 0.3f ? 1.2f : 0);
        const float     bend       = random.Float(-0.03f, 0.03f);
        const float     dry        = random.Part();
        const Paint     paint      = glm::mix(green, straw, dry * dry) * brightness;

        Vector2 place(random.Float(0, Size), random.Float(0, Size)), way(std::cos(turn), std::sin(turn));
        // Steps shorter than a texel leave no holes in the blade. It gets brighter from its root,
        // 0.72, to its tip, about 1.17.
        for (float along = 0; along < length; along += Step)
        {
            const Paint lit = paint * (0.72f + 0.45f * along / length);
            PaintOver(at(place.x, place.y), lit, 0.75f);
            PaintOver(at(place.x + 1, place.y), lit * 0.9f, 0.35f);
            place += way * Step;
            way.x += bend * 0.5f;
        }
    }

    // The shader doubles the values, so their average must be 0.5.
    Paint mean(0);
    for (const Paint& texel : texels)
        mean += texel / static_cast<float>(texels.size());
    ImageData image(Size, Size);
    // Each channel is divided by its own mean, so the average is a neutral grey whatever the
    // colours above.
    for (int y = 0; y < Size; ++y)
        for (int x = 0; x < Size; ++x)
            SetPixel(image, x, y, texels[static_cast<std::size_t>(y * Size + x)] / mean * 0.5f);
    return image;
}

namespace
{
// Dried mud consists of cells; a crack is where two of them are equally near.
float GetDistanceToCrack(Vector2 place)
{
    constexpr float CellsPerMetre = 5.5f;
    const Vector2   warp(CloudNoise(Vector3(place * 4.0f, 3), 2), CloudNoise(Vector3(place * 4.0f, 6), 2));
    const Vector2   at   = place * CellsPerMetre + warp * 1.2f;
    const Vector2   cell = glm::floor(at);

    float nearest = 9, second = 9;
    for (int x = -1; x <= 1; ++x)
        for (int y = -1; y <= 1; ++y)
        {
            const Vector2 other  = cell + Vector2(x, y);
            const int     column = static_cast<int>(other.x), row = static_cast<int>(other.y);
            const float   distance = glm::distance(at, other + Vector2(RandomAt(column, row, 1), RandomAt(column, row, 2)));
            // The order matters: second has to see the old nearest. With 0.4 and 0.9 so far, a
            // distance of 0.3 makes second 0.4 and then nearest 0.3. The other way round both
            // would be 0.3, and the whole pitch would count as a crack.
            second                 = std::min(second, std::max(nearest, distance));
            nearest                = std::min(nearest, distance);
        }
    return second - nearest;
}

float Worn(Vector2 quarter, Vector2 center, Vector2 radii)
{
    // The result is 1 at the center, 0.37 one radius away and 0.02 two radii away.
    const Vector2 offset = (quarter - center) / radii;
    return std::exp(-glm::dot(offset, offset));
}
}

ImageData PaintPitch(const PitchLook& look)
{
    constexpr int Width = 512, Height = 2560;
    const Paint   soil = FromColor(look.soil), grass(0.60f, 0.62f, 0.34f);
    return PaintImage(Width, Height, [&](Vector2 part) {
        const Vector2 place   = (part - 0.5f) * PitchMetres;
        // This folds the pitch into one quarter, so each worn spot below appears at both ends and
        // on both sides.
        const Vector2 quarter = glm::abs(place);
        const float   drift   = CloudNoise(Vector3(place * 1.3f, 2), 4);
        const float   crumbs  = CloudNoise(Vector3(place * 14.0f, 4), 4);
        const float   grit    = SoftNoise({ place.x * 90, place.y * 60, 1 });

        Paint paint = glm::mix(soil, soil * Paint(0.925f, 0.91f, 0.87f), Clamp01(drift * 1.8f - 0.4f));
        paint *= 0.90f + 0.14f * crumbs + 0.05f * (grit - 0.5f);

        const float green =
            Clamp01((CloudNoise(Vector3(place * 3.0f, 8), 3) - 0.80f + look.grass) * 3) * (0.15f + look.grass * 0.6f);
        PaintOver(paint, grass * (0.85f + 0.3f * crumbs), green + 0.10f * SmoothStep(0.9f, 1.8f, quarter.x));
        // A crack is at full strength up to 0.01 from its middle and gone at 0.045, in cells
        // rather than metres. It also needs drift above 0.29, so cracks come in patches.
        if (quarter.y < 9.5f && look.cracks > 0)
            paint *=
                1 - 0.52f * look.cracks * Clamp01((0.045f - GetDistanceToCrack(place)) / 0.035f) * Clamp01(drift * 2.4f - 0.7f);

        const float bowlersLand = Worn(quarter, { 0.55f, 8.75f }, { 0.34f, 0.42f }) * (0.6f + 0.8f * (crumbs - 0.3f));
        const float guard       = Worn(quarter, { 0.22f, 9.0f }, { 0.40f, 0.30f });
        const float goodLength  = Worn(quarter, { 0.10f, 4.8f }, { 0.5f, 1.6f }) * crumbs * 1.6f;
        PaintOver(paint, soil * Paint(0.75f, 0.685f, 0.62f) * (0.8f + 0.4f * crumbs), 1.05f * look.wear * bowlersLand);
        PaintOver(paint, soil * Paint(0.80f, 0.74f, 0.68f) * (0.8f + 0.4f * crumbs), 0.70f * look.wear * guard);
        PaintOver(paint, soil * Paint(0.83f, 0.80f, 0.755f), 0.50f * look.wear * goodLength);

        const float frayed = crumbs - 0.45f;
        // This becomes the alpha. It falls from 1 to 0 between 1.50 and 1.80 m across, and between
        // 11.2 and 12.1 m along. Crumbs above 0.45 pull the edge inwards, lower ones push it out.
        const float cover =
            SmoothStep(1.80f, 1.50f, quarter.x + frayed * 0.25f) * SmoothStep(12.1f, 11.2f, quarter.y + frayed * 0.9f);
        return Vector4(paint, cover);
    });
}
