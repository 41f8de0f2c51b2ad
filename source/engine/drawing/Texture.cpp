#include "engine/drawing/Texture.h"

#include "engine/drawing/Device.h"

#include <GLES3/gl3.h>
// After the one above, whose types it uses
#include <GLES2/gl2ext.h>

Texture::Texture(ImageData image, TextureOptions options)
    : m_Width(image.width)
    , m_Height(image.height)
    , m_Options(options)
    , m_Pixels(std::move(image.pixels))
{}

Texture::Texture(int width, int height, Format format, TextureOptions options)
    : m_Width(width)
    , m_Height(height)
    , m_Format(format)
    , m_Options(options)
    , m_Pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * GetPixelBytes())
{}

Texture::~Texture()
{
    if (m_CardId && Device::GetIsRunning())
        glDeleteTextures(1, &m_CardId);
}

void Texture::SetIsRepeating(bool isRepeating)
{
    if (m_Options.isRepeating == isRepeating)
        return;
    m_Options.isRepeating = isRepeating;
    if (!m_CardId)
        return;
    glBindTexture(GL_TEXTURE_2D, m_CardId);
    ApplyOptions();
}

void Texture::Write(int x, int y, int width, int height, const std::uint8_t* pixels)
{
    const std::size_t pixelBytes = GetPixelBytes();
    const int         left       = std::max(x, 0);
    const int         right      = std::min(x + width, m_Width);
    const int         top        = std::max(y, 0);
    const int         bottom     = std::min(y + height, m_Height);
    if (left >= right || top >= bottom)
        return;

    if (m_Pixels.empty())
        m_Pixels = Read().pixels;
    for (int row = top; row < bottom; ++row)
    {
        const std::size_t from =
            (static_cast<std::size_t>(row - y) * static_cast<std::size_t>(width) + static_cast<std::size_t>(left - x)) *
            pixelBytes;
        const std::size_t to =
            (static_cast<std::size_t>(row) * static_cast<std::size_t>(m_Width) + static_cast<std::size_t>(left)) * pixelBytes;
        std::memcpy(&m_Pixels[to], pixels + from, static_cast<std::size_t>(right - left) * pixelBytes);
    }
    m_ChangedTop    = m_IsCardOld ? std::min(m_ChangedTop, top) : top;
    m_ChangedBottom = m_IsCardOld ? std::max(m_ChangedBottom, bottom) : bottom;
    m_IsCardOld     = true;
}

ImageData Texture::Read() const
{
    ImageData image(m_Width, m_Height);
    if (m_Pixels.empty() && m_CardId)
    {
        unsigned frame = 0;
        glGenFramebuffers(1, &frame);
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_CardId, 0);
        glReadPixels(0, 0, m_Width, m_Height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glDeleteFramebuffers(1, &frame);
    }
    else if (m_Format == Format::Color)
        image.pixels = m_Pixels;
    else
        for (std::size_t i = 0; i < m_Pixels.size(); ++i)
            std::fill_n(&image.pixels[i * 4], 4, m_Pixels[i]);
    return image;
}

unsigned Texture::GetCardId() const
{
    if (m_IsCardOld && Device::GetIsRunning() && Device::Get().GetCanDraw())
        Upload();
    return m_CardId;
}

void Texture::Upload() const
{
    m_IsCardOld      = false;
    const bool isNew = !m_CardId;
    if (isNew)
        glGenTextures(1, &m_CardId);
    glBindTexture(GL_TEXTURE_2D, m_CardId);

    const GLenum format = m_Format == Format::Color ? GL_RGBA : GL_RED;
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (isNew)
        glTexImage2D(GL_TEXTURE_2D, 0, m_Format == Format::Color ? GL_RGBA8 : GL_R8, m_Width, m_Height, 0, format,
                     GL_UNSIGNED_BYTE, m_Pixels.data());
    else
        glTexSubImage2D(
            GL_TEXTURE_2D, 0, 0, m_ChangedTop, m_Width, m_ChangedBottom - m_ChangedTop, format, GL_UNSIGNED_BYTE,
            &m_Pixels[static_cast<std::size_t>(m_ChangedTop) * static_cast<std::size_t>(m_Width) * GetPixelBytes()]);
    if (m_Options.hasMipmaps)
        glGenerateMipmap(GL_TEXTURE_2D);
    if (isNew)
        ApplyOptions();
    if (isNew && m_Format == Format::Coverage)
    {
        // Reads as white that covers so much.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R, GL_ONE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_G, GL_ONE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, GL_ONE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);
    }

    // Coverage can't be read back from every card.
    if (!m_Options.keepsPixels && m_Format == Format::Color)
        std::vector<std::uint8_t>().swap(m_Pixels);
}

void Texture::ApplyOptions() const
{
    const GLint near = m_Options.isSmooth ? GL_LINEAR : GL_NEAREST;
    // Mixing two sizes doubles the work, which a processor feels and an eye hardly sees.
    const GLint mixed = Device::Get().GetIsSoftware() ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR_MIPMAP_LINEAR;
    const GLint far   = m_Options.hasMipmaps ? (m_Options.isSmooth ? mixed : GL_NEAREST_MIPMAP_NEAREST) : near;
    const GLint wrap  = m_Options.isRepeating ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, far);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    if (const int samples = Device::Get().GetAnisotropy(); samples > 1 && m_Options.hasMipmaps)
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_ANISOTROPY_EXT, samples);
}
