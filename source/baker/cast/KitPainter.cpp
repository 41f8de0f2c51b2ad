/*
 * Paints a cricketer's kit onto its texture atlas from the place, normal and surface that the
 * atlas map gives for a texel. PaintKit converts the colours once into a Palette, PaintTexel picks
 * a painter by surface, and the result is multiplied by the texel's shade. Painters lay trims,
 * stripes and logos over a base colour, so the order of calls decides what covers what. PaintCloth
 * bakes folds and weave apart from colour, and PaintFoldSlopes turns its red channel into slopes.
 * Places are metres on the body, so these numbers must follow the shapes they are painted on.
 */
#include "baker/cast/AtlasMap.h"
#include "baker/cast/BodyShape.h"
#include "baker/cast/Kit.h"
#include "baker/painting/Noise.h"
#include "baker/painting/Painting.h"
#include "baker/painting/StrokeFont.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float Edge = 0.0022f;  // metres over which two colours of cloth meet

// A kit's colours, ready to mix.
struct Palette
{
    // Converts the colours once, so that painting a texel only mixes ready values.
    Palette(const Kit& kit, const ImageData& teamLogo)
        : main(FromColor(kit.main))
        , second(FromColor(kit.second))
        , trim(FromColor(kit.trim))
        , trousers(FromColor(kit.trousers))
        , headgear(FromColor(kit.headgear))
        , headgearTrim(FromColor(kit.headgearTrim))
        , pads(FromColor(kit.pads))
        , shoes(FromColor(kit.shoes))
        , logo(teamLogo)
    {}
    Paint            main, second, trim, trousers, headgear, headgearTrim, pads, shoes;
    // Not a copy: the caller's picture must outlive the palette. PaintKit keeps to this by using
    // both within one call.
    const ImageData& logo;
};

// Returns a reference to one of its arguments, so a result taken from temporaries must be used
// within the same expression, as in MakeWhites. Equal brightness gives the second.
const Paint& GetDarker(const Paint& first, const Paint& second)
{
    // Green counts most and blue least, roughly as for the eye: pure red weighs 0.3 against 0.6
    // for pure green, so red is the darker.
    const Paint brightness(0.3f, 0.6f, 0.1f);
    return glm::dot(first, brightness) < glm::dot(second, brightness) ? first : second;
}

// `place` is measured from the logo's middle, in metres like `size`.
void PaintLogo(Paint& paint, const Palette& colors, Vector2 place, float size)
{
    // Dividing by the size maps the logo's square to 0 to 1, and y is negated because pictures run
    // downwards. Nothing here stops at the square's edge, so what SampleImage gives beyond it
    // decides what is painted around the logo.
    const Vector4 logo = SampleImage(colors.logo, Vector2(0.5f) + Vector2(place.x, -place.y) / size);
    PaintOver(paint, Paint(logo), logo.a);
}

const Paint Leather(0.80f, 0.72f, 0.60f);
const Paint Rubber(0.86f, 0.30f, 0.12f);

// Metres down the arm. The loft describes the right arm, so a place on the left is mirrored first
// and both arms share one set of numbers.
float AlongArm(Vector3 place)
{
    return BodyShape::GetArmLoft().GetAlong(OnRightSide(place));
}

// Positive on the back of the hand, negative on the palm.
float TowardsBackOfHand(const Texel& texel)
{
    // The skeleton gives the back of the right hand, so a left hand's normal is mirrored before
    // the two are compared.
    const Vector3 normal = texel.place.x < 0 ? MirrorX(texel.normal) : texel.normal;
    return glm::dot(normal, Skeleton::GetBackOfHand());
}

// The brightness of threads in close pictures.
float GetWeave(const Texel& texel)
{
    const auto weave = [&texel](float threadsPerMetre) {
        // The factor swings around 1, so the weave adds grain without making the cloth darker or
        // lighter as a whole. At 500 per metre the noise changes over about 2 mm.
        return 1 + 0.05f * (SoftNoise(texel.place * threadsPerMetre) - 0.5f);
    };
    switch (texel.surface)
    {
    case Surface::Shirt:
    case Surface::Sleeve: return weave(500);
    case Surface::Hips:
    case Surface::Legs: return weave(400);
    case Surface::Cap:
    case Surface::CapPeak: return weave(700);
    case Surface::Pad:
    case Surface::KeeperPad: return weave(300);
    case Surface::Hat:
    case Surface::HatBrim: return weave(600);
    default: return 1;
    }
}

