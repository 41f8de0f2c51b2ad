#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <memory>

class Light;
class Material;

// The sky and the air of a scene or a time of day: light from all sides, and the look of the picture. The latest enabled one
// counts. Without any, it is a clear day.
class Surroundings : public Component
{
    REFLECTED(Surroundings);

public:
    // Linear colours, which may be brighter than 1.
    Vector3 m_SkyColor{ 0.46f, 0.61f, 0.86f };     // light from above
    Vector3 m_GroundColor{ 0.27f, 0.31f, 0.15f };  // light from below
    Vector3 m_RimColor{ 0.9f, 1.0f, 1.15f };       // along the edges of people
    Vector3 m_HazeColor{ 0.62f, 0.76f, 0.90f };
    float   m_HazePerMetre = 0.0011f;
    float   m_Exposure     = 0.54f;
    float   m_KeyOnGround  = 1;  // less than 1 if the main light stands for lamps that light people more than the ground

    float m_GroundBrightness = 1;  // only for turf and pitch; lower it for cameras that should show something else

    Handle<Light> m_OnlyLight;  // for indoor scenes: the sun and floodlights have no effect

    std::shared_ptr<Material> GetSky() const { return m_Sky; }
    void                      SetSky(std::shared_ptr<Material> sky) { m_Sky = std::move(sky); }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::shared_ptr<Material> m_Sky;
};
