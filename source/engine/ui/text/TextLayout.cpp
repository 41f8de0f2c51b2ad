/*
 * Turns text into letters with positions, arranged in lines, and can cut the result to a given
 * box. Set discards the previous layout, collects the letters and sprites of all pieces, and only
 * then breaks them into lines, because a line may span several pieces. Each line is measured and
 * placed as it is added, with a second pass for its order if the text has letters that run
 * leftwards. Letters stay in the order of reading; only their x follows the direction. Lines,
 * breaks and sprites refer to letters by index, so Shorten, which needs a finished layout, has to
 * keep them in step.
 */
#include "engine/ui/text/TextLayout.h"

#include "engine/ui/text/TextTags.h"
#include "engine/ui/text/Utf8.h"

namespace
{
// Devanagari and its neighbours need more space for signs above and below the letters.
constexpr float OtherLineHeight = 1.3f;

constexpr float SpriteAdvance = 1.1f;  // ems
// In ems from the letter. Two or three accents fit; a name from outside could pile up thirty, over the lines above it.
constexpr float FarthestAccent = 0.6f;

// Expects the first byte of a character. Only ASCII signs and spaces are neutral: digits have a
// direction, and so do all characters beyond ASCII.
bool GetIsNeutral(char byte)
{
    return static_cast<unsigned char>(byte) < 0x80 && !std::isalnum(static_cast<unsigned char>(byte));
}
}

void TextLayout::Set(std::string_view text, const TextFormat& format)
{
    m_Letters.clear();
    m_Sprites.clear();
    m_Breaks.clear();
    m_Lines.clear();
    m_CharacterCount = 0;
    m_HasLeftward    = false;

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
    // Lives as long as the whole method, because the text becomes a view of it.
    std::string upper;
    if (format.isUpper)
    {
        upper = Utf8::ToUpper(text);
        text  = upper;
    }
    // Runs once more when the text ends in a line break, and once for an empty text.
    for (std::size_t start = 0; start <= text.size();)
    {
        const std::size_t      end  = std::min(text.find('\n', start), text.size());
        const std::string_view line = text.substr(start, end - start);
        m_Shaped.clear();
        Fonts::Get().Shape(line, format.style, m_Shaped);
        // Matches no position, so the first glyph starts a new character. Reset for each line,
        // since positions count from the line's start.
        std::uint32_t lastByte = ~0u;
        for (const Fonts::Letter& shaped : m_Shaped)
        {
            // Skipped before counting, so a dropped accent doesn't use up a character number. The
            // offset is still in ems here, which makes the limit grow with the letter.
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
            // Arabic digits have the next face number and so run rightwards.
            letter.isLeft    = shaped.face == Fonts::RightToLeftFace;
            letter.isNeutral = shaped.face == Fonts::EmojiFace || GetIsNeutral(line[shaped.firstByte]);
            letter.character = static_cast<std::uint32_t>(m_CharacterCount - 1);
            letter.shift     = shaped.offset.x * format.size;
            letter.lift      = shaped.offset.y * format.size;
            m_HasLeftward |= letter.isLeft;
            // Letters of Devanagari are connected, so there is no additional spacing.
            const float spacing = shaped.face >= Fonts::FirstOtherFace ? 0 : format.letterSpacing;
            letter.advance      = (shaped.advance + spacing) * format.size;
            letter.size         = format.size;
            letter.color        = format.color;
        }
        // The break itself gets no letter. The index is that of the next line's first letter: 1
        // for "a\nb". Two breaks in a row store the same index twice, which gives an empty line.
        if (end < text.size())
            m_Breaks.push_back(m_Letters.size());
        start = end + 1;
    }
}

// A sprite takes up a letter without a glyph, so that line breaking and ordering treat it like
// text. It counts as one character.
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
        // Letters up to here belong to one paragraph, which may take several rounds of the loop.
        const std::size_t last = forced == m_Breaks.end() ? m_Letters.size() : *forced;
        std::size_t       end  = last;
        float             x    = 0;
        std::size_t       word = first;  // the start of the current word
        for (std::size_t i = first; i < last; ++i)
        {
            // A word begins at the first letter after a space, so spaces stay at the end of the
            // line before.
            if (i > first && m_Letters[i - 1].isSpace && !m_Letters[i].isSpace)
                word = i;
            x += m_Letters[i].advance;
            // With a small tolerance for rounding, so that a text always fits into the width that it has asked for.
            if (x > format.width + 0.01f && !m_Letters[i].isSpace && i > first)
            {
                // With letters 1 wide and a width of 5, "abc def" overflows at "e" and breaks
                // before "d", while "abcdefg" is cut before "f". As the first letter never
                // overflows, each line takes at least one, and the loop ends even if the width is
                // tiny.
                end = word > first ? word : i;
                break;
            }
        }
        AddLine(first, end, format);
        first = end;
        if (end < last)
            continue;
        // Checked after adding a line, so even an empty text has one. Shorten relies on that.
        if (forced == m_Breaks.end())
            return;
        ++forced;
    }
}

void TextLayout::AddLine(std::size_t first, std::size_t end, const TextFormat& format)
{
    Line  line{ first, end };
    // An empty line has no letters to measure, so it takes the size of the format.
    float size       = first == end ? format.size : 0;
    float lineHeight = format.lineHeight;
    float x          = 0;
    for (std::size_t i = first; i < end; ++i)
    {
        Letter& letter = m_Letters[i];
        letter.x       = x + letter.shift;
        x += letter.advance;
        // Spaces at the end don't count towards the width.
        if (!letter.isSpace)
            line.width = x;
        size = std::max(size, letter.size);
        if (letter.face >= Fonts::FirstOtherFace)
            lineHeight = std::max(lineHeight, OtherLineHeight);
    }
    // Depends on the whole text, so lines without leftward letters are placed again too.
    if (m_HasLeftward)
        PlaceBothWays(first, end);
    line.top      = m_Size.y;
    line.height   = size * lineHeight;
    // Centres the font's extent in the line. With size 20 and line height 1.3, the line is 26 high
    // and the extent 23.44, so 1.28 stay free above, and the baseline is 19.84 below the top.
    line.baseline = line.top + (line.height - (Fonts::Ascent + Fonts::Descent) * size) / 2 + Fonts::Ascent * size;
    m_Size        = { std::max(m_Size.x, line.width), m_Size.y + line.height };
    m_Lines.push_back(line);
}

