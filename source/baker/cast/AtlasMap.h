#pragma once

#include "baker/cast/Cage.h"
#include "engine/drawing/ImageData.h"

#include <algorithm>
#include <vector>

// A texel, as a painter sees it: with its place on the resting body. Colours that only depend on this place fit together on
// every mesh: stripes meet at seams, and letters stand straight.
struct Texel
{
    enum class Use : std::uint8_t { Nothing, Margin, Surface };  // a margin surrounds each patch, for when it is drawn small

    Vector3 place    = Zero;
    Vector3 normal   = Up;
    float   openness = 1;  // how much light reaches it from around
    Surface surface  = Surface::Count;
    Use     use      = Use::Nothing;

    // The shade in folds and corners.
    float GetShade() const { return 0.55f + 0.45f * std::min(1.0f, openness * 1.12f); }
};

class AtlasMap
{
public:
    AtlasMap(Atlas atlas, const std::vector<Sculpture>& sculptures);

    // The map of all near models that use this atlas. Created once, and shared by all jobs.
    static const AtlasMap& Get(Atlas atlas);

    int GetWidth() const { return m_Size.width; }
    int GetHeight() const { return m_Size.height; }

    // Calls `paintTexel` for each texel that is used.
    ImageData Paint(const std::function<Vector3(const Texel&)>& paintTexel) const;

private:
    void AddTriangle(const Sculpture& sculpture, std::size_t triangle);

    AtlasSize          m_Size;
    std::vector<Texel> m_Texels;
};
