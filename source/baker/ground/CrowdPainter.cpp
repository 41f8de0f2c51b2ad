/*
 * Paints the texture of the crowd, a grid of cells with two people each. For each cell, PaintCrowd
 * makes two Spectators from their numbers, lets a Portrait draw each in the mood of the row, and
 * then fills the gaps between them. The number alone seeds a person, so he looks the same in all
 * three moods. PaintCrowdShares relies on this too: it paints the crowd three times in black and
 * white and compares the results.
 */
#include "baker/ground/Crowd.h"
#include "baker/painting/Noise.h"
#include "baker/painting/StrokeFont.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace
{
// The image is 2048 wide. Six rows of 170 take 1020 of its 1024 lines.
constexpr int     CellWidth = 128, CellHeight = 170, CellsAcross = 16, ImageHeight = 1024;
constexpr int     Border = 5;  // in texels, so that neighbours aren't visible in small copies
// Both directions have about 0.0086 m to a texel, so people aren't stretched. The width is the
// same as that of the cards in the mesh.
constexpr Vector2 CellMetres(1.1f, 1.46f);

// The order is that of the rows in the texture.
enum class Mood { Sits, Claps, Cheers, Count };

struct Spectator
{
    Spectator(int number, Paint home, Paint guests);

    Paint skin, shirt, hair, cap, flag;
    bool  hasCap, hasStripe, hasFlag, hasCard;
    int   cardRuns;
    float width, taller, lean, reach;
};

Spectator::Spectator(int number, Paint home, Paint guests)
{
    // What is drawn from here on must not depend on the colours, or the three paintings in
    // PaintCrowdShares would show different people.
    Random      random(static_cast<std::uint64_t>(number) + 11);
    const auto  chance = [&](float share) { return random.Part() < share; };
    const Paint grey(0.3f, 0.5f, 0.2f);

    const int   pair      = number / 2;
    const bool  isForHome = pair < HomePairs, isForGuests = !isForHome && pair < HomePairs + GuestPairs;
    // Neutral pairs count as home here: a few wear its shirt, and most of their caps and all of
    // their flags have its colour.
    const Paint own        = isForGuests ? guests : home;
    const float inOwnShirt = isForHome || isForGuests ? 0.78f : 0.15f;

    const std::array otherShirts{ Paint(0.93f),      Paint(0.93f),      FromHex(0x2C3444), FromHex(0xE7C23C),
                                  FromHex(0x3F8F9C), FromHex(0xB84A5A), FromHex(0x7FA35A) };
    skin  = glm::mix(FromHex(0xE8BE9C), FromHex(0x5A3826), random.Part());
    shirt = otherShirts[static_cast<std::size_t>(random.Int(0, static_cast<int>(otherShirts.size())))];
    // The other shirt was drawn beforehand in any case, so the numbers that follow stay the same.
    if (chance(inOwnShirt))
        shirt = own;
    shirt     = glm::mix(shirt, Paint(glm::dot(shirt, grey)), 0.12f) * random.Float(0.82f, 1);  // worn and washed
    // The second chance applies to the remaining 80 %: 20 % are fair, 16 % grey and 64 % dark.
    hair      = chance(0.2f) ? FromHex(0xB08850) : chance(0.2f) ? FromHex(0x9A9A9A) : FromHex(0x1D1512);
    hasCap    = chance(0.34f);
    cap       = chance(0.7f) ? own : Paint(0.95f);
    hasStripe = chance(0.3f);
    hasCard   = chance(0.16f);
    cardRuns  = chance(0.5f) ? 6 : 4;
    // Card and flag would be in the same place above his head, so nobody has both.
    hasFlag   = !hasCard && chance(0.10f);
    flag      = own;
    width     = random.Float(0.90f, 1.10f);
    taller    = random.Float(-0.05f, 0.05f);
    lean      = random.Float(-0.05f, 0.05f);
    reach     = random.Part();
}

// Paints one person into a cell, in metres: x from his middle, y from his seat.
class Portrait
{
public:
    Portrait(ImageData& image, int left, int top, Vector2 seat, const Spectator& who)
        : m_Image(image)
        , m_Left(left)
        , m_Top(top)
        , m_Seat(seat)
        , m_Who(who)
    {}

    void Draw(Mood mood)
    {
        // Goes through the cell texel by texel. For each, the parts are laid over each other from
        // back to front, so the order of the calls decides what covers what.
        for (int y = Border; y < CellHeight - Border; ++y)
            for (int x = 0; x < CellWidth; ++x)
            {
                // Lines of the image run down, but heights run up.
                const Vector2 part((static_cast<float>(x) + 0.5f) / CellWidth, 1 - (static_cast<float>(y) + 0.5f) / CellHeight);
                m_Place = part * CellMetres - m_Seat;
                // Shifts him more the higher the texel is, so that he leans without moving his
                // seat.
                m_Place.x -= m_Who.lean * m_Place.y;
                m_Texel[0] = m_Left + x;
                m_Texel[1] = m_Top + y;
                PaintBody(mood);
                PaintArms(mood);
                PaintHead();
                if (mood == Mood::Cheers)
                    PaintWhatHeHolds();
            }
    }

private:
    // The distance to a rounded bar whose half width changes from one end to the other, below 0
    // inside. Halfway along a bar from 0.1 to 0.2, a point 0.3 aside is 0.15 away. The ends must
    // differ, or this divides by zero.
    float Limb(Vector2 from, Vector2 to, float widthFrom, float widthTo) const
    {
        const Vector2 way  = to - from;
        const float   part = Clamp01(glm::dot(m_Place - from, way) / glm::dot(way, way));
        return glm::length(m_Place - from - way * part) - Lerp(widthFrom, widthTo, part);
    }

    void Put(float distance, Paint paint) { BlendPixel(m_Image, m_Texel[0], m_Texel[1], paint, Cover(distance, 0.010f)); }

    // Shirts get lighter upwards, from 0.72 at the seat to 1.14 at 0.75 m, as if the row in front
    // shaded them.
    Paint GetShirt(float shade = 1) const { return m_Who.shirt * (shade * (0.72f + 0.42f * Clamp01(m_Place.y / 0.75f))); }

    void PaintBody(Mood mood)
    {
        const Paint trousers = FromHex(0x27304A) * 0.8f;
        // Whoever cheers is standing. His legs reach below the cell even if he is tall: the seat
        // is at most 0.39 m up, and they go down 0.40 m.
        if (mood == Mood::Cheers)
            for (const float side : { -0.07f, 0.07f })
                Put(Limb({ side, -0.40f }, { side, 0.1f }, 0.075f, 0.08f), trousers);
        else
            Put(Limb({ -0.12f, 0.02f }, { 0.12f, 0.02f }, 0.10f, 0.10f), trousers);

        // The larger of two distances keeps only what is inside both shapes: here it cuts the
        // round top of the bar flat at the shoulders.
        Put(std::max(Limb({ 0, 0.12f }, { 0, 0.38f }, 0.155f * m_Who.width, 0.165f * m_Who.width), m_Place.y - 0.52f),
            GetShirt());
        if (m_Who.hasStripe)
            Put(DistanceToBox(m_Place, { 0, 0.33f }, { 0.13f, 0.035f }), Paint(0.86f));
        Put(Limb({ 0, 0.46f }, { 0, 0.56f }, 0.045f, 0.045f), m_Who.skin * 0.75f);
    }

    void PaintArms(Mood mood)
    {
        const float shoulder = 0.165f * m_Who.width;
        for (const float side : { -1.0f, 1.0f })
        {
            const float shade = side < 0 ? 1.0f : 0.92f;  // the sun stands to one side
            // Elbow and hand are given for the right side of the picture and mirrored by `side`.
            const auto  arm   = [&](Vector2 elbow, Vector2 hand) {
                Put(Limb({ side * shoulder, 0.41f }, { side * elbow.x, elbow.y }, 0.052f, 0.045f), GetShirt(0.9f * shade));
                Put(Limb({ side * elbow.x, elbow.y }, { side * hand.x, hand.y }, 0.040f, 0.036f), m_Who.skin * shade);
            };
            // A hand gets at most 0.27 m from his middle, as far as the seats are from the sides
            // of the cell. With a reach below 0.25, one arm stays down.
            const float stretch = 0.10f + 0.14f * m_Who.reach;
            const bool  isDown  = side > 0 && m_Who.reach < 0.25f;
            if (mood == Mood::Sits)
                arm({ 0.19f, 0.16f }, { 0.05f, 0.08f });
            else if (mood == Mood::Claps)
                arm({ 0.20f, 0.22f }, { 0.02f, 0.40f });
            else if (isDown)
                arm({ 0.20f, 0.18f }, { 0.16f, 0.06f });
            else
                arm({ 0.22f + stretch * 0.3f, 0.62f }, { 0.15f + stretch * 0.5f, 0.88f });
        }
    }

    void PaintHead()
    {
        const Vector2 inHead = m_Place - Vector2(0, 0.655f);
        // Exact only for circles, but close enough at the edge, where it matters.
        const auto    oval   = [&](Vector2 center, Vector2 radii) {
            return (glm::length((inHead - center) / radii) - 1) * std::min(radii.x, radii.y);
        };
        Put(oval({ 0, 0 }, { 0.080f, 0.102f }), m_Who.skin * (0.86f + 0.22f * Clamp01(0.5f - inHead.x * 4)));
        // The hairline comes down at the sides: 0.030 above the middle of the face, but only 0.002
        // at 0.08 to the side.
        Put(std::max(oval({ 0, 0.012f }, { 0.090f, 0.108f }), 0.030f - inHead.y - std::abs(inHead.x) * 0.35f), m_Who.hair);
        if (m_Who.hasCap)
        {
            Put(std::max(oval({ 0, 0.018f }, { 0.096f, 0.108f }), 0.032f - inHead.y), m_Who.cap);
            Put(Limb({ -0.075f, 0.692f }, { 0.075f, 0.692f }, 0.013f, 0.013f), m_Who.cap * 0.62f);
        }
        else if (std::abs(inHead.y + 0.001f) < 0.009f && std::abs(std::abs(inHead.x) - 0.030f) < 0.014f)
        {
            // A distance far inside, so the texel is covered fully.
            Put(-1, m_Who.skin * 0.45f);  // eyes
        }
    }

    void PaintWhatHeHolds()
    {
        const Vector2 above = m_Place - Vector2(0, 1.0f);
        if (m_Who.hasCard)
        {
            constexpr float UnitsPerMetre = 42;
            const bool      isSix         = m_Who.cardRuns == 6;
            Put(DistanceToBox(above, { 0, 0 }, { 0.17f, 0.10f }), Paint(0.97f));
            // The font has its own units: the place is scaled and moved into them, and the
            // distance goes back to metres for Put. Subtracting 1 thickens the strokes.
            Put((StrokeFont::GetDistance(isSix ? "6" : "4", above * UnitsPerMetre + Vector2(2, 3)) - 1) / UnitsPerMetre,
                isSix ? Paint(0.85f, 0.15f, 0.12f) : Paint(0.1f, 0.25f, 0.7f));
        }
        if (m_Who.hasFlag)
        {
            // Bends the flag by moving the texel instead, up to 2 cm along a sine.
            const Vector2 waving(above.x + 0.02f, above.y - 0.02f * std::sin(m_Place.x * 22));
            Put(Limb({ -0.20f, 0.6f }, { -0.20f, 1.10f }, 0.009f, 0.009f), Paint(0.8f));
            Put(DistanceToBox(waving, { 0, 0 }, { 0.18f, 0.085f }),
                waving.y > 0 ? m_Who.flag : glm::mix(m_Who.flag, Paint(1), 0.8f));
        }
    }

    ImageData&         m_Image;
    int                m_Left, m_Top;
    Vector2            m_Seat;
    // Only a reference, so the spectator must outlive the portrait.
    const Spectator&   m_Who;
    // Draw sets this and the texel before each round of painting; the other methods read them.
    Vector2            m_Place{ 0 };
    std::array<int, 2> m_Texel{};
};

// Fills transparent texels with the average colour of the people, because they mix with them when the texture is drawn small.
void FillBetweenPeople(ImageData& image, int left, int top)
{
    constexpr float Shade = 0.75f;

    // Used twice, because the average must be complete before the first texel is filled.
    const auto visit = [&](const auto& see) {
        for (int y = top; y < std::min(top + CellHeight, image.height); ++y)
            for (int x = left; x < left + CellWidth; ++x)
                see(x, y, image.At(x, y)[3]);
    };
    Paint sum(0);
    float count = 0;
    visit([&](int x, int y, int alpha) {
        if (alpha > 0)
        {
            sum += GetPixel(image, x, y);
            ++count;
        }
    });
    visit([&](int x, int y, int alpha) {
        // The alpha stays 0, so the outlines don't change. The maximum avoids a division by zero
        // in a cell without people.
        if (alpha == 0)
            SetPixel(image, x, y, sum * (Shade / std::max(count, 1.0f)), 0);
    });
}
}

