/*
 * Packs distance fields into one texture, row by row. Add finds or opens a shelf, writes the field
 * at its free end and returns the place in parts of the texture; a full texture starts again from
 * the top.
 */
#include "engine/ui/text/DistanceAtlas.h"

#include "engine/ui/text/DistanceField.h"

DistanceAtlas::DistanceAtlas()
    : m_Texture(Size, Size, Texture::Format::Coverage, { .hasMipmaps = false })
{}

DistanceAtlas::Shelf* DistanceAtlas::FindShelf(int width, int height)
{
    // A field must fill at least three quarters of the shelf's height, to limit waste: a shelf 45
    // high, opened for a field of 40, takes heights from 34 to 45.
    for (Shelf& shelf : m_Shelves)
        if (shelf.used + width <= Size && height <= shelf.height && height * 4 >= shelf.height * 3)
            return &shelf;

    const int y = m_Shelves.empty() ? 0 : m_Shelves.back().y + m_Shelves.back().height;
    if (y + height > Size)
        return nullptr;
    // A little higher, so that slightly taller fields fit too.
    m_Shelves.push_back({ y, std::min(height + height / 8, Size - y), 0 });
    return &m_Shelves.back();
}

Rectangle DistanceAtlas::Add(const DistanceField& field)
{
    assert(field.width <= Size && field.height <= Size);
    Shelf* shelf = FindShelf(field.width, field.height);
    if (!shelf)
    {
        ++m_Generation;
        m_Shelves.clear();
        shelf = FindShelf(field.width, field.height);
    }

    m_Texture.Write(shelf->used, shelf->y, field.width, field.height, field.values.data());
    const Rectangle place{ static_cast<float>(shelf->used) / Size, static_cast<float>(shelf->y) / Size,
                           static_cast<float>(field.width) / Size, static_cast<float>(field.height) / Size };
    shelf->used += field.width;
    return place;
}
