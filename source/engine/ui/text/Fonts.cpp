/*
 * Turns text of mixed scripts into glyphs that carry a face number, and hands out their pictures
 * for drawing. Shaping cuts the text into runs of one face, lets that face's FontFile shape each
 * run, and moves the byte positions back to the whole text. Glyph pictures are drawn into the
 * distance atlas on first request and remembered until the atlas changes its generation. Both
 * paths load a face when they first need it. A face number is an index into FaceFiles and m_Faces
 * alike.
 */
#include "engine/ui/text/Fonts.h"

#include "engine/Log.h"
#include "engine/resources/Resources.h"
#include "engine/ui/text/DistanceAtlas.h"
#include "engine/ui/text/Utf8.h"

#include <fstream>

namespace
{
struct FaceFile
{
    const char* name;
    const char* systemFolder;  // the folder of the system's font packages, for runs without baked resources
};

constexpr const char* RobotoFolder = "/usr/share/fonts/truetype/roboto/unhinted/";
constexpr const char* NotoFolder   = "/usr/share/fonts/truetype/noto/";

// The Latin faces in the order of FontStyle, then the Devanagari ones, then those of scripts that only players write.
constexpr std::array FaceFiles{
    FaceFile{ "RobotoCondensed-Regular.ttf", RobotoFolder },  FaceFile{ "RobotoCondensed-Bold.ttf", RobotoFolder },
    FaceFile{ "RobotoCondensed-Italic.ttf", RobotoFolder },   FaceFile{ "RobotoCondensed-BoldItalic.ttf", RobotoFolder },
    FaceFile{ "NotoSansDevanagari-Regular.ttf", NotoFolder }, FaceFile{ "NotoSansDevanagari-Bold.ttf", NotoFolder },
    FaceFile{ "NotoSansBengali-Regular.ttf", NotoFolder },    FaceFile{ "NotoSansGurmukhi-Regular.ttf", NotoFolder },
    FaceFile{ "NotoSansGujarati-Regular.ttf", NotoFolder },   FaceFile{ "NotoSansOriya-Regular.ttf", NotoFolder },
    FaceFile{ "NotoSansTamil-Regular.ttf", NotoFolder },      FaceFile{ "NotoSansTelugu-Regular.ttf", NotoFolder },
    FaceFile{ "NotoSansKannada-Regular.ttf", NotoFolder },    FaceFile{ "NotoSansMalayalam-Regular.ttf", NotoFolder },
    FaceFile{ "NotoSansSinhala-Regular.ttf", NotoFolder },    FaceFile{ "NotoSansArabic-Regular.ttf", NotoFolder },
    FaceFile{ "NotoSansArabic-Regular.ttf", NotoFolder },     FaceFile{ "NotoEmoji-Regular.ttf", NotoFolder },
};
// The order of the table is a contract: the face constants in the header, those below and the
// numbers in Blocks are indexes into it. This check notices a changed count, but not swapped rows.
// The Arabic file fills two rows, so that its digits can have face 16 and form runs of their own.
static_assert(FaceFiles.size() == Fonts::EmojiFace + 1);
constexpr std::uint16_t DevanagariRegular = 4;
constexpr std::uint16_t DevanagariBold    = 5;

struct Block  // of characters
{
    char32_t      first, last;
    std::uint16_t face;
};
// The lowest start of all blocks. Characters below it skip the search, so a block for lower ones
// would need a lower value here.
constexpr char32_t   FirstOtherCharacter = 0x0600;
// The first match wins, so the two rows of digits must stay above the row 0x0600 to 0x06FF, which
// contains them.
constexpr std::array Blocks{
    // Digits, which are read from left to right among Arabic letters too, count as a face of their own.
    Block{ 0x0660, 0x0669, Fonts::RightToLeftFace + 1 },
    Block{ 0x06F0, 0x06F9, Fonts::RightToLeftFace + 1 },
    Block{ 0x0600, 0x06FF, Fonts::RightToLeftFace },
    Block{ 0x0750, 0x077F, Fonts::RightToLeftFace },
    Block{ 0x08A0, 0x08FF, Fonts::RightToLeftFace },
    Block{ 0x0900, 0x097F, DevanagariRegular },
    Block{ 0x0980, 0x09FF, 6 },
    Block{ 0x0A00, 0x0A7F, 7 },
    Block{ 0x0A80, 0x0AFF, 8 },
    Block{ 0x0B00, 0x0B7F, 9 },
    Block{ 0x0B80, 0x0BFF, 10 },
    Block{ 0x0C00, 0x0C7F, 11 },
    Block{ 0x0C80, 0x0CFF, 12 },
    Block{ 0x0D00, 0x0D7F, 13 },
    Block{ 0x0D80, 0x0DFF, 14 },
    Block{ 0x2600, 0x27BF, Fonts::EmojiFace },
    Block{ 0x2B50, 0x2B55, Fonts::EmojiFace },
    Block{ 0xA8E0, 0xA8FF, DevanagariRegular },
    Block{ 0xFB50, 0xFDFF, Fonts::RightToLeftFace },
    Block{ 0xFE70, 0xFEFE, Fonts::RightToLeftFace },
    Block{ 0x1F000, 0x1FAFF, Fonts::EmojiFace },
};

// These characters affect the letters around them, so they belong to the script before them.
bool GetIsJoiner(char32_t character)
{
    const bool isOfFlag = character >= 0xE0020 && character <= 0xE007F;  // England's consists of such letters
    // The zero-width non-joiner and joiner, and the selector for emoji display. With a face of
    // their own they would split a run, and the letters beside them would be shaped apart.
    return character == 0x200C || character == 0x200D || character == 0xFE0F || isOfFlag;
}

std::vector<std::byte> ReadFace(const FaceFile& file)
{
    const std::string path = std::string("Fonts/") + file.name;
    // If the resource exists but can't be read, the system's folder is tried next.
    if (Resources::GetIsRunning() && Resources::Get().GetExists(path))
        if (std::optional<Bytes> bytes = Resources::Get().ReadBytes(path))
            return std::move(*bytes);

    // Opened at its end, so that the position is the file's size. For a missing file the size is
    // 0, the reads below do nothing, and the result is empty.
    std::ifstream          stream(std::string(file.systemFolder) + file.name, std::ios::binary | std::ios::ate);
    std::vector<std::byte> bytes(stream ? static_cast<std::size_t>(stream.tellg()) : 0);
    stream.seekg(0);
    stream.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    return bytes;
}
}

