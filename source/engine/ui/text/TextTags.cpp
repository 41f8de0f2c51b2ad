/*
 * Cuts a text with tags into pieces, one for each call of Take. Tags at the front of m_Rest go
 * through Follow to Open or Close, which change m_Format or set m_Sprite; the text up to the next
 * angle bracket then leaves with the format as it stands. Open keeps a copy of the format from
 * before a change, so that Close can go back to it. The pieces are views into the text given to
 * the constructor, which must outlive them.
 */
#include "engine/ui/text/TextTags.h"

#include "engine/ColorText.h"
#include "engine/Words.h"

#include <charconv>

namespace
{
struct NamedColor
{
    std::string_view name;
    Color            color;
};
constexpr std::array NamedColors{
    NamedColor{ "red", { 1, 0, 0, 1 } },        NamedColor{ "green", { 0, 0.5f, 0, 1 } },
    NamedColor{ "blue", { 0, 0, 1, 1 } },       NamedColor{ "yellow", { 1, 0.92f, 0, 1 } },
    NamedColor{ "white", { 1, 1, 1, 1 } },      NamedColor{ "black", { 0, 0, 0, 1 } },
    NamedColor{ "orange", { 1, 0.65f, 0, 1 } }, NamedColor{ "grey", { 0.5f, 0.5f, 0.5f, 1 } },
};

// Without a known name or a leading #, there is no colour, and the tag stays in the text.
std::optional<Color> ReadColor(std::string_view text)
{
    for (const NamedColor& named : NamedColors)
        if (GetIsSameWord(named.name, text))
            return named.color;
    return text.starts_with('#') ? ColorFromText(text) : std::nullopt;
}

FontStyle With(FontStyle style, FontStyle more)
{
    return static_cast<FontStyle>(static_cast<int>(style) | static_cast<int>(more));
}
// With joins styles by their bits, so italic within bold becomes BoldItalic only while these
// values fit together.
static_assert((static_cast<int>(FontStyle::Bold) | static_cast<int>(FontStyle::Italic)) ==
              static_cast<int>(FontStyle::BoldItalic));

std::string_view WithoutQuotes(std::string_view text)
{
    // Two characters at least, or a lone quote would count as both the opening and the closing
    // one.
    if (text.size() >= 2 && text.front() == '"' && text.back() == '"')
        return text.substr(1, text.size() - 2);
    return text;
}
}

TextTags::TextTags(std::string_view text, const TextFormat& format)
    : m_Rest(text)
    , m_Format(format)
    , m_WholeSize(format.size)
{}

// Returns false with m_Format unchanged if the name or value isn't valid.
bool TextTags::Open(std::string_view name, std::string_view value)
{
    const TextFormat before   = m_Format;
    const auto       remember = [&](Kind kind) {
        m_Open.push_back({ kind, before });
        return true;
    };
    if (GetIsSameWord(name, "b"))
    {
        m_Format.style = With(m_Format.style, FontStyle::Bold);
        return remember(Kind::Bold);
    }
    if (GetIsSameWord(name, "i"))
    {
        m_Format.style = With(m_Format.style, FontStyle::Italic);
        return remember(Kind::Italic);
    }
    if (GetIsSameWord(name, "color"))
    {
        const std::optional<Color> color = ReadColor(value);
        if (color)
            m_Format.color = *color;
        return color && remember(Kind::Color);
    }
    if (GetIsSameWord(name, "size"))
    {
        float size = 0;
        // The number may be followed by other characters, such as the percent sign. The negated
        // range also turns down NaN.
        if (std::from_chars(value.data(), value.data() + value.size(), size).ec != std::errc() || !(size > 0 && size < 10000))
            return false;
        // A percentage counts from the size of the whole text, not from an enclosing tag: 130% of
        // 32 is 41.6, also inside a size of 40.
        m_Format.size = value.ends_with('%') ? m_WholeSize * size / 100 : size;
        return remember(Kind::Size);
    }
    if (GetIsSameWord(name, "sprite") || GetIsSameWord(name, "sprite name"))
    {
        // Not remembered in m_Open, as a sprite changes no format and needs no closing tag. Take
        // picks it up right after.
        m_Sprite = value;
        return !value.empty();
    }
    return false;
}

bool TextTags::Close(std::string_view name)
{
    const Kind kind = GetIsSameWord(name, "color")  ? Kind::Color
                      : GetIsSameWord(name, "size") ? Kind::Size
                      : GetIsSameWord(name, "i")    ? Kind::Italic
                                                    : Kind::Bold;
    // Bold is also what unknown names end up as above, so the name is checked once more.
    if (kind == Kind::Bold && !GetIsSameWord(name, "b"))
        return false;
    // Searches from the innermost change outwards. Only the member of this kind is restored, so
    // closing a colour keeps a size that was opened inside it. A closing tag without an opening
    // one is swallowed.
    for (std::size_t i = m_Open.size(); i-- > 0;)
    {
        if (m_Open[i].kind != kind)
            continue;
        const TextFormat& before = m_Open[i].before;
        if (kind == Kind::Color)
            m_Format.color = before.color;
        else if (kind == Kind::Size)
            m_Format.size = before.size;
        else
            m_Format.style = before.style;
        m_Open.erase(m_Open.begin() + static_cast<std::ptrdiff_t>(i));
        break;
    }
    return true;
}

// Expects text to begin with the opening bracket. The length includes both brackets: 3 for a b
// tag.
std::size_t TextTags::Follow(std::string_view text)
{
    const std::size_t end = text.find('>');
    if (end == std::string_view::npos)
        return 0;
    const std::string_view tag = text.substr(1, end - 1);
    if (tag.starts_with('/'))
        return Close(tag.substr(1)) ? end + 1 : 0;
    const std::size_t      equals = tag.find('=');
    const std::string_view value  = equals == std::string_view::npos ? std::string_view() : tag.substr(equals + 1);
    return Open(tag.substr(0, equals), WithoutQuotes(value)) ? end + 1 : 0;
}

bool TextTags::Take(Piece& piece)
{
    while (m_Rest.starts_with('<'))
    {
        const std::size_t length = Follow(m_Rest);
        if (length == 0)
            break;
        m_Rest.remove_prefix(length);
        if (!m_Sprite.empty())
        {
            piece = { {}, std::exchange(m_Sprite, {}), m_Format };
            return true;
        }
    }
    if (m_Rest.empty())
        return false;

    // The search starts at 1, so a bracket that begins no valid tag becomes text and each piece
    // has at least one character. With "a < b" the pieces are "a " and "< b".
    const std::size_t end = m_Rest.find('<', 1);
    piece                 = { m_Rest.substr(0, end), {}, m_Format };
    m_Rest.remove_prefix(piece.text.size());
    return true;
}
