#pragma once

#include <array>
#include <cstddef>

// How much a picture may cost. The lowest is for the weakest phones, the full one has everything.
enum class DrawingQuality { Low, Middle, High, Full, Count };

struct DrawingLevel
{
    DrawingQuality quality;
    int            samples;     // a pixel, for smooth edges; 0: one
    bool           isSmoothed;  // edges are smoothed in the finished picture: see EdgeSmoothing.h
    int            anisotropy;  // samples of a texture that is seen at a slant, as the ground always is
    float          resolution;  // of scenes, as a part of the screen's
    bool           hasSunShadows;
    bool           hasBlur;   // beyond the focus of close cameras
    bool           isSimple;  // shaders leave out what they can, and everybody is drawn with the mesh for far away
};

inline constexpr std::array DrawingLevels{
    // samples, smoothed, anisotropy, resolution, sun shadows, blur, simple
    DrawingLevel{ DrawingQuality::Low, 0, false, 1, 0.5f, false, false, true },
    DrawingLevel{ DrawingQuality::Middle, 0, false, 2, 1.0f, true, true, false },
    DrawingLevel{ DrawingQuality::High, 0, true, 8, 1.0f, true, true, false },
    DrawingLevel{ DrawingQuality::Full, 4, false, 8, 1.0f, true, true, false },
};
static_assert(DrawingLevels.size() == static_cast<std::size_t>(DrawingQuality::Count));

struct DrawingSettings
{
    DrawingQuality quality = DrawingQuality::Full;

    // How fine scenes are drawn, as a part of what the quality gives; menus and letters always have the screen's own.
    float resolution = 1;

    float shadowDistance = 150;  // metres from the camera; 0: no sun shadows

    const DrawingLevel& GetLevel() const { return DrawingLevels[static_cast<std::size_t>(quality)]; }
};