// Folds are where the cloth is pulled: from armpit to hip, around the waist, across elbows, knees and ankles.
float GetPanelFold(Vector3 place, Vector3 warped, float layer)
{
    // The factor 0.16 acts as the trunk's radius and turns the angle into metres. abs(z) gives
    // front and back the same coordinates, so only `layer` makes their creases differ.
    const float around = std::atan2(warped.x, std::abs(warped.z) * 1.4f) * 0.16f;  // from the middle of front or back
    const float half   = std::abs(place.x);

    const auto pull = [&](float side) {
        // These axes lean with `side`, so creases slant in opposite directions left and right. The
        // noise is read at 20 per metre across but 4 along, which makes a crease about five times
        // as long as it is wide.
        const float across = around * 0.80f + warped.y * 0.60f * side, along = warped.y * 0.8f - around * 0.6f * side;
        return Ridge(SoftNoise({ across * 20 + layer * 9, along * 4, 3 + side }));
    };
    // The masks use the unwarped place, so a region stays put while its creases waver. Edges given
    // in falling order fade upwards: flank folds are full below 1.25 m and gone above 1.42 m. The
    // two slants blend over 14 cm around the middle.
    const float flank = glm::mix(pull(-1), pull(1), SmoothStep(-0.07f, 0.07f, place.x)) * SmoothStep(1.42f, 1.25f, place.y);
    const float waist = Ridge(SoftNoise({ around * 6, warped.y * 24, layer * 5 })) * SmoothStep(1.17f, 1.02f, place.y);
    const float hem   = Ridge(SoftNoise({ around * 15, warped.y * 3.5f, layer * 3 + 9 })) * SmoothStep(1.06f, 0.92f, place.y);
    const float shoulder = Ridge(SoftNoise({ half * 30 - warped.y * 18, warped.y * 6, layer })) *
                           SmoothStep(0.08f, 0.16f, half) * SmoothStep(1.30f, 1.38f, place.y);
    // The weights add up to 2.15 and the regions overlap, which is why GetFold clamps the result.
    return flank * 0.5f + waist * 0.65f + hem * 0.5f + shoulder * 0.5f;
}

// The folds of front and back differ, but must match where they meet, or light would show a line there.
float GetShirtFold(Vector3 place, Vector3 warped)
{
    // The values only shift where the noise is read. Times 9, as in the flank folds, they lie 11.7
    // apart, so front and back get unrelated creases.
    constexpr float Back = 2.3f, Front = 1;
    return Lerp(GetPanelFold(place, warped, Back), GetPanelFold(place, warped, Front), SmoothStep(-0.03f, 0.03f, place.z));
}

// Adds three kinds of crease, weighted by height: rings at knee and ankle, slanting pulls at the
// crotch and long pipes down the leg. Angles are taken around an axis 0.11 m from the body's
// middle, and abs(x) lets one formula serve both legs.
float GetTrouserFold(Vector3 place, Vector3 warped)
{
    const float half   = std::abs(place.x);
    const float around = std::atan2(warped.z, half - 0.11f) * 0.07f;
    const float knee   = std::exp(-std::pow((place.y - 0.50f) / 0.085f, 2.0f));
    const float crotch = std::exp(-std::pow((place.y - 0.84f) / 0.08f, 2.0f));
    const float ankle  = SmoothStep(0.26f, 0.10f, place.y);

    // 26 per metre down the leg against 9 around it gives flat rings. The pipes below use 3.2
    // against 17 and so run lengthwise.
    const float across = Ridge(SoftNoise({ around * 9 + warped.y * 3, warped.y * 26 + around * 14, 4 }));
    const float pulled = Ridge(SoftNoise({ half * 16 - warped.y * 20, warped.y * 9, 8 }));
    const float pipes  = Ridge(SoftNoise({ around * 17, warped.y * 3.2f, 6 }));
    // Pipes give way to rings towards the ankle: below 0.10 m `ankle` is 1 and no pipe is left.
    return across * (knee * 0.7f + ankle * 0.85f) + pulled * crotch * 0.6f + pipes * 0.38f * (1 - ankle);
}

float GetFold(const Texel& texel)
{
    const Vector3 place  = texel.place;
    // Shifts of 0, 31 and 57 read distant parts of the noise, so x, y and z are displaced
    // independently of each other.
    const auto    drift  = [&](float shift) { return SoftNoise(place * 9.0f + shift) - 0.5f; };
    const Vector3 warped = place + Vector3(drift(0), drift(31), drift(57)) * 0.07f;
    switch (texel.surface)
    {
    case Surface::Shirt: return Clamp01(GetShirtFold(place, warped));
    case Surface::Hips:
    case Surface::Legs: return Clamp01(GetTrouserFold(place, warped));
    case Surface::Sleeve:
    {
        const float along = AlongArm(warped);
        // Creases fade in over the first 6 cm of the arm instead of starting at full depth.
        return Clamp01(Ridge(SoftNoise({ along * 24 + warped.z * 14, warped.z * 8 - along * 4, 2 })) * 0.75f *
                       SmoothStep(0, 0.06f, along));
    }
    // One constant for the remaining surfaces, so PaintFoldSlopes finds no slope within them.
    default: return 0.5f;
    }
}

