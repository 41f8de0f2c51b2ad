/*
 * Lays out a string, translated where that applies, and draws it as distance field glyphs in
 * layers. Setters that change the text or its size go through OnTextChanged, which drops the
 * cached layout and measurement; those for shadow, outline and visible characters only mark the
 * graphic as changed. Measure and LayFor share m_Layout, and m_LaidSize and m_IsOld tell whether
 * it can be reused, so a reference to it shows new contents after a later call. A term is kept
 * beside the text, and translated again when the text is enabled or the language changes.
 */
#include "engine/ui/Text.h"

#include "engine/drawing/Canvas2D.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Icons.h"
#include "engine/ui/Language.h"
#include "engine/ui/text/DistanceAtlas.h"
#include "engine/ui/text/DistanceField.h"
#include "engine/ui/text/TextTags.h"

namespace
{
constexpr float NoLimit = std::numeric_limits<float>::infinity();

static_assert(CanvasGlyph::RangeTexels == 2 * DistanceField::SpreadPixels);

// The field's values cover its range on both sides of the edge.
float ToCoverage(float canvasUnits, float letterSize)
{
    // The width becomes a share of the letter size, then field pixels, then a share of the field's
    // range, so an outline is equally wide on letters of different sizes.
    return canvasUnits / letterSize * FontFile::FieldPixels / (2 * DistanceField::SpreadPixels);
}
}

Listeners<Text*>& Text::OnAnyChanged()
{
    static Listeners<Text*> listeners;
    return listeners;
}

void Text::OnEnable()
{
    Graphic::OnEnable();
    TakeTerm();
}

void Text::OnTextChanged()
{
    m_IsOld         = true;
    // No real width is negative, so the next Measure can't match.
    m_MeasuredWidth = -1;
    MarkChanged();
}

std::string Text::GetWords() const
{
    if (!m_HasTags)
        return m_Text;
    std::string     words;
    TextTags        tags(m_Text, {});
    TextTags::Piece piece;
    while (tags.Take(piece))
        words += piece.text;
    return words;
}

void Text::SetText(std::string_view text)
{
    // Cleared even if the text is the same, so that a language change no longer replaces a text
    // that was set directly.
    m_Term.clear();
    if (m_Text == text && m_HasTags)
        return;
    m_Text    = text;
    m_HasTags = true;
    OnTextChanged();
    OnAnyChanged().Call(this);
}

void Text::SetPlainText(std::string_view text)
{
    m_Term.clear();
    if (m_Text == text && !m_HasTags)
        return;
    m_Text    = text;
    m_HasTags = false;
    OnTextChanged();
    OnAnyChanged().Call(this);
}

void Text::SetTerm(std::string_view term)
{
    m_Term = term;
    TakeTerm();
}

void Text::TakeTerm()
{
    if (m_Term.empty() || !Language::GetIsRunning())
        return;
    // SetText clears m_Term, so the term is copied first and put back afterwards.
    const std::string term = m_Term;
    SetText(Language::Get().Translate(term));
    m_Term = term;
}

void Text::OnLanguageChanged()
{
    TakeTerm();
    // Needed without a term too: LayOut translates the words of m_Text, which itself stays the
    // same.
    OnTextChanged();
}

void Text::LayOut(const TextFormat& format)
{
    // Plain texts, such as names and players' messages, aren't translated.
    if (m_HasTags && Language::GetIsRunning())
        m_Layout.Set(Language::Get().TranslateWords(m_Text), format);
    else
        m_Layout.Set(m_Text, format);
}

void Text::SetSize(float size)
{
    if (m_Size == size)
        return;
    m_Size = size;
    OnTextChanged();
}

void Text::SetShadow(const Color& color, Vector2 offset)
{
    m_ShadowColor  = color;
    m_ShadowOffset = offset;
    MarkChanged();
}

void Text::SetOutline(const Color& color, float width)
{
    m_OutlineColor = color;
    m_OutlineWidth = width;
    MarkChanged();
}

