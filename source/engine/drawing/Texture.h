#pragma once

#include "engine/drawing/ImageData.h"

#include <atomic>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct TextureOptions
{
    bool isRepeating = false;
    bool hasMipmaps  = true;  // smaller copies for what is far away
    bool isSmooth    = true;  // false: visible pixels
};

// A picture on the GPU. It is sent there when it is first drawn, so it can be created on any thread.
class Texture
{
public:
    enum class Format { Color, Coverage };  // Coverage has one byte per pixel, for the distance fields of letters

    explicit Texture(ImageData image, TextureOptions options = {});
    Texture(int width, int height, Format format, TextureOptions options = {});
    virtual ~Texture();
    Texture(const Texture&)            = delete;
    Texture& operator=(const Texture&) = delete;

    const std::string& GetName() const { return m_Name; }
    void               SetName(std::string_view name) { m_Name = name; }
    int                GetWidth() const { return m_Width; }
    int                GetHeight() const { return m_Height; }
    Format             GetFormat() const { return m_Format; }

    // True if colours are already multiplied by alpha, as in pictures from cameras.
    virtual bool GetIsPremultiplied() const { return false; }

    // On any thread: the GPU is told at the next use.
    void SetIsRepeating(bool isRepeating) { m_IsRepeating = isRepeating; }

    // Replaces a part: rows from the top, in the texture's format. Pixels outside the texture are ignored.
    void Write(int x, int y, int width, int height, const std::uint8_t* pixels);

    // Reads it back from the GPU if it is no longer in memory.
    virtual ImageData Read() const;

    // Creates the mipmaps, on any thread, so that the main thread only has to send them.
    void MakeMipmaps() const;

    // OpenGL's id; 0 without a GPU.
    unsigned GetCardId() const;

protected:
    int m_Width               = 0;
    int m_Height              = 0;
    unsigned mutable m_CardId = 0;

private:
    void        Upload() const;
    void        ApplyOptions() const;
    std::size_t GetPixelBytes() const { return m_Format == Format::Color ? 4 : 1; }

    std::string                       m_Name;
    Format                            m_Format = Format::Color;
    TextureOptions                    m_Options;
    std::atomic<bool>                 m_IsRepeating;
    mutable bool                      m_IsRepeatingOnCard = false;
    mutable std::vector<std::uint8_t> m_Pixels;  // until they are sent to the GPU

    mutable std::vector<std::vector<std::uint8_t>> m_Mipmaps;  // from half the size down to one pixel
};