Fonts::Fonts()
    : m_Faces(FaceFiles.size())
{}

Fonts::~Fonts() = default;

FontFile& Fonts::GetFace(std::uint16_t face)
{
    // A damaged face keeps its slot too, so it is read and logged only once. Callers must pass a
    // number below FaceFiles.size().
    if (!m_Faces[face])
    {
        m_Faces[face] = std::make_unique<FontFile>(ReadFace(FaceFiles[face]));
        if (!m_Faces[face]->GetIsValid())
            Log::Error(std::string("Font missing or damaged: ") + FaceFiles[face].name + ". Its texts stay empty.");
    }
    return *m_Faces[face];
}

std::uint16_t Fonts::ChooseFace(char32_t character, FontStyle style, std::uint16_t current)
{
    if (GetIsJoiner(character))
        return current;
    // Devanagari in BoldItalic finds face 4 and gets 5; in Italic it stays at 4.
    if (character >= FirstOtherCharacter)
        for (const Block& block : Blocks)
            if (character >= block.first && character <= block.last)
                return block.face == DevanagariRegular && (style == FontStyle::Bold || style == FontStyle::BoldItalic)
                           ? DevanagariBold
                           : block.face;
    // Works because the values of FontStyle, 0 to 3, match the first four rows of FaceFiles.
    // Spaces and unknown characters end up here too, so a space ends a run of another script.
    return static_cast<std::uint16_t>(style);
}

void Fonts::Shape(std::string_view text, FontStyle style, std::vector<Letter>& letters)
{
    std::uint16_t face = static_cast<std::uint16_t>(style);
    for (std::size_t start = 0; start < text.size();)
    {
        std::size_t end = start;
        while (end < text.size())
        {
            std::size_t         next   = end;
            const std::uint16_t chosen = ChooseFace(Utf8::Take(text, next), style, face);
            // The first character of a run may change the face without ending it. Otherwise the
            // run would be empty, and the outer loop would never advance.
            if (chosen != face && end > start)
                break;
            face = chosen;
            end  = next;
        }
        m_Shaped.clear();
        GetFace(face).Shape(text.substr(start, end - start), m_Shaped);
        for (const FontLetter& shaped : m_Shaped)
        {
            Letter& letter = letters.emplace_back(Letter{ shaped, face });
            // The face counts bytes from the start of its run. In a run that begins at byte 2, its
            // byte 3 is byte 5 of the text.
            letter.firstByte += static_cast<std::uint32_t>(start);
        }
        start = end;
    }
}

const Fonts::Glyph& Fonts::GetGlyph(std::uint16_t face, std::uint32_t glyph)
{
    DistanceAtlas& atlas = DistanceAtlas::Get();
    // Places from an older generation no longer match the texture. Clearing also ends the life of
    // references that earlier calls returned.
    if (m_AtlasGeneration != atlas.GetGeneration())
        m_Glyphs.clear();
    m_AtlasGeneration = atlas.GetGeneration();

    // The face fills the upper 32 bits, so equal glyph numbers of two faces don't collide.
    const auto [place, isNew] = m_Glyphs.try_emplace(std::uint64_t{ face } << 32 | glyph);
    if (!isNew)
        return place->second;

    const FontFile::Picture picture = GetFace(face).Draw(glyph);
    Glyph                   drawn;
    if (picture.field.width > 0)
    {
        // A field that is 32 pixels wide becomes 0.5 ems.
        constexpr float PerPixel = 1 / FontFile::FieldPixels;
        drawn.place              = { picture.corner.x * PerPixel, picture.corner.y * PerPixel,
                                     static_cast<float>(picture.field.width) * PerPixel,
                                     static_cast<float>(picture.field.height) * PerPixel };
        drawn.texturePart        = atlas.Add(picture.field);
    }
    // Adding may have cleared the atlas, and with it all stored places.
    if (m_AtlasGeneration != atlas.GetGeneration())
        return GetGlyph(face, glyph);
    // The map hasn't been cleared since the lookup if the generation is unchanged, so the iterator
    // still holds. Invisible glyphs are stored as well, without a width, and aren't drawn again.
    return place->second = drawn;
}