// Texts and crests are placed as they are read: seen from in front, a player's left side is on the right.
Vector2 GetReadingPlace(const Texel& texel)
{
    // The normal picks the side, so the mirroring changes over at the flanks. For example, the
    // crest's 0.080 means x = -0.080 on the front, which is the player's left.
    const bool isBack = texel.normal.z < 0;
    return Vector2(isBack ? texel.place.x : -texel.place.x, texel.place.y);
}

void PaintPattern(Paint& paint, const Kit& kit, const Palette& colors, const Texel& texel)
{
    const Vector3 place = texel.place;
    const float   half  = std::abs(place.x);
    const bool    front = texel.normal.z >= 0;
    const Vector2 read  = GetReadingPlace(texel);
    // No pattern behind the name and the number.
    const bool    isBold =
        kit.pattern == KitPattern::Hoops || kit.pattern == KitPattern::Sash || kit.pattern == KitPattern::Halves;
    if (!front && isBold)
        return;
    switch (kit.pattern)
    {
    case KitPattern::Plain: break;
    case KitPattern::Chevrons:
    {
        // abs(x) bends the stripes into chevrons that point up. Colour enters midway between the
        // stripes' lines, where `arm` is smallest, and widens as `fade` grows: there is none above
        // 1.20 m and nearly full cover below 0.90 m.
        const float fade = SmoothStep(1.20f, 0.90f, place.y);
        const float arm  = 0.5f - DistanceToStripe(half * 0.8f + place.y, 22);
        PaintOver(paint, glm::mix(colors.main, colors.second, 0.75f), (fade * 0.52f - arm) / 0.03f);
        break;
    }
    case KitPattern::Band:
    {
        PaintOver(paint, colors.main * 0.88f, (0.25f - DistanceToStripe(half, 17, 0.75f)) / 0.03f);
        const float fromBand = std::abs(place.y - 1.235f);
        // The faint stripes above also go on the back, but the band would run behind the name and
        // number.
        if (front)
        {
            PaintOver(paint, colors.second, Cover(fromBand - 0.045f, Edge));
            PaintOver(paint, colors.trim, Cover(std::abs(fromBand - 0.052f) - 0.004f, Edge));
        }
        break;
    }
    case KitPattern::Pinstripes:
        PaintOver(paint, colors.trim, 0.8f * Cover(DistanceToStripe(half, 26, 0.5f) / 26 - 0.0012f, Edge));
        break;
    case KitPattern::Hoops:
        // DistanceToStripe counts in spacings, so dividing by the number per metre gives metres,
        // which Cover needs to match Edge. Hoops lie 1 / 8.5 = 0.118 m apart and are 2 * 0.022 =
        // 44 mm tall.
        PaintOver(paint, colors.second, Cover(DistanceToStripe(place.y, 8.5f) / 8.5f - 0.022f, Edge));
        break;
    case KitPattern::Sash:
    {
        // The factor 0.8 is 1 / sqrt(1 + 0.75 * 0.75). It makes this the true distance from the
        // slanting line, so 0.062 gives a sash 124 mm wide. A new slope needs a new factor.
        const float fromSash = std::abs((read.x * 0.75f + place.y - 1.22f) * 0.8f);
        PaintOver(paint, colors.second, Cover(fromSash - 0.062f, Edge));
        PaintOver(paint, colors.trim, Cover(std::abs(fromSash - 0.068f) - 0.004f, Edge));
        break;
    }
    // Cover fills where the distance is negative, so the second colour takes the side with
    // negative read.x, the player's right.
    case KitPattern::Halves: PaintOver(paint, colors.second, Cover(read.x, Edge)); break;
    case KitPattern::Rays:
    {
        // Rays fan out from a point 0.80 m up on the middle line, so stripes are counted by angle,
        // 5.5 to the radian. Taking off a quarter of a spacing makes rays and gaps equally wide.
        const float turn = std::atan2(read.x, place.y - 0.80f);
        PaintOver(paint, glm::mix(colors.main, colors.second, 0.6f),
                  Cover(DistanceToStripe(turn, 5.5f, 0.5f) - 0.25f, 0.03f) * SmoothStep(1.42f, 1.10f, place.y));
        break;
    }
    }
}

