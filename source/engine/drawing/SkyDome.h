#pragma once

#include "engine/drawing/MeshData.h"

struct View;

// The sky's panorama. Its left edge is straight ahead (+z), and it continues to the right. Its rows go from 66 degrees above
// the horizon to 6 below. Above 60 degrees, and below its last row, it is stretched: there should be no details.
inline constexpr float SkyTopDegrees    = 66;
inline constexpr float SkyBottomDegrees = -6;

// For the shader "Sky", which keeps the dome around the camera.
MeshData MakeSkyDome();

// The number of indices, from the first one on, whose triangles may be visible above flat ground.
std::uint32_t CountSkyInSight(const View& view, const Bounds& ground);
