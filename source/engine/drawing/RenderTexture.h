#pragma once

#include "engine/drawing/Surface.h"
#include "engine/drawing/Texture.h"

// A texture that cameras draw: the picture on a big screen, a player's portrait.
class RenderTexture : public Texture
{
public:
    RenderTexture(int width, int height);

    // To draw on; black at first.
    DrawingTarget GetTarget();

    bool GetIsPremultiplied() const override { return true; }

private:
    Surface m_Surface;
};