struct Lettering
{
    std::string_view text;
    float            height;  // of the letters, in metres
    float            aboveGround;
    // Weight and gap are in the font's units, the outline in metres. The weight is half a stroke's
    // width.
    float            weight = 0.70f, gap = 1.7f, outline = 0;
};

void PaintText(Paint& paint, const Lettering& letters, const Palette& colors, Vector2 read)
{
    const float   unitsPerMetre = StrokeFont::CapitalHeight / letters.height;
    const float   width         = StrokeFont::GetWidth(letters.text, letters.gap);
    // Moves into the font's units, with the origin at the left end of the baseline. Adding half
    // the width centres the text on the body's middle.
    const Vector2 at(read.x * unitsPerMetre + width / 2, (read.y - letters.aboveGround) * unitsPerMetre);
    // Skips the costlier distance for texels far from the text. The margin has to exceed weight
    // plus outline in font units, or the rim would be cut off straight.
    if (at.x < -3 || at.x > width + 3 || at.y < -2.5f || at.y > StrokeFont::CapitalHeight + 2.5f)
        return;
    // Taking the weight off the distance to the strokes' lines thickens them into letters. The
    // division returns to metres for Cover.
    const float distance = (StrokeFont::GetDistance(letters.text, at, letters.gap) - letters.weight) / unitsPerMetre;
    const bool  isDark   = GetDarker(colors.trim, colors.main) == colors.trim;
    // The outline goes first and the letters cover its inside, which leaves a rim. Dark letters
    // get one in the main colour, light ones a darkened one, so that they stand out from what lies
    // behind.
    if (letters.outline > 0)
        PaintOver(paint, isDark ? colors.main : GetDarker(colors.main, colors.second) * 0.7f,
                  Cover(distance - letters.outline, Edge));
    PaintOver(paint, colors.trim, Cover(distance, Edge));
}

void PaintChest(Paint& paint, const Kit& kit, const Palette& colors, Vector2 read)
{
    constexpr float   WidestTitle = 0.235f, TallestTitle = 0.046f;
    constexpr Vector2 CrestPlace(0.080f, 1.388f);
    constexpr float   CrestSize = 0.066f;

    if (!kit.title.empty())
    {
        const bool  isOnBand = kit.pattern == KitPattern::Band;
        // Letters shrink when a title at full height would be wider than 0.235 m. The gap of 1.7
        // has to equal Lettering's default, or the measured width would differ from the painted
        // one.
        const float height =
            std::min(TallestTitle, WidestTitle * StrokeFont::CapitalHeight / StrokeFont::GetWidth(kit.title, 1.7f));
        // On a band, a title of full height spans 1.212 to 1.258 m, with its middle at 1.235 m,
        // where PaintPattern centres the band. Move both together.
        PaintText(paint, { .text = kit.title, .height = height, .aboveGround = isOnBand ? 1.212f : 1.245f, .outline = 0.0045f },
                  colors, read);
    }
    PaintLogo(paint, colors, read - CrestPlace, CrestSize);
}

// Panels in the second colour widen towards the hem and meet below the arms.
void PaintSidePanels(Paint& paint, const Palette& colors, Vector3 place)
{
    // The angle is 0 at the body's side and grows towards front and back. Half the panel's width
    // is 0.50 at 1.25 m and 1.05 at 0.90 m, in radians.
    const float turn  = std::abs(std::atan2(place.z * 1.45f, std::abs(place.x)));
    const float width = 0.50f + 0.55f * SmoothStep(1.25f, 0.90f, place.y) - 0.25f * SmoothStep(1.25f, 1.40f, place.y);
    // The larger of two distances keeps what lies inside both limits: within the panel's width and
    // below 1.325 m. The factor 0.15 turns radians into rough metres, so that the trim stays a few
    // millimetres wide.
    const float edge  = std::max((turn - width) * 0.15f, (place.y - 1.325f) * 0.8f);
    PaintOver(paint, colors.second, Cover(edge, Edge));
    PaintOver(paint, colors.trim, Cover(std::abs(edge) - 0.0035f, Edge));
}

