#include "engine/drawing/Glow.h"

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/View.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"

REFLECT(Glow)
{
    Base<Drawable>();
    FIELD(m_Size);
    FIELD(m_Color);
}

namespace
{
constexpr float InFrontOfLamp = 4;  // metres, so that the lamp doesn't hide a part of it

const Material& GetGlare()
{
    static const Material material("Glow");
    return material;
}
}

Glow::Glow()
{
    SetCastsShadow(false);
}

Bounds Glow::GetBounds() const
{
    return { GetTransform().GetPosition(), Vector3(m_Size / 2) };
}

void Glow::Collect(const View& view, DrawList& list)
{
    constexpr float FaintestPart = 0.05f;

    const Vector3 lamp   = GetTransform().GetPosition();
    const Vector3 toEye  = glm::normalize(view.eye - lamp);
    const float   facing = glm::dot(toEye, GetTransform().GetForward());
    if (facing < FaintestPart)
        return;

    const float   half  = m_Size / 2 * (0.5f + 0.5f * facing);
    const Vector3 place = lamp + toEye * InFrontOfLamp;
    const Vector3 right = view.right * half;
    const Vector3 up    = view.up * half;
    const Vector4 color = Vector4(m_Color.red, m_Color.green, m_Color.blue, 1) * (m_Color.alpha * (0.35f + 0.65f * facing));
    list.AddSprite(GetMaterialOr(GetGlare()),
                   { place - right + up, place + right + up, place + right - up, place - right - up }, color,
                   view.GetDistance(place));
}
