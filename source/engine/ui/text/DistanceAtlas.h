#pragma once

#include "engine/Math.h"
#include "engine/Service.h"
#include "engine/drawing/Texture.h"

#include <vector>

struct DistanceField;

// Letters and icons share one picture of distance fields, so that a whole screen is drawn in one go.
class DistanceAtlas : public Service<DistanceAtlas>
{
public:
    static constexpr int Size = 2048;

    DistanceAtlas();

    // Answers where it stands, as a part of the texture. When the picture is full it is emptied and the generation
    // rises: places of an older one are void.
    Rectangle      Add(const DistanceField& field);
    std::uint32_t  GetGeneration() const { return m_Generation; }
    const Texture& GetTexture() const { return m_Texture; }

private:
    // Fields of about one height stand side by side.
    struct Shelf
    {
        int y = 0, height = 0, used = 0;
    };
    Shelf* FindShelf(int width, int height);

    Texture            m_Texture;
    std::vector<Shelf> m_Shelves;
    std::uint32_t      m_Generation = 1;
};
