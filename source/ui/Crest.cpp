/*
 * Draws a crest from layered icons, tinted with the two colours that Set stores, and scales it to
 * fit its area without distortion.
 */
#include "ui/Crest.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Icons.h"
#include "engine/ui/Look.h"

namespace
{
constexpr Vector2   Proportions{ 96, 104 };
constexpr Rectangle SignPlace{ 24, 15, 48, 48 };  // of the proportions
constexpr Color     Shade{ 0, 0, 0, 0.16f };
}

void Crest::Set(const Color& first, const Color& second, std::string_view sign)
{
    m_First  = first;
    m_Second = second;
    m_Sign   = sign;
    MarkChanged();
}

Vector2 Crest::Measure(float /*width*/)
{
    return Proportions;
}

void Crest::Draw(Canvas2D& canvas, Vector2 size)
{
    // The smaller ratio fits both ways. An area of 192 by 104 gives scale 1 and a corner at 48, 0.
    const float     scale  = std::min(size.x / Proportions.x, size.y / Proportions.y);
    const Vector2   corner = (size - Proportions * scale) / 2.0f;
    const float     side   = Proportions.y * scale;  // the icon is as high as the shield
    const Rectangle whole{ (size.x - side) / 2, corner.y, side, side };

    Icons& icons = Icons::Get();
    // The order matters, as each layer covers those before it. Each is multiplied by m_Color, so
    // tinting or fading the graphic affects the whole crest.
    icons.Draw(canvas, "crestRim", whole, m_Color);
    icons.Draw(canvas, "crest", whole, m_First * m_Color);
    icons.Draw(canvas, "crestShade", whole, Shade * m_Color);
    icons.Draw(canvas, "crestStripe", whole, m_Second * m_Color);
    icons.Draw(
        canvas, m_Sign,
        { corner.x + SignPlace.x * scale, corner.y + SignPlace.y * scale, SignPlace.width * scale, SignPlace.height * scale },
        m_Second * m_Color);
}

REFLECT(Crest)
{
    Base<Graphic>();
    FIELD(m_First);
    FIELD(m_Second);
    FIELD(m_Sign);
}
