#include "engine/drawing/Texture.h"

#include "engine/drawing/Device.h"
#include "engine/drawing/Halving.h"
#include "engine/time/SlowFrames.h"

#include <GLES3/gl3.h>
// Needs the types of the header above
#include <GLES2/gl2ext.h>

namespace
{
GLenum ToCard(Texture::Format format)
{
    return format == Texture::Format::Color ? GL_RGBA : GL_RED;
}
}

Texture::Texture(ImageData image, TextureOptions options)
    : m_Width(image.width)
    , m_Height(image.height)
    , m_Options(options)
    , m_IsRepeating(options.isRepeating)
    , m_Pixels(std::move(image.pixels))
{}

Texture::Texture(int width, int height, Format format, TextureOptions options)
    : m_Width(width)
    , m_Height(height)
    , m_Format(format)
    , m_Options(options)
    , m_IsRepeating(options.isRepeating)
    , m_Pixels(static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * GetPixelBytes())
{}

Texture::~Texture()
{
    if (m_CardId && Device::GetIsRunning())
        glDeleteTextures(1, &m_CardId);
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

    const auto at = [pixelBytes](int column, int row, int rowLength) {
        return (static_cast<std::size_t>(row) * static_cast<std::size_t>(rowLength) + static_cast<std::size_t>(column)) *
               pixelBytes;
    };
    if (!m_CardId)
    {
        m_Mipmaps.clear();
        for (int row = top; row < bottom; ++row)
            std::memcpy(&m_Pixels[at(left, row, m_Width)], pixels + at(left - x, row - y, width),
                        static_cast<std::size_t>(right - left) * pixelBytes);
        return;
    }
    glBindTexture(GL_TEXTURE_2D, m_CardId);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, width);
    glTexSubImage2D(GL_TEXTURE_2D, 0, left, top, right - left, bottom - top, ToCard(m_Format), GL_UNSIGNED_BYTE,
                    pixels + at(left - x, top - y, width));
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    if (m_Options.hasMipmaps)
        glGenerateMipmap(GL_TEXTURE_2D);
}

ImageData Texture::Read() const
{
    ImageData image(m_Width, m_Height);
    if (m_CardId)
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

    // The GPU returns coverage as red.
    if (m_Format == Format::Coverage)
        for (std::size_t i = 0; i < image.pixels.size(); i += 4)
            std::fill_n(&image.pixels[i], 4, std::uint8_t{ m_CardId ? image.pixels[i] : m_Pixels[i / 4] });
    return image;
}

unsigned Texture::GetCardId() const
{
    if (!m_CardId && Device::GetIsRunning() && Device::Get().GetCanDraw())
        Upload();
    if (m_CardId && m_IsRepeating != m_IsRepeatingOnCard)
    {
        glBindTexture(GL_TEXTURE_2D, m_CardId);
        ApplyOptions();
    }
    return m_CardId;
}

void Texture::MakeMipmaps() const
{
    if (!m_Options.hasMipmaps || m_Format != Format::Color || !m_Mipmaps.empty())
        return;
    int width  = m_Width;
    int height = m_Height;
    while (width > 1 || height > 1)
    {
        m_Mipmaps.push_back(HalvePixels(m_Mipmaps.empty() ? m_Pixels : m_Mipmaps.back(), width, height));
        width  = HalveSize(width);
        height = HalveSize(height);
    }
}

void Texture::Upload() const
{
    const SlowFrames::Work work("texture", m_Name);
    MakeMipmaps();  // otherwise the driver would draw them, and compile shaders for it
    glGenTextures(1, &m_CardId);
    glBindTexture(GL_TEXTURE_2D, m_CardId);
    ApplyOptions();  // first, because otherwise drivers reserve no memory for mipmaps, and move everything later
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, m_Format == Format::Color ? GL_RGBA8 : GL_R8, m_Width, m_Height, 0, ToCard(m_Format),
                 GL_UNSIGNED_BYTE, m_Pixels.data());
    std::vector<std::uint8_t>().swap(m_Pixels);
    int width  = m_Width;
    int height = m_Height;
    int level  = 0;
    for (const std::vector<std::uint8_t>& pixels : std::exchange(m_Mipmaps, {}))
    {
        width  = HalveSize(width);
        height = HalveSize(height);
        glTexImage2D(GL_TEXTURE_2D, ++level, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    }
    if (m_Options.hasMipmaps && m_Format != Format::Color)
        glGenerateMipmap(GL_TEXTURE_2D);
    if (m_Format == Format::Coverage)
    {
        // Shaders read it as white with this alpha.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R, GL_ONE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_G, GL_ONE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, GL_ONE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);
    }
}

void Texture::ApplyOptions() const
{
    const GLint near = m_Options.isSmooth ? GL_LINEAR : GL_NEAREST;
    // Without a GPU, blending two mipmaps would take twice as long, with hardly any visible effect.
    const GLint mixed   = Device::Get().GetIsSoftware() ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR_MIPMAP_LINEAR;
    const GLint far     = m_Options.hasMipmaps ? (m_Options.isSmooth ? mixed : GL_NEAREST_MIPMAP_NEAREST) : near;
    m_IsRepeatingOnCard = m_IsRepeating;
    const GLint wrap    = m_IsRepeatingOnCard ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, far);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    if (const int samples = Device::Get().GetAnisotropy(); samples > 1 && m_Options.hasMipmaps)
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_ANISOTROPY_EXT, samples);
}
