#include "engine/ui/text/TextLayout.h"

#include "engine/ui/text/TextTags.h"
#include "engine/ui/text/Utf8.h"

namespace
{
// Devanagari needs more space for signs above and below the letters.
constexpr float         DevanagariLineHeight = 1.3f;
constexpr std::uint16_t FirstDevanagariFace  = 4;

constexpr float SpriteAdvance = 1.1f;  // ems
// In ems from the letter. Two or three accents fit; a name from outside could pile up thirty, over the lines above it.
constexpr float FarthestAccent = 0.6f;
}

void TextLayout::Set(std::string_view text, const TextFormat& format)
{
    m_Letters.clear();
    m_Sprites.clear();
    m_Breaks.clear();
    m_Lines.clear();
    m_CharacterCount = 0;

    if (format.hasTags && text.find('<') != std::string_view::npos)
    {
        TextTags        tags(text, format);
        TextTags::Piece piece;
        while (tags.Take(piece))
            piece.sprite.empty() ? Add(piece.text, piece.format) : AddSprite(piece.sprite, piece.format);
    }
    else
        Add(text, format);
    BreakLines(format);
}

void TextLayout::Add(std::string_view text, const TextFormat& format)
{
    std::string upper;
    if (format.isUpper)
    {
        upper = Utf8::ToUpper(text);
        text  = upper;
    }
    for (std::size_t start = 0; start <= text.size();)
    {
        const std::size_t      end  = std::min(text.find('\n', start), text.size());
        const std::string_view line = text.substr(start, end - start);
        m_Shaped.clear();
        Fonts::Get().Shape(line, format.style, m_Shaped);
        std::uint32_t lastByte = ~0u;
        for (const Fonts::Letter& shaped : m_Shaped)
        {
            if (std::abs(shaped.offset.y) > FarthestAccent)
                continue;
            // A character may consist of several glyphs, which appear together.
            if (shaped.firstByte != lastByte)
                ++m_CharacterCount;
            lastByte = shaped.firstByte;

            Letter& letter   = m_Letters.emplace_back();
            letter.glyph     = shaped.glyph;
            letter.face      = shaped.face;
            letter.isSpace   = line[shaped.firstByte] == ' ';
            letter.character = static_cast<std::uint32_t>(m_CharacterCount - 1);
            letter.x         = shaped.offset.x * format.size;
            letter.lift      = shaped.offset.y * format.size;
            // Letters of Devanagari are connected, so there is no additional spacing.
            const float spacing = shaped.face >= FirstDevanagariFace ? 0 : format.letterSpacing;
            letter.advance      = (shaped.advance + spacing) * format.size;
            letter.size         = format.size;
            letter.color        = format.color;
        }
        if (end < text.size())
            m_Breaks.push_back(m_Letters.size());
        start = end + 1;
    }
}

void TextLayout::AddSprite(std::string_view name, const TextFormat& format)
{
    m_Sprites.push_back({ std::string(name), static_cast<std::uint32_t>(m_CharacterCount), m_Letters.size() });
    Letter& room   = m_Letters.emplace_back();
    room.isSprite  = true;
    room.character = static_cast<std::uint32_t>(m_CharacterCount++);
    room.advance   = SpriteAdvance * format.size;
    room.size      = format.size;
    room.color     = format.color;
}

void TextLayout::BreakLines(const TextFormat& format)
{
    m_Size             = { 0, 0 };
    std::size_t first  = 0;
    auto        forced = m_Breaks.begin();
    while (true)
    {
        const std::size_t last = forced == m_Breaks.end() ? m_Letters.size() : *forced;
        std::size_t       end  = last;
        float             x    = 0;
        std::size_t       word = first;  // the start of the current word
        for (std::size_t i = first; i < last; ++i)
        {
            if (i > first && m_Letters[i - 1].isSpace && !m_Letters[i].isSpace)
                word = i;
            x += m_Letters[i].advance;
            // With a small tolerance for rounding, so that a text always fits into the width that it has asked for.
            if (x > format.width + 0.01f && !m_Letters[i].isSpace && i > first)
            {
                end = word > first ? word : i;
                break;
            }
        }
        AddLine(first, end, format);
        first = end;
        if (end < last)
            continue;
        if (forced == m_Breaks.end())
            return;
        ++forced;
    }
}

void TextLayout::AddLine(std::size_t first, std::size_t end, const TextFormat& format)
{
    Line  line{ first, end };
    float size       = first == end ? format.size : 0;
    float lineHeight = format.lineHeight;
    float x          = 0;
    for (std::size_t i = first; i < end; ++i)
    {
        Letter& letter = m_Letters[i];
        letter.x += x;
        x += letter.advance;
        if (!letter.isSpace)
            line.width = x;
        size = std::max(size, letter.size);
        if (letter.face >= FirstDevanagariFace)
            lineHeight = std::max(lineHeight, DevanagariLineHeight);
    }
    line.top      = m_Size.y;
    line.height   = size * lineHeight;
    line.baseline = line.top + (line.height - (Fonts::Ascent + Fonts::Descent) * size) / 2 + Fonts::Ascent * size;
    m_Size        = { std::max(m_Size.x, line.width), m_Size.y + line.height };
    m_Lines.push_back(line);
}

void TextLayout::Shorten(float width, float height)
{
    std::size_t fitting = 1;
    while (fitting < m_Lines.size() && m_Lines[fitting].top + m_Lines[fitting].height <= height + 0.01f)
        ++fitting;
    Line& last = m_Lines[fitting - 1];
    if (fitting == m_Lines.size() && last.width <= width + 0.01f)
        return;

    const std::size_t   end = last.endLetter;
    std::vector<Letter> dots;
    const Letter        model = m_Letters.empty() ? Letter{} : m_Letters[std::max<std::size_t>(end, 1) - 1];
    m_Shaped.clear();
    Fonts::Get().Shape("...", model.face < FirstDevanagariFace ? static_cast<FontStyle>(model.face) : FontStyle::Regular,
                       m_Shaped);
    float dotsWidth = 0;
    for (const Fonts::Letter& shaped : m_Shaped)
    {
        Letter& dot  = dots.emplace_back(model);
        dot.glyph    = shaped.glyph;
        dot.face     = shaped.face;
        dot.isSpace  = false;
        dot.isSprite = false;
        dot.lift     = 0;
        dot.advance  = shaped.advance * model.size;
        dotsWidth += dot.advance;
    }

    std::size_t kept   = end;
    const auto  getEnd = [&] { return kept == last.firstLetter ? 0 : m_Letters[kept - 1].x + m_Letters[kept - 1].advance; };
    while (kept > last.firstLetter && (m_Letters[kept - 1].isSpace || getEnd() + dotsWidth > width))
        --kept;
    float x = getEnd();
    m_Letters.resize(kept);
    for (Letter& dot : dots)
    {
        dot.x = x;
        x += dot.advance;
        m_Letters.push_back(dot);
    }
    std::erase_if(m_Sprites, [kept](const Sprite& sprite) { return sprite.letter >= kept; });
    last.endLetter = m_Letters.size();
    last.width     = x;
    m_Lines.resize(fitting);
    m_Size.y = m_Lines.back().top + m_Lines.back().height;
    m_Size.x = 0;
    for (const Line& line : m_Lines)
        m_Size.x = std::max(m_Size.x, line.width);
}