void Text::SetVisibleCharacters(std::optional<int> count)
{
    if (m_VisibleCharacters == count)
        return;
    // The layout is kept, so letters that appear don't move those already shown.
    m_VisibleCharacters = count;
    MarkChanged();
}

std::size_t Text::GetCharacterCount()
{
    return Lay().GetCharacterCount();
}

const TextLayout& Text::Lay()
{
    return LayFor(GetRect().GetSize());
}

TextFormat Text::MakeFormat(float width) const
{
    return { .style         = m_Style,
             .size          = m_Size,
             .letterSpacing = m_LetterSpacing,
             .lineHeight    = m_LineHeight,
             .hasTags       = m_HasTags,
             .isUpper       = m_IsUpper,
             .width         = m_Wraps ? width : NoLimit };
}

Vector2 Text::Measure(float width)
{
    const float limit = m_Wraps ? width : NoLimit;
    // Without wrapping the limit is infinity for every width, so one measurement serves them all.
    if (m_MeasuredWidth == limit)
        return m_Measured;
    // Without a limit, the same layout can be drawn.
    LayOut(MakeFormat(limit));
    m_Measured      = m_Layout.GetSize();
    m_MeasuredWidth = limit;
    m_LaidSize      = m_Measured;
    m_IsOld         = false;
    return m_Measured;
}

const TextLayout& Text::LayFor(Vector2 size)
{
    // An unwrapped text that may spill is laid out the same at every size.
    const bool dependsOnSize = m_Wraps || m_Overflow != Overflow::Spill;
    if (!m_IsOld && (m_LaidSize == size || !dependsOnSize))
        return m_Layout;
    TextFormat format = MakeFormat(size.x);
    LayOut(format);
    // Half a unit of tolerance, so that rounding alone doesn't shrink or shorten a text.
    const auto getFits = [&] { return m_Layout.GetSize().x <= size.x + 0.5f && m_Layout.GetSize().y <= size.y + 0.5f; };
    if (m_Overflow == Overflow::Shrink && size.x > 0 && size.y > 0)
        while (!getFits() && format.size > m_SmallestSize)
        {
            const Vector2 over = m_Layout.GetSize() / size;
            // Smaller letters also change the line breaks, so wrapped texts need less than the ratio, and shrink in small
            // steps.
            const float   ratio = m_Wraps ? 0.94f : 1 / std::max(over.x, over.y);
            // The cap of 0.99 makes each pass shrink, so the loop ends. An unwrapped layout that
            // is 1.25 times too wide goes from 32 to 25.6; a wrapped one goes from 32 to 30.1 and
            // 28.3, and reaches 20 after at most eight passes.
            format.size         = std::max(m_SmallestSize, format.size * std::min(ratio, 0.99f));
            LayOut(format);
        }
    // Also for Shrink, when even the smallest size is too large.
    if (m_Overflow != Overflow::Spill && !getFits())
        m_Layout.Shorten(size.x, size.y);
    m_LaidSize = size;
    m_IsOld    = false;
    return m_Layout;
}

float Text::FindLineStart(const TextLayout::Line& line, float width) const
{
    // A line wider than the rect gets a negative start: centered, 260 in 200 begins at -30 and
    // spills equally to both sides.
    return m_Align == Align::Left ? 0 : m_Align == Align::Right ? width - line.width : (width - line.width) / 2;
}

Color Text::FindColor(const TextLayout::Letter& letter) const
{
    if (!letter.color)
        return m_Color;
    Color color = *letter.color;
    // A tag's color replaces the text's, but the text's alpha still counts, so fading the text
    // also fades its colored words.
    color.alpha *= m_Color.alpha;
    return color;
}

