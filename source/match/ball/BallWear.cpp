/*
 * Blends between a worn and a fresh factor to tell how much swing, reverse swing or spin is left.
 * GetLeftFor picks the blend by the delivery's kind, and GetLifeLeft says how far along it the
 * ball is. Nothing is stored, so results follow from the public counts alone.
 */
#include "match/ball/BallWear.h"

#include "engine/Math.h"
#include "match/ball/DeliveryKind.h"

#include <algorithm>

namespace
{
constexpr int BallsInOver = 6;

// Factors for a worn and a new ball or pitch.
struct Span
{
    float worn = 0, fresh = 0;
};

Span GetSwingSpan(int numberOfBall, int innings)
{
    if (numberOfBall == 1)
        return { 0.30f, innings == 0 ? 1.0f : innings == 1 ? 0.85f : innings == 2 ? 0.80f : 0.75f };
    return numberOfBall == 2 ? Span{ 0.30f, 0.70f } : Span{ 0.10f, 0.50f };
}
}

float BallWear::GetLifeLeft() const
{
    // On days of a few overs there is no second new ball, and the first one doesn't wear.
    if (oversForNewBall <= 0)
        return 1;
    // The cast comes before the division to keep part overs: 243 balls are 40.5 overs, which
    // leaves about 0.49 of an 80-over ball.
    const float used = static_cast<float>(ballsFaced - ballsAtNewBall) / BallsInOver;
    return Clamp01(1 - used / static_cast<float>(oversForNewBall));
}

float BallWear::GetLeftFor(Defines::BowlingDeliveryType delivery) const
{
    constexpr float LostInTheAir = 0.2f;
    switch (GetDeliveryKind(delivery).wear)
    {
    // A worn third ball has only 0.10, less than is taken off here, hence the floor at 0.
    case DeliveryKind::Wear::Swing: return std::max(0.0f, GetSwing() - LostInTheAir);
    case DeliveryKind::Wear::ReverseSwing: return std::max(0.0f, GetReverseSwing() - LostInTheAir);
    case DeliveryKind::Wear::Spin: break;
    }
    return GetSpin();
}

float BallWear::GetSwing() const
{
    // Whole divisions: a ball taken after 480 balls, at 80 overs each, is number 1 + 480 / 6 / 80
    // = 2.
    const int ball           = oversForNewBall > 0 ? 1 + ballsAtNewBall / BallsInOver / oversForNewBall : 1;
    const auto [worn, fresh] = GetSwingSpan(ball, innings);
    return Lerp(worn, fresh, GetLifeLeft());
}

float BallWear::GetReverseSwing() const
{
    return Lerp(1.0f, 0.2f, GetLifeLeft());
}

float BallWear::GetSpin() const
{
    constexpr int  SessionsInDay = 3;
    constexpr Span Days[]        = { { 0.20f, 0.70f }, { 0.30f, 0.80f }, { 0.50f, 0.85f }, { 0.65f, 0.90f }, { 0.80f, 1.0f } };
    const int      day           = session / SessionsInDay;
    const auto [least, most]     = Days[day >= 0 && day < 5 ? day : 0];
    // The ends are swapped because spin grows with wear: in session 7 (index 2), a half-used ball
    // gives 0.675.
    return Lerp(most, least, GetLifeLeft());
}
