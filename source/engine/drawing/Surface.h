#pragma once

#include "engine/drawing/Device.h"

// Something to draw on that is no window: colours and distances, smoothed by several samples a pixel if wanted.
class Surface
{
public:
    Surface() = default;
    ~Surface();
    Surface(const Surface&)            = delete;
    Surface& operator=(const Surface&) = delete;

    // Makes it anew if anything differs. With a texture, which must have the same size, the colours go there; then there
    // is one sample.
    void SetUp(int width, int height, int samples, unsigned textureId = 0);

    DrawingTarget GetTarget(bool isUpsideDown = false) const { return { m_Frame, m_Width, m_Height, isUpsideDown, m_Samples }; }

    // Copies the colours, each pixel's samples mixed. Only between equal sizes if there are several samples.
    void CopyTo(const DrawingTarget& target) const;

private:
    void Release();

    int      m_Width   = 0;
    int      m_Height  = 0;
    int      m_Samples = 0;
    unsigned m_Texture = 0;
    unsigned m_Frame   = 0;
    unsigned m_Colors  = 0;
    unsigned m_Depths  = 0;
};