void Text::Draw(Canvas2D& canvas, Vector2 size)
{
    const TextLayout& layout = LayFor(size);
    const float       spare  = size.y - layout.GetSize().y;
    const float top = m_VerticalAlign == VerticalAlign::Top ? 0 : m_VerticalAlign == VerticalAlign::Bottom ? spare : spare / 2;
    // ~0u lets all characters through; a negative count shows none.
    const std::uint32_t limit = m_VisibleCharacters ? static_cast<std::uint32_t>(std::max(*m_VisibleCharacters, 0)) : ~0u;

    Fonts&      fonts = Fonts::Get();
    CanvasGlyph drawn;
    drawn.texture = &DistanceAtlas::Get().GetTexture();
    enum class Layer { Shadow, Outline, Face };
    const auto drawLetters = [&](Layer layer, Vector2 offset) {
        for (const TextLayout::Line& line : layout.GetLines())
        {
            const float start = FindLineStart(line, size.x) + offset.x;
            for (std::size_t i = line.firstLetter; i < line.endLetter; ++i)
            {
                const TextLayout::Letter& letter = layout.GetLetters()[i];
                if (letter.isSpace || letter.isSprite || letter.character >= limit)
                    continue;
                const Fonts::Glyph& glyph = fonts.GetGlyph(letter.face, letter.glyph);
                if (glyph.place.width <= 0)
                    continue;
                // Glyph places are in units of the letter size, and y points down, so a lift is
                // subtracted.
                drawn.place        = { start + letter.x + glyph.place.x * letter.size,
                                       top + offset.y + line.baseline - letter.lift + glyph.place.y * letter.size,
                                       glyph.place.width * letter.size, glyph.place.height * letter.size };
                drawn.texturePart  = glyph.texturePart;
                // The outline pass has a transparent face; the last pass fills the letters.
                drawn.color        = layer == Layer::Shadow ? m_ShadowColor
                                     : layer == Layer::Face ? FindColor(letter)
                                                            : Color{ 0, 0, 0, 0 };
                drawn.outlineWidth = layer == Layer::Outline ? ToCoverage(m_OutlineWidth, letter.size) : 0;
                drawn.outlineColor = m_OutlineColor;
                canvas.AddGlyph(drawn);
            }
        }
    };
    if (m_ShadowColor.alpha > 0)
        drawLetters(Layer::Shadow, m_ShadowOffset);
    // First, so that no letter's outline covers the letter before it
    if (m_OutlineWidth > 0)
        drawLetters(Layer::Outline, { 0, 0 });
    drawLetters(Layer::Face, { 0, 0 });

    // Sprites come after the letters, so they lie on top, and the shadow and outline passes skip
    // them.
    for (const TextLayout::Sprite& sprite : layout.GetSprites())
    {
        if (sprite.character >= limit)
            continue;
        const TextLayout::Letter& room = layout.GetLetters()[sprite.letter];
        // Lines are in letter order, so the first that ends after the sprite's letter contains it.
        const auto                line = std::find_if(layout.GetLines().begin(), layout.GetLines().end(),
                                                      [&](const TextLayout::Line& one) { return sprite.letter < one.endLetter; });
        // Centers the icon in its advance: an advance of 40 and a size of 32 leave 4 on each side.
        const float               x    = FindLineStart(*line, size.x) + room.x + (room.advance - room.size) / 2;
        const float               y    = top + line->top + (line->height - room.size) / 2;
        Icons::Get().Draw(canvas, sprite.name, { x, y, room.size, room.size }, FindColor(room));
    }
}

REFLECT_ENUM(FontStyle, Regular, Bold, Italic, BoldItalic)
REFLECT_ENUM(Text::Align, Left, Center, Right)
REFLECT_ENUM(Text::VerticalAlign, Top, Middle, Bottom)
REFLECT_ENUM(Text::Overflow, Spill, Ellipsis, Shrink)

REFLECT(Text)
{
    Base<Graphic>();
    FIELD(m_Text);
    FIELD(m_Term);
    FIELD(m_Size);
    FIELD(m_SmallestSize);
    FIELD(m_Style);
    FIELD(m_Align);
    FIELD(m_VerticalAlign);
    FIELD(m_Overflow);
    FIELD(m_Wraps);
    FIELD(m_HasTags);
    FIELD(m_IsUpper);
    FIELD(m_LetterSpacing);
    FIELD(m_LineHeight);
    FIELD(m_OutlineColor);
    FIELD(m_OutlineWidth);
    FIELD(m_ShadowColor);
    FIELD(m_ShadowOffset);
    FIELD(m_VisibleCharacters);
}