void PaintButtons(Paint& paint, const Palette& colors, Vector2 read, float lowest)
{
    constexpr float PerMetre = 16;
    if (read.y < lowest || read.y > 1.53f)
        return;
    // Two thin shaded seams, 12 mm to either side of the middle, mark the strip that carries the
    // buttons.
    paint *= 1 - 0.16f * Cover(std::abs(std::abs(read.x) - 0.012f) - 0.0008f, Edge);
    // Combining x with the height to the nearest button gives round dots of 4 mm radius, 1 / 16 m
    // = 62.5 mm apart.
    PaintOver(paint, colors.trim,
              Cover(glm::length(Vector2(read.x, DistanceToStripe(read.y, PerMetre) / PerMetre)) - 0.004f, Edge));
}

void PaintPocket(Paint& paint, const Palette& colors, Vector2 read)
{
    constexpr Vector2 Middle(0.088f, 1.345f), HalfSize(0.040f, 0.044f);
    // abs() turns the box's signed distance into a distance from its outline, so only a line of
    // 3.2 mm is painted.
    PaintOver(paint, colors.second, Cover(std::abs(DistanceToBox(read, Middle, HalfSize)) - 0.0016f, Edge));
    PaintOver(paint, colors.trim, Cover(DistanceToBox(read, Middle + Vector2(0, HalfSize.y), { HalfSize.x, 0.005f }), Edge));
}

// Official shirts and whites get a plain cloth with buttons, coloured ones a pattern under side
// panels, collar and hem. Trims come after the pattern so that it can't run across them, and the
// chest follows the placket so that text and crest stay whole.
Paint PaintShirt(const Texel& texel, const Kit& kit, const Palette& colors)
{
    const Vector3   place  = texel.place;
    const Vector2   read   = GetReadingPlace(texel);
    const bool      front  = texel.normal.z >= 0;
    Paint           paint  = colors.main;
    constexpr float Collar = 1.541f, Hem = BodyShape::ShirtHem + 0.012f;
    if (kit.cut != KitCut::Colored)
    {
        // The amount is a bare height over Edge and far above 1 on the upper collar, so this
        // relies on PaintOver to limit it. The same goes for hem and cuffs.
        PaintOver(paint, colors.trim, (place.y - (kit.cut == KitCut::Official ? Collar : Collar + 0.016f)) / Edge);
        paint *= 1 - 0.2f * Cover(std::abs(place.y - Collar) - 0.001f, Edge);
        if (front)
        {
            PaintButtons(paint, colors, read, kit.cut == KitCut::Official ? Hem : 1.42f);
            PaintChest(paint, kit, colors, read);
        }
        if (front && kit.cut == KitCut::Official)
            PaintPocket(paint, colors, read);
    }
    else
    {
        PaintPattern(paint, kit, colors, texel);
        PaintSidePanels(paint, colors, place);
        PaintOver(paint, colors.second, (place.y - Collar) / Edge);
        PaintOver(paint, colors.trim, Cover(std::abs(place.y - Collar) - 0.003f, Edge));
        // A strip of trim over the lowest 12 mm, since Hem lies that far above the shirt's real
        // end.
        PaintOver(paint, colors.trim, (Hem - place.y) / Edge);
        if (front)
        {
            PaintOver(paint, colors.second * 0.8f,
                      Cover(std::max(std::abs(place.x) - 0.0035f, 1.46f - place.y), Edge));  // placket
            PaintChest(paint, kit, colors, read);
        }
    }
    return paint;
}

// Bands are placed by distance down the arm. Beyond 0.240 m the sleeve is trim in all cuts, and
// this comes last so that it covers the second colour, which starts at 0.165 m.
Paint PaintSleeve(const Texel& texel, const Kit& kit, const Palette& colors)
{
    const float along = AlongArm(texel.place);
    Paint       paint = colors.main;
    if (kit.cut == KitCut::Colored)
    {
        PaintOver(paint, colors.second, (along - 0.165f) / Edge);
        PaintOver(paint, colors.trim, Cover(std::abs(along - 0.163f) - 0.0045f, Edge));
    }
    PaintOver(paint, colors.trim, (along - 0.240f) / Edge);
    return paint;
}

Paint PaintTrousers(const Texel& texel, const Kit& kit, const Palette& colors)
{
    const Vector3 place = texel.place;
    Paint         paint = colors.trousers;
    if (kit.cut == KitCut::Colored)
    {
        // The angle from the leg's outer side times a radius of 0.07 gives metres. The trim stripe
        // covers 6.5 mm to either side of the seam, and a line in the main colour follows from 9
        // to 16 mm.
        const float fromSeam = std::abs(std::atan2(place.z - 0.002f, std::abs(place.x) - 0.11f)) * 0.07f;
        PaintOver(paint, colors.trim, Cover(fromSeam - 0.0065f, 0.003f));
        PaintOver(paint, colors.main, Cover(std::abs(fromSeam - 0.0125f) - 0.0035f, 0.003f));
    }
    return paint;
}

