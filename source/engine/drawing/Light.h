#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

// A lamp. The first active sun is the main light, in the direction of its object. Up to four floodlights are added, and cast
// the soft shadows at night.
class Light : public Component
{
    REFLECTED(Light);

public:
    enum class Kind { Sun, Floodlight };

    Kind  GetKind() const { return m_Kind; }
    void  SetKind(Kind kind) { m_Kind = kind; }
    Color GetColor() const { return m_Color; }
    void  SetColor(Color color) { m_Color = color; }
    float GetIntensity() const { return m_Intensity; }
    void  SetIntensity(float intensity) { m_Intensity = intensity; }  // about 3 for a sun; for a floodlight a part of the sun's
    bool  GetHasShadows() const { return m_HasShadows; }
    void  SetHasShadows(bool hasShadows) { m_HasShadows = hasShadows; }
    float GetShadowStrength() const { return m_ShadowStrength; }  // the part of the light that a shadow takes away

    Vector3 GetLinearColor() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Kind  m_Kind = Kind::Sun;
    Color m_Color;
    float m_Intensity      = 3;
    bool  m_HasShadows     = true;
    float m_ShadowStrength = 1;
};
