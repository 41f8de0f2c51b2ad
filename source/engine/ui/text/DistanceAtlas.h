#pragma once

#include "engine/Math.h"
#include "engine/Service.h"
#include "engine/drawing/Texture.h"

#include <vector>

struct DistanceField;

// One texture for the distance fields of all letters and icons, so that a whole screen can be drawn together.
class DistanceAtlas : public Service<DistanceAtlas>
{
public:
    static constexpr int Size = 2048;

    DistanceAtlas();

    // Returns its place as a part of the texture. If the texture is full, it is cleared, and the generation increases: older
    // places are then invalid.
    Rectangle      Add(const DistanceField& field);
    std::uint32_t  GetGeneration() const { return m_Generation; }
    const Texture& GetTexture() const { return m_Texture; }

private:
    // A row with fields of similar height.
    struct Shelf
    {
        int y = 0, height = 0, used = 0;
    };
    Shelf* FindShelf(int width, int height);

    Texture            m_Texture;
    std::vector<Shelf> m_Shelves;
    std::uint32_t      m_Generation = 1;
};
