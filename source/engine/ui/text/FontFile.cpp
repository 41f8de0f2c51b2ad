/*
 * Reads a font with HarfBuzz, turns texts into placed letters and draws single glyphs as distance
 * fields. Shape sends plain ASCII through tables of glyphs, advances and pair distances, and
 * everything else through the full shaper; both append to the caller's list, with advances in ems.
 * Draw is independent of them: it takes a glyph's number, collects its outline through HarfBuzz's
 * callbacks and measures it. The shaping functions share one buffer, so they must not run at the
 * same time for one font.
 */
#include "engine/ui/text/FontFile.h"

#include <hb-ot.h>
#include <hb.h>

namespace
{
constexpr unsigned AsciiCount         = 128;
constexpr float    LargestFieldPixels = 8 * FontFile::FieldPixels;  // only a damaged font has larger letters

// The function is part of the type, so the pointers don't have to store it.
template <class T, void (*Destroy)(T*)>
struct Destroyer
{
    void operator()(T* object) const { Destroy(object); }
};
using Face   = std::unique_ptr<hb_face_t, Destroyer<hb_face_t, hb_face_destroy>>;
using Font   = std::unique_ptr<hb_font_t, Destroyer<hb_font_t, hb_font_destroy>>;
using Buffer = std::unique_ptr<hb_buffer_t, Destroyer<hb_buffer_t, hb_buffer_destroy>>;
using Pen    = std::unique_ptr<hb_draw_funcs_t, Destroyer<hb_draw_funcs_t, hb_draw_funcs_destroy>>;

// In fonts, y points up.
Vector2 Flip(float x, float y)
{
    return { x, -y };
}

// HarfBuzz passes the pointer given to hb_font_get_glyph_shape on to each callback as its second
// argument; here that is the Outline to fill.
Pen MakePen()
{
    Pen pen(hb_draw_funcs_create());
    hb_draw_funcs_set_move_to_func(
        pen.get(),
        [](hb_draw_funcs_t*, void* outline, hb_draw_state_t*, float x, float y, void*) {
            static_cast<Outline*>(outline)->MoveTo(Flip(x, y));
        },
        nullptr, nullptr);
    hb_draw_funcs_set_line_to_func(
        pen.get(),
        [](hb_draw_funcs_t*, void* outline, hb_draw_state_t*, float x, float y, void*) {
            static_cast<Outline*>(outline)->LineTo(Flip(x, y));
        },
        nullptr, nullptr);
    hb_draw_funcs_set_quadratic_to_func(
        pen.get(),
        [](hb_draw_funcs_t*, void* outline, hb_draw_state_t*, float controlX, float controlY, float x, float y, void*) {
            static_cast<Outline*>(outline)->QuadraticTo(Flip(controlX, controlY), Flip(x, y));
        },
        nullptr, nullptr);
    hb_draw_funcs_set_cubic_to_func(
        pen.get(),
        [](hb_draw_funcs_t*, void* outline, hb_draw_state_t*, float firstX, float firstY, float secondX, float secondY, float x,
           float y,
           void*) { static_cast<Outline*>(outline)->CubicTo(Flip(firstX, firstY), Flip(secondX, secondY), Flip(x, y)); },
        nullptr, nullptr);
    return pen;
}
}

struct FontFile::Faces
{
    Face   face;
    Font   font;
    Buffer buffer{ hb_buffer_create() };
    float  perUnit = 1;  // ems

    std::array<std::uint32_t, AsciiCount>                     asciiGlyphs{};
    std::array<float, AsciiCount>                             asciiAdvances{};
    // One entry for each ordered pair, the first letter choosing the row: 'A' (65) before 'V' (86)
    // is at 65 * 128 + 86 = 8406.
    std::array<float, std::size_t{ AsciiCount } * AsciiCount> kerning{};  // NaN until it is needed
};

