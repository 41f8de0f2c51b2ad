#pragma once

#include "engine/drawing/DrawList.h"
#include "engine/drawing/View.h"

#include <span>

class Drawable;
class Painter;
struct Lighting;

// The sun's shadows for one view: a depth map from the sun's direction, fitted around the most important players.
class SunShadows
{
public:
    SunShadows() = default;
    ~SunShadows();
    SunShadows(const SunShadows&)            = delete;
    SunShadows& operator=(const SunShadows&) = delete;

    // False if there is no shadow in this view.
    bool Draw(Painter& painter, const View& camera, std::span<Drawable* const> drawables, const Lighting& lighting,
              float shadowDistance);

    void Rehearse(Painter& painter, const DrawList& list);

    // Whether there may be a shadow on something at this place.
    bool GetReaches(const Bounds& bounds) const;

    const Matrix4& GetToShadow() const { return m_ToShadow; }  // from the world to the shadow map, 0 to 1 in each direction
    unsigned       GetCardId() const { return m_Texture; }

private:
    struct Caster
    {
        Drawable* drawable = nullptr;
        Bounds    bounds;
        float     pixels         = 0;  // height in the picture
        float     pixelsPerMetre = 0;
        bool      isInSight      = false;  // the person himself, not only his shadow
    };
    struct Reach  // on the ground
    {
        Vector2 lowest;
        Vector2 highest;
    };

    void FindCasters(const View& camera, std::span<Drawable* const> drawables, float shadowDistance);
    View FitSun(const Lighting& lighting);
    void FindReaches(const Lighting& lighting);
    void MakePicture();

    std::vector<Caster> m_Casters;
    std::vector<Reach>  m_Reaches;
    DrawList            m_List;
    Matrix4             m_ToShadow{ 1 };
    unsigned            m_Texture = 0;
    unsigned            m_Frame   = 0;
};
