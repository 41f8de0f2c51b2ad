#pragma once

#include "baker/cast/Cage.h"
#include "engine/drawing/ImageData.h"

#include <algorithm>
#include <vector>

// What a painter knows of one texel: where it lies on the resting body. A colour that is a function of the place is
// exact on every mesh: stripes meet at seams, letters stand straight.
struct Texel
{
    enum class Use : std::uint8_t { Nothing, Margin, Surface };  // a margin surrounds each patch, for small sizes

    Vector3 place    = Zero;
    Vector3 normal   = Up;
    float   openness = 1;  // to light from around
    Surface surface  = Surface::Count;
    Use     use      = Use::Nothing;

    // Painted into folds and corners.
    float GetShade() const { return 0.55f + 0.45f * std::min(1.0f, openness * 1.12f); }
};

class AtlasMap
{
public:
    AtlasMap(Atlas atlas, const std::vector<Sculpture>& sculptures);

    // The near models of all that has its texture in this atlas. Made once, shared by all jobs.
    static const AtlasMap& Get(Atlas atlas);

    int GetWidth() const { return m_Size.width; }
    int GetHeight() const { return m_Size.height; }

    // A colour for each texel that belongs to something.
    ImageData Paint(const std::function<Vector3(const Texel&)>& paintTexel) const;

private:
    void AddTriangle(const Sculpture& sculpture, std::size_t triangle);

    AtlasSize          m_Size;
    std::vector<Texel> m_Texels;
};
