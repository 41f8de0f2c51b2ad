#pragma once

#include "engine/drawing/PicturePass.h"
#include "engine/drawing/Surface.h"

#include <memory>

class RenderTexture;

// Draws everything beyond a camera's focus at half size, blurs it like a lens, and puts it behind the rest. That costs less
// than drawing it sharply.
class BackgroundBlur
{
public:
    BackgroundBlur();
    ~BackgroundBlur();

    // The target for the distant objects, for a picture of this size.
    DrawingTarget Begin(int width, int height);

    // Draws the blurred background into the current target. `blurPixels` are pixels of the whole picture.
    void Put(const DrawingTarget& target, const Rectangle& area, float blurPixels);

private:
    static std::shared_ptr<RenderTexture> MakePicture(std::shared_ptr<RenderTexture> last, int width, int height);

    std::shared_ptr<RenderTexture> m_Sharp;    // half as wide and high
    std::shared_ptr<RenderTexture> m_Blurred;  // a quarter
    PicturePass                    m_Pass;
};
