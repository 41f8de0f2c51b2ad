#pragma once

#include "engine/Service.h"
#include "engine/ui/text/FontFile.h"

#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

enum class FontStyle : std::uint8_t { Regular, Bold, Italic, BoldItalic };

// The game's fonts: one family for Latin, one for Devanagari, which has no italics, and single faces for the other scripts in
// which players write to each other.
class Fonts : public Service<Fonts>
{
public:
    Fonts();
    ~Fonts();

    // Above the baseline, in ems.
    static constexpr float Ascent  = 0.928f;
    static constexpr float Descent = 0.244f;

    static constexpr std::uint16_t FirstOtherFace  = 4;   // all before it are Latin
    static constexpr std::uint16_t RightToLeftFace = 15;  // Arabic letters, also for Urdu
    static constexpr std::uint16_t EmojiFace       = 17;

    struct Letter : FontLetter
    {
        std::uint16_t face = 0;
    };
    // Adds the glyphs to `letters` in the order of reading. The text may mix scripts; unknown characters become an empty box.
    void Shape(std::string_view text, FontStyle style, std::vector<Letter>& letters);

    struct Glyph
    {
        Rectangle place;        // relative to its origin on the baseline, in ems, with y down; without a width it is invisible
        Rectangle texturePart;  // of the distance atlas
    };
    const Glyph& GetGlyph(std::uint16_t face, std::uint32_t glyph);

private:
    FontFile&     GetFace(std::uint16_t face);
    std::uint16_t ChooseFace(char32_t character, FontStyle style, std::uint16_t current);

    std::vector<std::unique_ptr<FontFile>>   m_Faces;
    std::vector<FontLetter>                  m_Shaped;  // a member only to reuse its memory
    std::unordered_map<std::uint64_t, Glyph> m_Glyphs;
    std::uint32_t                            m_AtlasGeneration = 0;
};
