#include "baker/cast/ShirtText.h"

#include "baker/painting/Painting.h"
#include "baker/painting/StrokeFont.h"

#include <algorithm>
#include <cmath>

namespace
{
// The picture: digits on the left, letters on the right.
constexpr Vector2 PictureSize(1024, 512);
constexpr Vector2 DigitCell(140, 170), LetterCell(60, 73);
constexpr int     DigitsInRow = 5, LettersInRow = 5;
constexpr float   LettersFrom = DigitCell.x * DigitsInRow;

constexpr std::string_view Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ-";  // a blank is the cell after them

// On the shirt, in metres.
constexpr Vector2 DigitSize(0.152f, 0.205f), LetterSize(0.0250f, 0.0400f);
constexpr float   NumberBottom = 1.115f, NameBottom = 1.368f;
constexpr float   AboveCloth = 0.004f;

struct Grid
{
    int columns, rows;  // of vertices; digits are large enough to bend with the back
};
constexpr Grid LetterGrid{ 3, 3 }, DigitGrid{ 8, 11 };  // fine enough to bend as the cloth below does

Rectangle GetLetterCell(char letter)
{
    const std::size_t found = Letters.find(letter);
    const auto        index = static_cast<int>(found == std::string_view::npos ? Letters.size() : found);
    return { LettersFrom + LetterCell.x * static_cast<float>(index % LettersInRow),
             LetterCell.y * static_cast<float>(index / LettersInRow), LetterCell.x, LetterCell.y };
}

Rectangle GetDigitCell(int digit)
{
    return { DigitCell.x * static_cast<float>(digit % DigitsInRow), DigitCell.y * static_cast<float>(digit / DigitsInRow),
             DigitCell.x, DigitCell.y };
}

std::vector<Vector2> GetPlaces(const Rectangle& cell, const Grid& grid)
{
    constexpr float      Inset = 1;  // texel: neighbours must not show
    std::vector<Vector2> places;
    for (int row = 0; row < grid.rows; ++row)
        for (int column = 0; column < grid.columns; ++column)
        {
            const Vector2 part(static_cast<float>(column) / static_cast<float>(grid.columns - 1),
                               static_cast<float>(row) / static_cast<float>(grid.rows - 1));
            const Vector2 room(cell.width - 2 * Inset, cell.height - 2 * Inset);
            places.push_back((Vector2(cell.x, cell.y) + Inset + room * part) / PictureSize);
        }
    return places;
}

// The shirt's vertex that would be at this place of the back, mixed from the corners of the triangle there.
MeshVertex FindOnBack(const Sculpture& clothes, Vector2 place)
{
    const MeshData& mesh = clothes.mesh;
    MeshVertex      found;
    float           farthestBack = 0;
    for (std::size_t triangle = 0; triangle < clothes.surfaces.size(); ++triangle)
    {
        if (clothes.surfaces[triangle] != Surface::Shirt)
            continue;
        const MeshVertex& a = mesh.vertices[mesh.indices[triangle * 3]];
        const MeshVertex& b = mesh.vertices[mesh.indices[triangle * 3 + 1]];
        const MeshVertex& c = mesh.vertices[mesh.indices[triangle * 3 + 2]];

        const Vector2 ab(b.position - a.position), ac(c.position - a.position), ap = place - Vector2(a.position);
        const float   area = ab.x * ac.y - ab.y * ac.x;
        if (std::abs(area) < 1e-9f)
            continue;
        const float partB = (ap.x * ac.y - ap.y * ac.x) / area, partC = (ab.x * ap.y - ab.y * ap.x) / area;
        const float partA = 1 - partB - partC;
        if (std::min({ partA, partB, partC }) < -1e-4f)
            continue;

        const Vector3 position = a.position * partA + b.position * partB + c.position * partC;
        if (position.z >= farthestBack)
            continue;
        farthestBack   = position.z;
        found          = partA >= std::max(partB, partC) ? a : partB >= partC ? b : c;  // with its bones
        found.normal   = glm::normalize(a.normal * partA + b.normal * partB + c.normal * partC);
        found.position = position + found.normal * AboveCloth;

        BoneWeights weights{};
        for (const auto& [corner, part] : { std::pair(&a, partA), std::pair(&b, partB), std::pair(&c, partC) })
            for (std::size_t i = 0; i < corner->bones.size(); ++i)
                weights[corner->bones[i]] += part * static_cast<float>(corner->weights[i]);
        SetWeights(found, weights);
    }
    return found;
}

void AddPiece(Sculpture& text, const Sculpture& clothes, Vector2 lowerLeft, Vector2 size, const Grid& grid,
              const Rectangle& cell)
{
    const auto                 first  = static_cast<std::uint32_t>(text.mesh.vertices.size());
    const std::vector<Vector2> places = GetPlaces(cell, grid);
    for (int row = 0; row < grid.rows; ++row)
        for (int column = 0; column < grid.columns; ++column)
        {
            const Vector2 part(static_cast<float>(column) / static_cast<float>(grid.columns - 1),
                               1 - static_cast<float>(row) / static_cast<float>(grid.rows - 1));
            MeshVertex    vertex = FindOnBack(clothes, lowerLeft + size * part);
            vertex.texture       = places[text.mesh.vertices.size() - first];
            text.mesh.vertices.push_back(vertex);
        }
    const auto columns = static_cast<std::uint32_t>(grid.columns);
    for (std::uint32_t row = 0; row + 1 < static_cast<std::uint32_t>(grid.rows); ++row)
        for (std::uint32_t column = 0; column + 1 < columns; ++column)
        {
            const std::uint32_t corner = first + row * columns + column;
            for (const std::uint32_t next : { 0u, 1u, columns + 1, 0u, columns + 1, columns })
                text.mesh.indices.push_back(corner + next);
            text.surfaces.insert(text.surfaces.end(), 2, Surface::Shirt);
        }
}

void PaintGlyph(ImageData& picture, std::string_view glyph, const Rectangle& cell, float height, const Paint& fill,
                const Paint& outline, float outlineWidth)
{
    constexpr float Weight        = 0.68f;
    const float     unitsPerPixel = StrokeFont::CapitalHeight / height;
    const float     width         = StrokeFont::GetWidth(glyph) + 2 * (Weight + outlineWidth);
    const float     narrower      = std::min(1.0f, (cell.width - 4) * unitsPerPixel / width);
    const Vector2   middle(cell.x + cell.width / 2, cell.y + cell.height / 2);
    for (int y = static_cast<int>(cell.y); y < static_cast<int>(cell.y + cell.height); ++y)
        for (int x = static_cast<int>(cell.x); x < static_cast<int>(cell.x + cell.width); ++x)
        {
            const Vector2 fromMiddle = (Vector2(x, y) + 0.5f - middle) * unitsPerPixel;
            const Vector2 place(fromMiddle.x / narrower + StrokeFont::GetWidth(glyph) / 2,
                                StrokeFont::CapitalHeight / 2 - fromMiddle.y);
            const float   distance = (StrokeFont::GetDistance(glyph, place) - Weight) / unitsPerPixel;
            BlendPixel(picture, x, y, outline, Cover(distance - outlineWidth / unitsPerPixel, 1.5f));
            BlendPixel(picture, x, y, fill, Cover(distance, 1.5f));
        }
}
}

