#include "engine/drawing/Surface.h"

#include "engine/Log.h"

#include <GLES3/gl3.h>

Surface::~Surface()
{
    if (Device::GetIsRunning())
        Release();
}

void Surface::Release()
{
    if (!m_Frame)
        return;
    glDeleteFramebuffers(1, &m_Frame);
    glDeleteRenderbuffers(1, &m_Colors);
    glDeleteRenderbuffers(1, &m_Depths);
    m_Frame = m_Colors = m_Depths = 0;
}

void Surface::SetUp(int width, int height, int samples, unsigned textureId)
{
    if (m_Frame && width == m_Width && height == m_Height && samples == m_Samples && textureId == m_Texture)
        return;

    Release();
    m_Width   = width;
    m_Height  = height;
    m_Samples = samples;
    m_Texture = textureId;
    glGenFramebuffers(1, &m_Frame);
    glBindFramebuffer(GL_FRAMEBUFFER, m_Frame);
    if (textureId)
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, textureId, 0);
    else
    {
        glGenRenderbuffers(1, &m_Colors);
        glBindRenderbuffer(GL_RENDERBUFFER, m_Colors);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, m_Colors);
    }
    glGenRenderbuffers(1, &m_Depths);
    glBindRenderbuffer(GL_RENDERBUFFER, m_Depths);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH24_STENCIL8, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, m_Depths);

    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        Log::Error("The GPU can't draw pictures of " + std::to_string(width) + " x " + std::to_string(height) +
                   " pixels with " + std::to_string(samples) + " samples. The scene stays black.");
}

void Surface::CopyTo(const DrawingTarget& target) const
{
    const GLenum filter = target.width == m_Width && target.height == m_Height ? GL_NEAREST : GL_LINEAR;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Frame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target.frameId);
    glBlitFramebuffer(0, 0, m_Width, m_Height, 0, 0, target.width, target.height, GL_COLOR_BUFFER_BIT, filter);
    glBindFramebuffer(GL_FRAMEBUFFER, target.frameId);
}