Paint PaintShoe(const Texel& texel, const Kit& kit, const Palette& colors)
{
    const Vector3 place      = texel.place;
    const bool    isOfficial = kit.cut == KitCut::Official;
    const Paint   heel = isOfficial ? Paint(0.25f) : colors.main, toe = isOfficial                  ? Paint(0.3f)
                                                                        : kit.cut == KitCut::Whites ? colors.shoes
                                                                                                    : colors.second;

    Paint paint = colors.shoes;
    // The sole's light side is 20 mm high in front and rises to 26 mm at the heel. The dark tread
    // covers its lowest 7 mm and so has to come second.
    PaintOver(paint, glm::mix(colors.trim, Paint(1), 0.3f),
              Cover(place.y - 0.020f - 0.006f * SmoothStep(0.02f, -0.05f, place.z), 0.002f));
    PaintOver(paint, Paint(0.12f), Cover(place.y - 0.007f, 0.002f));
    // The limits of 26 mm here and 22 mm at the toe lie just above the sole's upper edge, so the
    // caps leave the sole's colours alone. Both edges slant with height.
    if (place.y > 0.026f && place.z < -0.045f + (place.y - 0.03f) * 0.5f)
        paint = heel;
    if (place.y > 0.022f && place.z > 0.128f - (place.y - 0.03f) * 0.6f)
        PaintOver(paint, toe, 0.9f);

    // Laces need a surface that faces up, on the instep and within 14 mm of the shoe's middle line
    // at 0.132 m.
    const bool isLaced =
        texel.normal.y > 0.55f && place.z > 0.035f && place.z < 0.095f && std::abs(std::abs(place.x) - 0.132f) < 0.014f;
    if (isLaced)
        PaintOver(paint, Paint(0.55f), (0.17f - DistanceToStripe(place.z, 55)) / 0.08f);
    return paint;
}

// Degrees around the head: 0 in front, 180 behind, with the sign telling the side. The axis lies
// 11 mm behind the origin of the face.
float TurnFromFront(Vector3 inFace)
{
    return std::atan2(inFace.x, inFace.z + 0.011f) * DegreesPerRadian;
}

Paint PaintCap(const Texel& texel, const Palette& colors)
{
    constexpr float ButtonRadius = 0.009f;
    const Vector3   inFace       = BodyShape::ToFace(texel.place);
    const float     turn         = TurnFromFront(inFace);

    Paint paint = colors.headgear;
    // Times 60, the distance is in degrees from the nearest seam, and 360 / 60 gives the six. A
    // seam is darkest within 0.1 degrees and gone at 0.9.
    paint *= 1 - 0.35f * Clamp01((0.9f - 60 * DistanceToStripe(turn, 1.0f / 60, 0.5f)) / 0.8f);  // six panels
    if (glm::length(Vector2(inFace.x, inFace.z + 0.006f)) < ButtonRadius)
        paint = colors.headgearTrim;
    // The logo is placed by x and y alone, so without this limit it would also appear on the back
    // of the cap.
    if (std::abs(turn) < 24)
        PaintLogo(paint, colors, { -inFace.x, inFace.y - 1.779f }, 0.038f);
    return paint;
}

Paint PaintHelmet(const Texel& texel, const Palette& colors)
{
    const Vector3 inFace = BodyShape::ToFace(texel.place);
    const float   turn   = std::abs(TurnFromFront(inFace));

    Paint      paint    = colors.headgear;
    // `turn` has lost its sign, so both sides get the same vents: one per 13 degrees, 4.4 degrees
    // wide, in a strip 15 mm high.
    const bool isVented = inFace.y > 1.785f && inFace.y < 1.800f && turn > 30 && turn < 150;
    if (isVented && 13 * DistanceToStripe(turn, 1.0f / 13, 0.5f) < 2.2f)
        PaintOver(paint, Paint(0.04f), 0.9f);
    if (inFace.y > 1.775f && inFace.z < 0.06f)
        PaintOver(paint, colors.headgearTrim, 0.9f * Cover(std::abs(inFace.x) - 0.0045f, 0.0015f));
    if (turn < 26 && inFace.z > 0)
        PaintLogo(paint, colors, { -inFace.x, inFace.y - 1.770f }, 0.040f);
    if (turn < 50)
        paint *= 1 - 0.6f * Cover(inFace.y - 1.744f, 0.001f);
    return paint;
}

