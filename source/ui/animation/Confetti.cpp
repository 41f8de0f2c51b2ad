/*
 * Rebuilds all rays and paper pieces as triangles in each frame and hands them to the Figure on
 * the same object. Positions depend only on the elapsed time and on random numbers that repeat in
 * each frame, so the time is the only state that changes. Pieces either fall in an endless cycle
 * or are thrown up once, after which the object switches itself off.
 */
#include "ui/animation/Confetti.h"

#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Figure.h"
#include "engine/ui/UiRect.h"

#include <numbers>
#include <numeric>

REFLECT(Confetti)
{
    FIELD(m_Pieces);
    FIELD(m_Rays);
    FIELD(m_RaysTop);
    FIELD(m_BurstSeconds);
}

namespace
{
constexpr float RadiansOfTurn = 2 * std::numbers::pi_v<float>;
constexpr float ThrownSeconds = 1.3f;
constexpr Color PaperColors[]{ { 1, 0.773f, 0.239f, 1 },
                               { 1, 1, 1, 1 },
                               { 0.18f, 0.722f, 0.447f, 1 },
                               { 0.455f, 0.89f, 0.949f, 1 },
                               { 0.851f, 0.251f, 0.18f, 1 } };

Vector2 ToUnitVector(float radians)
{
    return { std::cos(radians), std::sin(radians) };
}

CanvasVertex MakeCorner(Vector2 position, const Color& color)
{
    return { .place = position, .color = color };
}

void AddRay(std::vector<CanvasVertex>& corners, Vector2 middle, float radians, float spread, float length)
{
    constexpr Color Near{ 1, 0.82f, 0.36f, 0.34f }, Far{ 1, 0.82f, 0.36f, 0 };
    corners.push_back(MakeCorner(middle, Near));
    // The colour's alpha goes from 0.34 in the middle to 0 here, so the ray fades out along its
    // length.
    corners.push_back(MakeCorner(middle + ToUnitVector(radians) * length, Far));
    corners.push_back(MakeCorner(middle + ToUnitVector(radians + spread) * length, Far));
}

void AddPaper(std::vector<CanvasVertex>& corners, Vector2 middle, float spin, const Color& color)
{
    // The sheet turns in the plane at a third of its spin, while the cosine narrows its half width
    // from 7.15 to 0 and back, which looks like tumbling.
    const Vector2 along  = ToUnitVector(spin / 3) * 13.0f;
    const Vector2 across = Vector2(-along.y, along.x) * (0.55f * std::cos(spin));
    for (const Vector2 corner :
         { along + across, along - across, -along - across, along + across, -along - across, across - along })
        corners.push_back(MakeCorner(middle + corner, color));
}

// The whole flight of a piece follows from its random numbers, so nothing is stored between frames.
void AddPiece(std::vector<CanvasVertex>& corners, Random& random, Vector2 size, float seconds)
{
    constexpr float Margin = 40;
    const float     room   = size.y + 2 * Margin;
    const float     speed  = random.Float(170, 330);
    // Random head starts of up to one room spread the pieces over the height.
    const float     fallen = seconds * speed - random.Float(0, room);
    const float     spin   = random.Float(0, RadiansOfTurn) + seconds * random.Float(2, 6);
    // With a height of 720 the room is 800. A piece at speed 200 that starts 600 behind is at y =
    // -240, reaches -40 after a second, and four seconds later jumps from 760 back to -40, both
    // out of sight.
    const Vector2   middle{ random.Float(0, size.x) + 30 * std::sin(spin / 2), std::fmod(fallen + room / 2, room) - Margin };
    AddPaper(corners, middle, spin, PaperColors[random.Int(0, static_cast<int>(std::size(PaperColors)))]);
}

// A piece that is thrown up at a random moment, then falls and fades out.
void AddThrownPiece(std::vector<CanvasVertex>& corners, Random& random, Vector2 middle, float seconds, float burstSeconds)
{
    constexpr float FallingSpeedup = 900;  // units a second, each second
    constexpr float StartDistance  = 60;   // from the middle, so that it doesn't cover the celebrated object

    // All random numbers are drawn before the return below. Otherwise a piece that isn't in flight
    // would shift the numbers of all pieces after it.
    const float age   = seconds - random.Float(0, burstSeconds);
    const float speed = random.Float(260, 620), aside = random.Float(-0.9f, 0.9f), spin = random.Float(0, RadiansOfTurn);
    Color       color = PaperColors[random.Int(0, static_cast<int>(std::size(PaperColors)))];
    if (age < 0 || age > ThrownSeconds)
        return;
    // Opaque for the first half of the flight, then fading: 0.5 at 0.975 seconds and 0 at 1.3.
    color.alpha         = std::min(2 * (1 - age / ThrownSeconds), 1.0f);
    // y points down, so the minus sends the piece up, at most 0.9 radians to either side.
    const Vector2 flown = Vector2(std::sin(aside), -std::cos(aside)) * (StartDistance + speed * age);
    AddPaper(corners, middle + flown + Vector2(0, FallingSpeedup / 2 * age * age), spin + 5 * age, color);
}
}

void Confetti::OnFrame()
{
    Figure* figure = GetComponent<Figure>();
    if (!figure)
        return;
    m_Seconds += Clock::Get().GetUnscaledFrameSeconds();
    const Vector2             size = UiRect::Of(GetGameObject()).GetSize();
    std::vector<CanvasVertex> corners;
    for (int ray = 0; ray < m_Rays; ++ray)
    {
        // Each ray fills half of its step: 12 rays are 30 degrees apart and 15 wide. They turn by
        // 1/12 radian a second, a full turn in about 75 seconds.
        const float step = RadiansOfTurn / static_cast<float>(m_Rays);
        AddRay(corners, { size.x / 2, m_RaysTop }, static_cast<float>(ray) * step + m_Seconds / 12, step / 2, size.x * 0.6f);
    }
    // Made anew in each frame so that its sequence starts again; a generator that went on would
    // scatter the pieces in every frame.
    Random random;
    for (int piece = 0; piece < m_Pieces; ++piece)
        if (m_BurstSeconds > 0)
            AddThrownPiece(corners, random, size / 2.0f, m_Seconds, m_BurstSeconds);
        else
            AddPiece(corners, random, size, m_Seconds);

    // No corners are shared, so the indices just count up. They have 16 bits, and 140 pieces use
    // 840.
    std::vector<std::uint16_t> indices(corners.size());
    std::iota(indices.begin(), indices.end(), std::uint16_t{ 0 });
    figure->Set(std::move(corners), std::move(indices));
    // The last piece may start at the end of the burst and needs its whole flight. Enabling the
    // object again resets the time.
    if (m_BurstSeconds > 0 && m_Seconds > m_BurstSeconds + ThrownSeconds)
        GetGameObject().SetActive(false);
}
