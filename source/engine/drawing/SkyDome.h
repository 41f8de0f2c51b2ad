#pragma once

#include "engine/drawing/MeshData.h"

struct View;

// The sky's panorama: its left edge is straight ahead (+z), from where it turns to the right; its rows go from 66 degrees
// above the horizon down to 6 below. Beyond, its first and last rows go on.
inline constexpr float SkyTopDegrees    = 66;
inline constexpr float SkyBottomDegrees = -6;

// For the shader "Sky", which keeps it around the eye.
MeshData MakeSkyDome();

// How many of its indices, from the first on, have something in sight that flat ground doesn't cover.
std::uint32_t CountSkyInSight(const View& view, const Bounds& ground);
