#pragma once

#include "engine/Math.h"

#include <array>

// The light of a scene, in linear colours that may be brighter than 1.
struct Lighting
{
    struct Floodlight
    {
        Vector3 place = Zero;
        float   share = 0;  // a part of the main light's colour
    };

    Vector3 keyDirection{ -0.6610f, 0.6209f, -0.4206f };  // towards the sun
    Vector3 keyColor{ 3.05f, 2.66f, 2.10f };
    float   keyOnGround      = 1;  // less than 1 if the main light stands for lamps that light people more than the ground
    float   groundBrightness = 1;
    Vector3 skyColor{ 0.46f, 0.61f, 0.86f };
    Vector3 groundColor{ 0.27f, 0.31f, 0.15f };
    Vector3 rimColor{ 0.9f, 1.0f, 1.15f };
    float   exposure = 0.54f;
    Vector3 hazeColor{ 0.62f, 0.76f, 0.90f };
    float   hazePerMetre = 0.0011f;

    bool                      hasSunShadows  = true;  // otherwise each floodlight casts a soft shadow
    float                     shadowStrength = 1;
    std::array<Floodlight, 4> floodlights{};
    int                       floodlightCount = 0;
};
