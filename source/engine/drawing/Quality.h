#pragma once

#include <array>
#include <cstddef>

// The quality of pictures, from the weakest phones to full quality.
enum class DrawingQuality { Low, Middle, High, Full, Count };

struct DrawingLevel
{
    DrawingQuality quality;
    int            samples;     // per pixel, for smooth edges; 0: no multisampling
    bool           isSmoothed;  // edges are smoothed in the finished picture: see EdgeSmoothing.h
    int            anisotropy;  // for textures seen at an angle, such as the ground
    float          resolution;  // of scenes, as a part of the screen's
    bool           hasSunShadows;
    bool           hasBlur;   // blurs the background of close pictures
    bool           isSimple;  // simpler shaders, and all people have the simple mesh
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

    // The resolution of scenes, multiplied with that of the quality. Menus and texts always use the screen's.
    float resolution = 1;

    float shadowDistance = 150;  // in metres from the camera; 0: no sun shadows

    const DrawingLevel& GetLevel() const { return DrawingLevels[static_cast<std::size_t>(quality)]; }
};
