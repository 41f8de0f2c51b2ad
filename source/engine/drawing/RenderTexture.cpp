#include "engine/drawing/RenderTexture.h"

RenderTexture::RenderTexture(int width, int height)
    : Texture(width, height, Format::Color, { .hasMipmaps = false })
{}

DrawingTarget RenderTexture::GetTarget()
{
    m_Surface.SetUp(GetWidth(), GetHeight(), 0, GetCardId());
    return m_Surface.GetTarget(true);
}
