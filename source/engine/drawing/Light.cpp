/*
 * Enlists a lamp with the renderer while it is enabled, and turns its colour into linear light.
 */
#include "engine/drawing/Light.h"

#include "engine/drawing/Renderer.h"
#include "engine/reflection/Reflect.h"

REFLECT_ENUM(Light::Kind, Sun, Floodlight)

REFLECT(Light)
{
    FIELD(m_Kind);
    FIELD(m_Color);
    FIELD(m_Intensity);
    FIELD(m_HasShadows);
    FIELD(m_ShadowStrength);
}

Vector3 Light::GetLinearColor() const
{
    // Squaring approximates the step from sRGB to linear: 0.5 becomes 0.25, and with an intensity
    // of 3, 0.75.
    return Vector3(m_Color.red * m_Color.red, m_Color.green * m_Color.green, m_Color.blue * m_Color.blue) * m_Intensity;
}

void Light::OnEnable()
{
    Renderer::Get().Enlist(*this);
}

void Light::OnDisable()
{
    Renderer::Get().Delist(*this);
}
