#pragma once

#include "engine/drawing/Surface.h"
#include "engine/drawing/Texture.h"

#include <functional>

// A texture that cameras draw: the picture on a big screen, a player's portrait.
class RenderTexture : public Texture
{
public:
    // Mipmaps are for what is seen from afar, and only Paint and CopyFrom keep them up to date.
    RenderTexture(int width, int height, bool hasMipmaps = false);

    // To draw on; black at first.
    DrawingTarget GetTarget();

    // Empties it, and takes what `draw` draws.
    void Paint(const std::function<void()>& draw);

    // Takes what was drawn on the other, scaled to fit. It needs no memory for distances.
    void CopyFrom(const RenderTexture& other);

    bool GetIsPremultiplied() const override { return true; }

private:
    void UpdateMipmaps();

    Surface m_Surface;
    bool    m_HasMipmaps;
};
