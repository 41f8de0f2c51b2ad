#include "engine/drawing/RenderTexture.h"

#include <GLES3/gl3.h>

RenderTexture::RenderTexture(int width, int height, bool hasMipmaps)
    : Texture(width, height, Format::Color, { .hasMipmaps = hasMipmaps })
    , m_HasMipmaps(hasMipmaps)
{}

DrawingTarget RenderTexture::GetTarget()
{
    m_Surface.SetUp(GetWidth(), GetHeight(), 0, GetCardId());
    return m_Surface.GetTarget(true);
}

void RenderTexture::Paint(const std::function<void()>& draw)
{
    Device& device = Device::Get();
    if (!device.GetCanDraw())
        return;

    const DrawingTarget before = device.GetTarget();
    device.SetTarget(GetTarget());
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    draw();
    device.SetTarget(before);
    UpdateMipmaps();
}

void RenderTexture::UpdateMipmaps()
{
    if (!m_HasMipmaps)
        return;
    glBindTexture(GL_TEXTURE_2D, GetCardId());
    glGenerateMipmap(GL_TEXTURE_2D);
}

void RenderTexture::CopyFrom(const RenderTexture& other)
{
    Device& device = Device::Get();
    if (!device.GetCanDraw())
        return;

    const DrawingTarget before = device.GetTarget();
    Surface             own;
    own.SetUp(GetWidth(), GetHeight(), 0, GetCardId());
    other.m_Surface.CopyTo(own.GetTarget());
    device.SetTarget(before);
    UpdateMipmaps();
}