// The angle of 112 degrees, the canes, the rolls and the knee at 0.425 repeat the formulas of
// GetPadThickness in LimbGear.cpp. Change both together, or the painted grooves leave the modelled
// ones.
Paint PaintPad(const Texel& texel, const Palette& colors)
{
    constexpr float PadHalfTurn = 112 * RadiansPerDegree, HipHeight = 0.935f;

    const Vector3 place = OnRightSide(texel.place);
    const float   along = HipHeight - place.y;
    const float   side  = std::atan2(place.x - 0.108f, place.z) / PadHalfTurn;
    // Runs through seven half waves from side -1 to 1, one for each cane. It is 0 in the gaps, at
    // 1/7, 3/7, 5/7 and 1 to either side.
    const float   cane  = std::abs(std::cos(side * Pi * 3.5f));
    const float   roll  = std::abs(std::sin((along - 0.36f) * Pi / 0.043f));
    const float   knee  = std::exp(-std::pow((along - 0.425f) / 0.050f, 2.0f));

    Paint paint = colors.pads;
    // Darkens the gaps between canes by up to 42 percent. The effect fades at the knee, where
    // rolls replace the canes.
    paint *= 1 - 0.42f * Clamp01((0.22f - cane) / 0.22f) * (1 - knee);
    // Holds within about 48 mm of the knee's middle, so the grooves at 0.403 and 0.446 m are
    // shaded.
    if (knee > 0.4f)
        paint *= 1 - 0.40f * Clamp01((0.25f - roll) / 0.25f);
    PaintOver(paint, colors.headgearTrim, Cover(std::abs(along - 0.350f) - 0.0065f, 0.002f));
    PaintOver(paint, colors.headgear, Cover(std::abs(along - 0.505f) - 0.0085f, 0.002f));
    if (std::abs(side) > 0.86f)
        PaintOver(paint, colors.headgear, 0.9f);
    // The label lies 0.314 m down the leg, which is above the keeper's pad, as that starts at
    // 0.365 m.
    if (texel.surface == Surface::Pad)
        PaintOver(paint, colors.headgear,
                  Cover(DistanceToBox({ place.x, along }, { 0.108f, 0.314f }, { 0.034f, 0.010f }), 0.002f));
    return paint;
}

// Decided in order: the cuff first, all the way round, then the palm, then fingers and back. The
// palm's limit of -0.2 leaves the hand's edges with the padding.
Paint PaintGlove(const Texel& texel, const Palette& colors)
{
    const float along  = AlongArm(texel.place);
    const bool  isPalm = TowardsBackOfHand(texel) < -0.2f;
    if (along < 0.535f)
        return glm::mix(colors.headgear, colors.headgearTrim, Cover(std::abs(along - 0.505f) - 0.005f, 0.001f));
    if (isPalm)
        return Leather;

    Paint paint = colors.pads;
    if (texel.surface == Surface::GloveFinger)
    {
        paint *= 1 - 0.5f * Clamp01((0.12f - DistanceToStripe(along - 0.645f, 38, 0.5f)) / 0.10f);
        PaintOver(paint, colors.headgear, Cover(std::abs(along - 0.668f) - 0.007f, 0.002f));
        return paint;
    }
    const float betweenFingers = Clamp01((0.10f - DistanceToStripe(texel.place.z, 48, 0.5f)) / 0.08f);
    const float betweenRolls   = Clamp01((0.07f - DistanceToStripe(along, 34, 0.2f)) / 0.06f);
    // Taking the larger keeps crossings of the two kinds of groove from becoming darker than a
    // single groove.
    return paint * (1 - 0.45f * std::max(betweenFingers, betweenRolls));
}

Paint PaintKeeperGlove(const Texel& texel, const Palette& colors)
{
    const float along = AlongArm(texel.place);
    if (along < 0.545f)
        return glm::mix(colors.headgear, colors.headgearTrim, Cover(std::abs(along - 0.51f) - 0.008f, 0.002f));
    if (TowardsBackOfHand(texel) < -0.1f)
    {
        // Highest where stripes along the arm and across it meet, which gives a grid of dots 1 /
        // 120 m = 8.3 mm apart. They vary the rubber between 85 and 100 percent.
        const float pimples = 1 - DistanceToStripe(along, 120) - DistanceToStripe(texel.place.z, 120);
        return Rubber * (0.85f + 0.15f * Clamp01((pimples - 0.25f) * 4));
    }
    Paint paint = colors.pads;
    PaintOver(paint, colors.headgear, Cover(std::abs(along - 0.60f) - 0.012f, 0.002f));
    if (texel.surface == Surface::KeeperFinger)
        paint *= 1 - 0.35f * Clamp01((0.08f - DistanceToStripe(along, 30)) / 0.06f);
    return paint;
}

