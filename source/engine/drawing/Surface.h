#pragma once

#include "engine/drawing/Device.h"

// An offscreen target with colours and distances, and multisampling if wanted.
class Surface
{
public:
    Surface() = default;
    ~Surface();
    Surface(const Surface&)            = delete;
    Surface& operator=(const Surface&) = delete;

    // Recreates it if anything has changed. With a texture of the same size, the colours are drawn into it, without
    // multisampling.
    void SetUp(int width, int height, int samples, unsigned textureId = 0);

    DrawingTarget GetTarget(bool isUpsideDown = false) const { return { m_Frame, m_Width, m_Height, isUpsideDown, m_Samples }; }

    // Copies the colours, and combines the samples of each pixel. With multisampling, both sizes must be equal.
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