Sculpture ShirtText::Sculpt(Number number)
{
    // The match writes the first letter, then from the last one back to the fourth, then the second and the third.
    constexpr std::array<int, LettersOfName> LetterOrder{ 0, 9, 8, 7, 6, 5, 4, 3, 1, 2 };

    const Sculpture clothes = Body::SculptClothes(Detail::Near);
    Sculpture       text;
    text.mesh.bones = clothes.mesh.bones;
    for (const int letter : LetterOrder)
    {
        const float left = (static_cast<float>(letter) - LettersOfName / 2.0f) * LetterSize.x;
        AddPiece(text, clothes, { left, NameBottom }, LetterSize, LetterGrid, GetLetterCell(' '));
    }
    // The right digit comes first.
    const std::vector<float> digits =
        number == Number::TwoDigits ? std::vector<float>{ 0, -DigitSize.x } : std::vector<float>{ -DigitSize.x / 2 };
    for (const float left : digits)
        AddPiece(text, clothes, { left, NumberBottom }, DigitSize, DigitGrid, GetDigitCell(0));
    text.mesh.subMeshes = { { 0, static_cast<std::uint32_t>(text.mesh.indices.size()) } };
    return text;
}

ImageData ShirtText::Paint(const Kit& kit)
{
    constexpr float DigitHeight = 136, LetterHeight = 56, DigitOutline = 0.28f;

    const ::Paint fill = FromColor(kit.trim), outline = FromColor(kit.second);
    ImageData     picture(static_cast<int>(PictureSize.x), static_cast<int>(PictureSize.y));
    for (int digit = 0; digit <= 9; ++digit)
        PaintGlyph(picture, std::to_string(digit), GetDigitCell(digit), DigitHeight, fill, outline, DigitOutline);
    for (const char letter : Letters)
        PaintGlyph(picture, std::string(1, letter), GetLetterCell(letter), LetterHeight, fill, fill, 0);

    // What is transparent still bleeds into small copies.
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x)
            if (picture.At(x, y)[3] == 0)
                SetPixel(picture, x, y, fill, 0);
    return picture;
}

std::vector<GameDataReader::UVMapping> ShirtText::GetGlyphs()
{
    std::vector<GameDataReader::UVMapping> glyphs;
    for (const char letter : std::string(Letters) + ' ')
        glyphs.push_back({ std::string(1, letter), GetPlaces(GetLetterCell(letter), LetterGrid) });
    for (const char* kind : { "DL", "DR", "S" })
        for (int digit = 0; digit <= 9; ++digit)
            glyphs.push_back({ kind + std::to_string(digit), GetPlaces(GetDigitCell(digit), DigitGrid) });
    return glyphs;
}
