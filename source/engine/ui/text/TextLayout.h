#pragma once

#include "engine/ui/text/Fonts.h"

#include <limits>
#include <optional>
#include <string>

// The formatting of a text. Lengths are in ems, unless their name says otherwise.
struct TextFormat
{
    FontStyle            style = FontStyle::Regular;
    float                size  = 32;  // canvas units an em
    std::optional<Color> color;       // none: the colour of the text
    float                letterSpacing = 0;
    float                lineHeight    = 1.15f;
    bool  hasTags = true;  // <color=#FFC53D>, <size=40>, <size=130%>, <b>, <i>, <sprite name="coin">, each up to </...>
    bool  isUpper = false;
    float width   = std::numeric_limits<float>::infinity();  // lines are broken at this width
};

// A text divided into lines, with the place of each letter. Positions are in canvas units, x from the start of its line, y down
// from the top.
class TextLayout
{
public:
    struct Letter
    {
        std::uint32_t        glyph     = 0;
        std::uint16_t        face      = 0;
        bool                 isSpace   = false;
        bool                 isSprite  = false;  // a free space for a sprite
        std::uint32_t        character = 0;      // counted from 0, without tags
        bool                 isLeft    = false;  // is followed by the letter on its left
        bool                 isNeutral = false;  // a space or sign that is read in the direction of its neighbours
        float                x         = 0;
        float                shift     = 0;  // to the right; part of x
        float                advance   = 0;
        float                lift      = 0;  // above the baseline
        float                size      = 0;
        std::optional<Color> color;  // from a tag
    };
    struct Sprite
    {
        std::string   name;
        std::uint32_t character = 0;
        std::size_t   letter    = 0;
    };
    struct Line
    {
        std::size_t firstLetter = 0, endLetter = 0;
        float       width    = 0;  // without the spaces at its end
        float       top      = 0;
        float       height   = 0;
        float       baseline = 0;
    };

    void Set(std::string_view text, const TextFormat& format);

    // Removes text that exceeds the width and height, and ends with three dots.
    void Shorten(float width, float height);

    const std::vector<Letter>& GetLetters() const { return m_Letters; }
    const std::vector<Sprite>& GetSprites() const { return m_Sprites; }
    const std::vector<Line>&   GetLines() const { return m_Lines; }
    Vector2                    GetSize() const { return m_Size; }
    std::size_t                GetCharacterCount() const { return m_CharacterCount; }

private:
    void Add(std::string_view text, const TextFormat& format);
    void AddSprite(std::string_view name, const TextFormat& format);
    void BreakLines(const TextFormat& format);
    void AddLine(std::size_t first, std::size_t end, const TextFormat& format);
    void PlaceBothWays(std::size_t first, std::size_t end);

    std::vector<Letter>        m_Letters;
    std::vector<Sprite>        m_Sprites;
    std::vector<std::size_t>   m_Breaks;  // indices of the letters after line breaks in the text
    std::vector<Line>          m_Lines;
    std::vector<Fonts::Letter> m_Shaped;  // a member only to reuse its memory
    Vector2                    m_Size{ 0, 0 };
    std::size_t                m_CharacterCount = 0;
    bool                       m_HasLeftward    = false;  // some letters are read from right to left
};
