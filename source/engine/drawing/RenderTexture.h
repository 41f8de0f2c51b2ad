#pragma once

#include "engine/drawing/Surface.h"
#include "engine/drawing/Texture.h"

#include <functional>

// A texture that cameras draw: the picture on a big screen, a player's portrait.
class RenderTexture : public Texture
{
public:
    // Mipmaps are for what is seen from afar, and only Paint keeps them up to date.
    RenderTexture(int width, int height, bool hasMipmaps = false);

    // To draw on; black at first.
    DrawingTarget GetTarget();

    // Empties it, and takes what `draw` draws.
    void Paint(const std::function<void()>& draw);

    bool GetIsPremultiplied() const override { return true; }

private:
    Surface m_Surface;
    bool    m_HasMipmaps;
};
