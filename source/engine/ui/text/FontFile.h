#pragma once

#include "engine/ui/text/DistanceField.h"

#include <cstddef>
#include <memory>
#include <string_view>
#include <vector>

struct FontLetter  // a glyph and its place in the text
{
    std::uint32_t glyph     = 0;
    std::uint32_t firstByte = 0;  // of the character or characters that it shows
    float         advance   = 0;  // lengths are in ems
    Vector2       offset{ 0, 0 };
};

// One face of a font. Converts text into glyphs, and glyphs into distance fields.
class FontFile
{
public:
    // The resolution of fields, in pixels per em.
    static constexpr float FieldPixels = 64;

    explicit FontFile(std::vector<std::byte> file);
    ~FontFile();

    bool GetIsValid() const;

    // Adds the glyphs to `letters` in the order of reading. The text must have only one script.
    void Shape(std::string_view text, std::vector<FontLetter>& letters);

    struct Picture
    {
        DistanceField field;           // empty for invisible glyphs
        Vector2       corner{ 0, 0 };  // the field's top left, from the glyph's origin, in field pixels, y down
    };
    Picture Draw(std::uint32_t glyph) const;

private:
    struct Faces;
    void  ShapeAscii(std::string_view text, std::vector<FontLetter>& letters);
    float GetKerning(unsigned char first, unsigned char second);

    std::vector<std::byte> m_File;
    std::unique_ptr<Faces> m_Faces;
};
