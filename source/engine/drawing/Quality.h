#pragma once

// How much a picture may cost. The lowest is for the weakest phones, the full one has everything.
enum class DrawingQuality { Low, Middle, Full, Count };

struct DrawingSettings
{
    DrawingQuality quality = DrawingQuality::Full;

    // How fine scenes are drawn, as a part of the screen's own resolution; menus and letters always have all of it.
    float resolution = 1;

    int   targetFrameRate = 60;   // the engine's loop waits for it; 0: as fast as it goes
    float shadowDistance  = 150;  // metres from the camera; 0: no sun shadows
};
