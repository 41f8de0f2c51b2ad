#pragma once

#include "engine/drawing/Surface.h"
#include "engine/drawing/Texture.h"

#include <functional>

// A texture into which cameras draw, such as a big screen or a player's portrait.
class RenderTexture : public Texture
{
public:
    // Mipmaps are for distant textures. Only Paint and CopyFrom update them.
    RenderTexture(int width, int height, bool hasMipmaps = false);

    // For drawing; black at first.
    DrawingTarget GetTarget();

    // Clears the texture, and calls `draw` to fill it.
    void Paint(const std::function<void()>& draw);

    // Copies the picture of another texture, scaled to fit. Uses no memory for distances.
    void CopyFrom(const RenderTexture& other);

    bool GetIsPremultiplied() const override { return true; }

private:
    void UpdateMipmaps();

    Surface m_Surface;
    bool    m_HasMipmaps;
};
