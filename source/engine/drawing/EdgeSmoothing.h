#pragma once

#include "engine/drawing/PicturePass.h"

#include <memory>

class Texture;
struct DrawingTarget;

// Smooths edges in a finished picture without multisampling. Without a GPU, a match then needs a quarter less work than with
// four samples. But things thinner than a pixel get gaps, and flicker while the camera turns.
class EdgeSmoothing
{
public:
    EdgeSmoothing();
    ~EdgeSmoothing();

    // OpenGL's id of the texture into which the scene must be drawn.
    unsigned GetPicture(int width, int height);

    // Draws the smooth picture over a target of the same size.
    void Put(const DrawingTarget& target);

private:
    std::unique_ptr<Texture> m_Picture;
    PicturePass              m_Pass;
};
