#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

// A lamp. The first sun that shines is the key light, along its object's forward direction; up to four floodlights add
// to it and throw the soft shadows of the night.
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
    void  SetIntensity(float intensity) { m_Intensity = intensity; }  // a sun's: about 3; a floodlight's: a part of that
    bool  GetHasShadows() const { return m_HasShadows; }
    void  SetHasShadows(bool hasShadows) { m_HasShadows = hasShadows; }

    Vector3 GetLinearColor() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Kind  m_Kind = Kind::Sun;
    Color m_Color;
    float m_Intensity  = 3;
    bool  m_HasShadows = true;
};