// Places the letters of a line that may have parts in both directions. The first letter of the text with a direction decides in
// which order the parts follow each other.
void TextLayout::PlaceBothWays(std::size_t first, std::size_t end)
{
    // Spaces at the end would otherwise move to the left edge of a leftward line and push its
    // letters to the right.
    while (end > first && m_Letters[end - 1].isSpace)
        --end;
    // Searches the whole text and not just this line, so that all lines share one main direction.
    // A text of only neutral letters runs rightwards.
    const auto leader      = std::ranges::find(m_Letters, false, &Letter::isNeutral);
    const bool isLeftwards = leader != m_Letters.end() && leader->isLeft;

    std::vector<std::size_t> order;  // of the letters, from left to right
    // Each round takes one run of a single direction. Neutral letters behind a run against the
    // main direction stay outside it, unless another letter of that run follows.
    for (std::size_t start = first, next = first; start < end; start = next)
    {
        const auto getIsLeft = [&](std::size_t i) { return m_Letters[i].isNeutral ? isLeftwards : m_Letters[i].isLeft; };
        const bool isLeft    = getIsLeft(start);
        // Signs between two letters of one direction belong to them.
        for (std::size_t i = next = start + 1; i < end && (m_Letters[i].isNeutral || m_Letters[i].isLeft == isLeft); ++i)
            if (!m_Letters[i].isNeutral || isLeft == isLeftwards)
                next = i + 1;
        const std::size_t before = order.size();
        for (std::size_t i = start; i < next; ++i)
            order.push_back(i);
        // Runs against the main direction are turned here, and a leftward line is turned as a
        // whole below, which turns them back. Two Arabic letters 0, 1 and two digits 2, 3 become
        // 0, 1, 3, 2 and then 2, 3, 1, 0.
        if (isLeft != isLeftwards)
            std::reverse(order.begin() + static_cast<std::ptrdiff_t>(before), order.end());
    }
    if (isLeftwards)
        std::ranges::reverse(order);

    float x = 0;
    for (const std::size_t i : order)
    {
        m_Letters[i].x = x + m_Letters[i].shift;
        x += m_Letters[i].advance;
    }
}

void TextLayout::Shorten(float width, float height)
{
    // The first line is kept even if it is too high.
    std::size_t fitting = 1;
    while (fitting < m_Lines.size() && m_Lines[fitting].top + m_Lines[fitting].height <= height + 0.01f)
        ++fitting;
    Line& last = m_Lines[fitting - 1];
    if (fitting == m_Lines.size() && last.width <= width + 0.01f)
        return;

    const std::size_t   end = last.endLetter;
    std::vector<Letter> dots;
    // A copy, because the letters are cut below. It lends the dots its size, colour and character
    // number. The maximum covers an empty first line, whose end is 0.
    const Letter        model = m_Letters.empty() ? Letter{} : m_Letters[std::max<std::size_t>(end, 1) - 1];
    m_Shaped.clear();
    // Only Latin face numbers are also values of FontStyle.
    Fonts::Get().Shape("...", model.face < Fonts::FirstOtherFace ? static_cast<FontStyle>(model.face) : FontStyle::Regular,
                       m_Shaped);
    float dotsWidth = 0;
    for (const Fonts::Letter& shaped : m_Shaped)
    {
        Letter& dot   = dots.emplace_back(model);
        dot.glyph     = shaped.glyph;
        dot.face      = shaped.face;
        // The model may be a space, a sprite or a shifted accent, so these values are reset. Being
        // neutral, the dots follow the main direction.
        dot.isSpace   = false;
        dot.isSprite  = false;
        dot.isLeft    = false;
        dot.isNeutral = true;
        dot.shift     = 0;
        dot.lift      = 0;
        dot.advance   = shaped.advance * model.size;
        dotsWidth += dot.advance;
    }

    std::size_t kept = end;
    float       x    = 0;
    for (std::size_t i = last.firstLetter; i < end; ++i)
        x += m_Letters[i].advance;
    // Also drops spaces before the dots. If nothing is left, the dots stay, even if they are wider
    // than the box.
    while (kept > last.firstLetter && (m_Letters[kept - 1].isSpace || x + dotsWidth > width))
        x -= m_Letters[--kept].advance;
    // Removes the letters of all later lines as well.
    m_Letters.resize(kept);
    for (Letter& dot : dots)
    {
        dot.x = x;
        x += dot.advance;
        m_Letters.push_back(dot);
    }
    // Sprites whose letter is gone must go before the dots are mistaken for their place.
    std::erase_if(m_Sprites, [kept](const Sprite& sprite) { return sprite.letter >= kept; });
    last.endLetter = m_Letters.size();
    last.width     = x;
    if (m_HasLeftward)
        PlaceBothWays(last.firstLetter, last.endLetter);
    m_Lines.resize(fitting);
    m_Size.y = m_Lines.back().top + m_Lines.back().height;
    // Measured anew, since the widest line may be among those removed.
    m_Size.x = 0;
    for (const Line& line : m_Lines)
        m_Size.x = std::max(m_Size.x, line.width);
}
