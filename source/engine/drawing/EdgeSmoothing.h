#pragma once

#include "engine/drawing/PicturePass.h"

#include <memory>

class Texture;
struct DrawingTarget;

// Smooths the edges of a scene that was drawn with one sample a pixel. Where the processor draws, a match then takes a quarter
// less work than with four samples. But what is thinner than a pixel breaks, and flickers while the camera turns.
class EdgeSmoothing
{
public:
    EdgeSmoothing();
    ~EdgeSmoothing();

    // OpenGL's number of the texture on which the scene must be drawn.
    unsigned GetPicture(int width, int height);

    // Draws the smooth picture over a target of the same size.
    void Put(const DrawingTarget& target);

private:
    std::unique_ptr<Texture> m_Picture;
    PicturePass              m_Pass;
};
