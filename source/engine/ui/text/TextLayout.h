#pragma once

#include "engine/ui/text/Fonts.h"

#include <limits>
#include <optional>
#include <string>

// How a text is set. Lengths without a unit in their name are in ems.
struct TextFormat
{
    FontStyle            style = FontStyle::Regular;
    float                size  = 32;  // canvas units an em
    std::optional<Color> color;       // none: whatever the text is drawn in
    float                letterSpacing = 0;
    float                lineHeight    = 1.15f;
    bool  hasTags = true;  // <color=#FFC53D>, <size=40>, <size=130%>, <b>, <i>, <sprite name="coin">, each up to </...>
    bool  isUpper = false;
    float width   = std::numeric_limits<float>::infinity();  // where lines are broken
};

// A text cut into placed letters and lines. Places are in canvas units, x from where its line begins, y down from the top.
class TextLayout
{
public:
    struct Letter
    {
        std::uint32_t        glyph     = 0;
        std::uint16_t        face      = 0;
        bool                 isSpace   = false;
        bool                 isSprite  = false;  // an empty place for one
        std::uint32_t        character = 0;      // counted from 0, without tags
        float                x         = 0;
        float                advance   = 0;
        float                lift      = 0;  // above the baseline
        float                size      = 0;
        std::optional<Color> color;  // by a tag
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

    // Takes off what is too much for a width and a height, and ends it with three dots.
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

    std::vector<Letter>        m_Letters;
    std::vector<Sprite>        m_Sprites;
    std::vector<std::size_t>   m_Breaks;  // letters before which a line was ended by the text itself
    std::vector<Line>          m_Lines;
    std::vector<Fonts::Letter> m_Shaped;  // kept for its memory
    Vector2                    m_Size{ 0, 0 };
    std::size_t                m_CharacterCount = 0;
};
