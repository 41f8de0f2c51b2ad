#include "engine/time/Ease.h"

#include "engine/Math.h"
#include "engine/reflection/Reflect.h"

#include <cmath>

REFLECT_ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart,
             OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc,
             InElastic, OutElastic, InOutElastic, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce)

namespace
{
// Back curves first move back by a tenth.
constexpr float BackPull = 1.70158f;

// The accelerating half of each curve, from 0 to 1. The others are derived from it.
float Gather(Ease in, float part)
{
    switch (in)
    {
    case Ease::InSine: return 1 - std::cos(part * Pi / 2);
    case Ease::InQuad: return part * part;
    case Ease::InCubic: return part * part * part;
    case Ease::InQuart: return part * part * part * part;
    case Ease::InQuint: return part * part * part * part * part;
    case Ease::InExpo: return std::exp2(10 * (part - 1));
    case Ease::InCirc: return 1 - std::sqrt(1 - part * part);
    case Ease::InElastic: return -std::exp2(10 * (part - 1)) * std::sin((part - 1.075f) * 2 * Pi / 0.3f);
    case Ease::InBack: return part * part * ((BackPull + 1) * part - BackPull);
    case Ease::InBounce:
    {
        // A bouncing ball in reverse. Each bounce is a parabola with the same gravity.
        constexpr float Gravity = 7.5625f;
        const float     left    = 1 - part;
        if (left < 1 / 2.75f)
            return 1 - Gravity * left * left;
        const float middle = left < 2 / 2.75f ? 1.5f : left < 2.5f / 2.75f ? 2.25f : 2.625f;
        const float height = left < 2 / 2.75f ? 0.75f : left < 2.5f / 2.75f ? 0.9375f : 0.984375f;
        const float hop    = left - middle / 2.75f;
        return 1 - (Gravity * hop * hop + height);
    }
    default: return part;
    }
}
}

float Apply(Ease ease, float part)
{
    if (part <= 0)
        return 0;
    if (part >= 1)
        return 1;
    if (ease == Ease::Linear)
        return part;

    // The enumeration contains each family as In, Out, InOut.
    const int  place = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
    const auto in    = static_cast<Ease>(static_cast<int>(ease) - place % 3);
    switch (place % 3)
    {
    case 0: return Gather(in, part);
    case 1: return 1 - Gather(in, 1 - part);
    default: return part < 0.5f ? Gather(in, 2 * part) / 2 : 1 - Gather(in, 2 - 2 * part) / 2;
    }
}