FontFile::FontFile(std::vector<std::byte> file)
    : m_File(std::move(file))
    , m_Faces(std::make_unique<Faces>())
{
    // The blob only points to the bytes of m_File, so these must neither change nor move while the
    // face exists.
    hb_blob_t* blob = hb_blob_create(reinterpret_cast<const char*>(m_File.data()), static_cast<unsigned>(m_File.size()),
                                     HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    m_Faces->face.reset(hb_face_create(blob, 0));
    // The face holds its own reference to the blob, so only ours is given up here.
    hb_blob_destroy(blob);
    m_Faces->font.reset(hb_font_create(m_Faces->face.get()));
    // By default, HarfBuzz measures in the font's own units. With 1000 units per em, an advance of
    // 500 becomes 0.5.
    m_Faces->perUnit = 1 / static_cast<float>(hb_face_get_upem(m_Faces->face.get()));
    m_Faces->kerning.fill(std::numeric_limits<float>::quiet_NaN());
    for (unsigned i = ' '; i < AsciiCount; ++i)
    {
        // For a character that the font lacks, the glyph stays 0, the font's sign for missing
        // letters, and the next line stores the advance of that sign.
        hb_font_get_nominal_glyph(m_Faces->font.get(), i, &m_Faces->asciiGlyphs[i]);
        m_Faces->asciiAdvances[i] =
            static_cast<float>(hb_font_get_glyph_h_advance(m_Faces->font.get(), m_Faces->asciiGlyphs[i])) * m_Faces->perUnit;
    }
}

FontFile::~FontFile() = default;

bool FontFile::GetIsValid() const
{
    // From data it can't read, HarfBuzz makes an empty face without glyphs instead of returning
    // null.
    return hb_face_get_glyph_count(m_Faces->face.get()) > 0;
}

// The shaper needs 3 microseconds per text, too much for two hundred that change every frame. For plain Latin text, only the
// distance of each pair of letters matters, so that is stored when it is first needed.
float FontFile::GetKerning(unsigned char first, unsigned char second)
{
    // Both characters must be below 128, which Shape has checked, or the index would be wrong.
    float& kerning = m_Faces->kerning[std::size_t{ first } * AsciiCount + second];
    if (std::isnan(kerning))
    {
        const char         pair[] = { static_cast<char>(first), static_cast<char>(second) };
        // Turns ligatures off, because a pair such as "fi" could otherwise become one glyph, which
        // has no distance between two letters.
        const hb_feature_t separate{ HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END };
        hb_buffer_t* const buffer = m_Faces->buffer.get();
        hb_buffer_clear_contents(buffer);
        hb_buffer_add_utf8(buffer, pair, 2, 0, 2);
        hb_buffer_guess_segment_properties(buffer);
        hb_shape(m_Faces->font.get(), buffer, &separate, 1);
        unsigned                         count = 0;
        const hb_glyph_position_t* const found = hb_buffer_get_glyph_positions(buffer, &count);
        // The change in the first letter's advance caused by the second: 560 units instead of 600,
        // at 1000 per em, give -0.04. If there aren't two glyphs, 0 is stored, so the pair isn't
        // shaped again.
        kerning = count == 2 ? static_cast<float>(found[0].x_advance) * m_Faces->perUnit - m_Faces->asciiAdvances[first] : 0;
    }
    return kerning;
}

void FontFile::ShapeAscii(std::string_view text, std::vector<FontLetter>& letters)
{
    for (std::size_t i = 0; i < text.size(); ++i)
    {
        const auto character = static_cast<unsigned char>(text[i]);
        float      advance   = m_Faces->asciiAdvances[character];
        // The last letter has no neighbor and keeps its plain advance.
        if (i + 1 < text.size())
            advance += GetKerning(character, static_cast<unsigned char>(text[i + 1]));
        letters.push_back({ m_Faces->asciiGlyphs[character], static_cast<std::uint32_t>(i), advance, { 0, 0 } });
    }
}

void FontFile::Shape(std::string_view text, std::vector<FontLetter>& letters)
{
    // Control characters such as line breaks and all bytes of longer UTF-8 sequences lead to the
    // full shaper. An empty text counts as plain and adds nothing.
    if (std::all_of(text.begin(), text.end(), [](char c) { return c >= ' ' && static_cast<unsigned char>(c) < AsciiCount; }))
        return ShapeAscii(text, letters);

    hb_buffer_t* const buffer = m_Faces->buffer.get();
    // Also forgets the previous text's script and direction, so that they are guessed anew for
    // this one.
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), 0, static_cast<int>(text.size()));
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(m_Faces->font.get(), buffer, nullptr, 0);
    // HarfBuzz returns glyphs from left to right as they are seen; reversed, those of a
    // right-to-left text follow the order of its characters.
    if (hb_buffer_get_direction(buffer) == HB_DIRECTION_RTL)
        hb_buffer_reverse(buffer);

    unsigned                         count     = 0;
    const hb_glyph_info_t* const     glyphs    = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* const positions = hb_buffer_get_glyph_positions(buffer, &count);
    for (unsigned i = 0; i < count; ++i)
        letters.push_back({ glyphs[i].codepoint, glyphs[i].cluster,
                            static_cast<float>(positions[i].x_advance) * m_Faces->perUnit,
                            Vector2(positions[i].x_offset, positions[i].y_offset) * m_Faces->perUnit });
}

FontFile::Picture FontFile::Draw(std::uint32_t glyph) const
{
    // Made at the first call and shared by all fonts, as it holds no state of its own; the outline
    // is passed separately.
    static const Pen pen = MakePen();
    Outline          outline;
    hb_font_get_glyph_shape(m_Faces->font.get(), glyph, pen.get(), &outline);
    // A space, for example, has no outline and gives an empty picture.
    if (outline.GetLoops().empty())
        return {};

    Vector2 low{ 1e9f, 1e9f };
    Vector2 high{ -1e9f, -1e9f };
    for (const std::vector<Vector2>& loop : outline.GetLoops())
        for (const Vector2 point : loop)
        {
            low  = glm::min(low, point);
            high = glm::max(high, point);
        }
    const float   scale  = FieldPixels * m_Faces->perUnit;
    // Whole pixels plus the margin the field needs: if the outline spans 1.3 to 15.2 in x, the
    // corner is 1 - 8 = -7 and the width 16 + 8 + 7 = 31.
    const Vector2 corner = glm::floor(low * scale) - Vector2(DistanceField::SpreadPixels);
    const Vector2 size   = glm::ceil(high * scale) + Vector2(DistanceField::SpreadPixels) - corner;
    if (size.x > LargestFieldPixels || size.y > LargestFieldPixels)
        return {};
    // Moves the outline into the field, where 1.3 becomes 8.3. The corner is returned too, so that
    // the picture can be placed relative to the glyph's origin.
    outline.Transform({ scale, scale }, -corner);
    return { DistanceField(outline, static_cast<int>(size.x), static_cast<int>(size.y)), corner };
}
