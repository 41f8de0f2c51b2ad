#pragma once

#include "engine/ui/text/DistanceField.h"

#include <cstddef>
#include <memory>
#include <string_view>
#include <vector>

struct FontLetter  // a glyph where it stands in its text
{
    std::uint32_t glyph     = 0;
    std::uint32_t firstByte = 0;  // in the text, of the character or characters that it shows
    float         advance   = 0;  // lengths are in ems
    Vector2       offset{ 0, 0 };
};

// One face of a font: turns text into glyphs, and glyphs into distance fields.
class FontFile
{
public:
    // Fields are drawn for this many pixels an em.
    static constexpr float FieldPixels = 64;

    explicit FontFile(std::vector<std::byte> file);
    ~FontFile();

    bool GetIsValid() const;

    // Appends to the letters. The text is of one script.
    void Shape(std::string_view text, std::vector<FontLetter>& letters);

    struct Picture
    {
        DistanceField field;           // empty for a glyph that shows nothing
        Vector2       corner{ 0, 0 };  // of its top left from the glyph's origin, in field pixels, y down
    };
    Picture Draw(std::uint32_t glyph) const;

private:
    struct Faces;
    void  ShapeAscii(std::string_view text, std::vector<FontLetter>& letters);
    float GetKerning(unsigned char first, unsigned char second);

    std::vector<std::byte> m_File;
    std::unique_ptr<Faces> m_Faces;
};