ImageData PaintCrowd(Paint home, Paint guests)
{
    constexpr int   Rows     = 2 * static_cast<int>(Mood::Count);
    constexpr float StandsUp = 0.34f;  // metres that the seat of his trousers rises

    ImageData image(CellWidth * CellsAcross, ImageHeight);
    for (int row = 0; row < Rows; ++row)
        for (int column = 0; column < CellsAcross; ++column)
        {
            for (int neighbour = 0; neighbour < 2; ++neighbour)
            {
                const Mood      mood = static_cast<Mood>(row % static_cast<int>(Mood::Count));
                // Row 4, column 3 shows pair 19 clapping: 4 % 3 is 1, and 4 / 3 adds 16 to the
                // column. Two blocks of three rows hold all 32 pairs, so a change of CrowdPairs
                // needs other rows.
                const int       pair = column + row / static_cast<int>(Mood::Count) * CellsAcross;
                const Spectator who(pair * 2 + neighbour, home, guests);
                const Vector2   seat(neighbour == 0 ? 0.27f : 0.83f, who.taller + (mood == Mood::Cheers ? StandsUp : 0));
                Portrait(image, column * CellWidth, row * CellHeight, seat, who).Draw(mood);
            }
            FillBetweenPeople(image, column * CellWidth, row * CellHeight);
        }
    return image;
}

ImageData PaintCrowdShares()
{
    const Paint     black(0), white(1);
    // What has neither side's colour is the same in all three and cancels out. The lower half of a
    // home flag is 0.8 with black and 1 with white, so its share is about 0.2.
    const ImageData neither = PaintCrowd(black, black), home = PaintCrowd(white, black), guests = PaintCrowd(black, white);
    ImageData       shares(neither.width, neither.height);
    for (int y = 0; y < shares.height; ++y)
        for (int x = 0; x < shares.width; ++x)
        {
            const float without = GetPixel(neither, x, y).y;
            SetPixel(shares, x, y, Paint(GetPixel(home, x, y).y - without, GetPixel(guests, x, y).y - without, 0));
        }
    return shares;
}