Paint PaintHat(const Texel& texel)
{
    const Paint straw(0.95f, 0.94f, 0.90f), ribbon(0.12f, 0.14f, 0.22f);
    if (texel.surface == Surface::Hat && BodyShape::ToFace(texel.place).y < 1.766f)
        return ribbon;
    // The underside of the brim is darkened here, in addition to the shade that PaintKit
    // multiplies in.
    const bool isShaded = texel.surface == Surface::HatBrim && texel.normal.y < 0;
    return straw * (isShaded ? 0.60f : 1.0f);
}

// Surfaces without a painter get a flat colour. A surface not named here turns mid grey, so a new
// one needs its own case.
Paint PaintTexel(const Texel& texel, const Kit& kit, const Palette& colors)
{
    switch (texel.surface)
    {
    case Surface::Shirt: return PaintShirt(texel, kit, colors);
    case Surface::Sleeve: return PaintSleeve(texel, kit, colors);
    case Surface::Hips:
    case Surface::Legs: return PaintTrousers(texel, kit, colors);
    case Surface::Shoe: return PaintShoe(texel, kit, colors);
    case Surface::Sole: return Paint(kit.cut == KitCut::Official ? 0.12f : 0.86f);
    case Surface::Lining: return colors.main * 0.35f;
    case Surface::Cap: return PaintCap(texel, colors);
    case Surface::CapPeak: return colors.headgear * (texel.normal.y < 0 ? 0.55f : 1.0f);
    case Surface::Helmet: return PaintHelmet(texel, colors);
    case Surface::HelmetPeak: return colors.headgear * (texel.normal.y < 0 ? 0.5f : 1.0f);
    case Surface::Grille: return Paint(0.62f, 0.64f, 0.68f);
    case Surface::Strap: return colors.pads * 0.74f;
    case Surface::Webbing: return Paint(0.16f, 0.16f, 0.18f);
    case Surface::Pad:
    case Surface::KeeperPad: return PaintPad(texel, colors);
    case Surface::Glove:
    case Surface::GloveFinger: return PaintGlove(texel, colors);
    case Surface::KeeperGlove:
    case Surface::KeeperFinger: return PaintKeeperGlove(texel, colors);
    case Surface::Hat:
    case Surface::HatBrim: return PaintHat(texel);
    default: return Paint(0.5f);
    }
}
}

// Derives the whites from a coloured kit: whichever of main and second is darker becomes the trim,
// so that it shows on the pale cloth. Fields not named, such as title and pattern, keep Kit's
// defaults.
Kit MakeWhites(const Kit& kit)
{
    const bool  isMainDark = GetDarker(FromColor(kit.main), FromColor(kit.second)) == FromColor(kit.main);
    const Color dark = isMainDark ? kit.main : kit.second, light = isMainDark ? kit.second : kit.main;
    return { .folder       = "Jerseys/Test",
             .logo         = kit.logo,
             .cut          = KitCut::Whites,
             .main         = kit.whites,
             .second       = dark,
             .trim         = dark,
             .trousers     = kit.whites,
             .headgear     = dark,
             .headgearTrim = light };
}

ImageData PaintKit(const Kit& kit, const ImageData& logo)
{
    const Palette colors(kit, logo);
    return AtlasMap::Get(Atlas::Kit).Paint([&](const Texel& texel) {
        return PaintTexel(texel, kit, colors) * texel.GetShade();
    });
}

// Red holds the folds, green the weave. Neither depends on a kit, so one picture can serve them
// all.
ImageData PaintCloth()
{
    constexpr float Neutral = 0.5f;  // of the weave: the shader doubles it
    return AtlasMap::Get(Atlas::Kit).Paint([](const Texel& texel) {
        return Paint(GetFold(texel), GetWeave(texel) * Neutral, 0);
    });
}

ImageData PaintFoldSlopes(const ImageData& cloth)
{
    constexpr float Steepness = 1.5f;
    // One texel of the cloth picture. A slope is the difference between the neighbours on both
    // sides, so it spans two texels.
    const Vector2   step      = 1.0f / Vector2(cloth.width, cloth.height);
    return PaintImage(cloth.width / 2, cloth.height / 2, [&](Vector2 part) {
        const auto rise = [&](Vector2 way) { return SampleImage(cloth, part + way).r - SampleImage(cloth, part - way).r; };
        // Level cloth gives 0.5, so that falling slopes fit into the picture as values below it.
        return Vector4(0.5f + Steepness * Vector2(rise({ step.x, 0 }), rise({ 0, step.y })), 1, 1);
    });
}
