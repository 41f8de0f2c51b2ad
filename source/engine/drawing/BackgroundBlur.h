#pragma once

#include "engine/drawing/PicturePass.h"
#include "engine/drawing/Surface.h"

#include <memory>

class RenderTexture;

// What lies beyond a camera's focus. It is drawn at half size, blurred like light through a lens, and put behind the rest:
// cheaper than drawing it sharp.
class BackgroundBlur
{
public:
    BackgroundBlur();
    ~BackgroundBlur();

    // Where the far things are drawn, for a picture of that size.
    DrawingTarget Begin(int width, int height);

    // Fills the current target with them. Pixels are those of the picture.
    void Put(const DrawingTarget& target, const Rectangle& area, float blurPixels);

private:
    static std::shared_ptr<RenderTexture> MakePicture(std::shared_ptr<RenderTexture> last, int width, int height);

    std::shared_ptr<RenderTexture> m_Sharp;    // half as wide and high
    std::shared_ptr<RenderTexture> m_Blurred;  // a quarter
    PicturePass                    m_Pass;
};
