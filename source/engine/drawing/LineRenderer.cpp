/*
 * Draws a strip through a list of places, blending from the width and colour of the start to those
 * of the end. GetBounds and Collect both get their places from GetWorldPlace, so the bounds fit
 * what is drawn, whether or not the places move with the object.
 */
#include "engine/drawing/LineRenderer.h"

#include "engine/drawing/BoundsBuilder.h"
#include "engine/drawing/Strip.h"
#include "engine/drawing/View.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"

REFLECT(LineRenderer)
{
    Base<Drawable>();
    FIELD(m_Places);
    FIELD(m_IsInWorld);
    FIELD(m_StartWidth);
    FIELD(m_EndWidth);
    FIELD(m_StartColor);
    FIELD(m_EndColor);
}

LineRenderer::LineRenderer()
{
    SetCastsShadow(false);
}

void LineRenderer::SetPlace(std::size_t index, Vector3 place)
{
    // Fills a gap with the new place, not with zeros: setting place 3 of an empty line puts places
    // 0 to 3 at the same point.
    if (index >= m_Places.size())
        m_Places.resize(index + 1, place);
    m_Places[index] = place;
}

void LineRenderer::SetWidth(float start, float end)
{
    m_StartWidth = start;
    m_EndWidth   = end;
}

void LineRenderer::SetColors(Color start, Color end)
{
    m_StartColor = start;
    m_EndColor   = end;
}

Vector3 LineRenderer::GetWorldPlace(std::size_t index) const
{
    return m_IsInWorld ? m_Places[index] : GetTransform().ToWorld(m_Places[index]);
}

Bounds LineRenderer::GetBounds() const
{
    BoundsBuilder bounds;
    for (std::size_t i = 0; i < m_Places.size(); ++i)
        bounds.Include(GetWorldPlace(i));
    // The line reaches half its width to each side of its places, and the wider end counts.
    return bounds.Get(std::max(m_StartWidth, m_EndWidth) / 2);
}

void LineRenderer::Collect(const View& view, DrawList& list)
{
    std::vector<StripPoint> points(m_Places.size());
    for (std::size_t i = 0; i < points.size(); ++i)
    {
        // Goes by index, not by distance: four points get 0, 1/3, 2/3 and 1. The minimum of 1
        // prevents 0 / 0 for a single point.
        const float part = static_cast<float>(i) / static_cast<float>(std::max<std::size_t>(points.size() - 1, 1));
        points[i]        = { GetWorldPlace(i), Lerp(m_StartWidth, m_EndWidth, part), Lerp(m_StartColor, m_EndColor, part) };
    }
    AddStrip(list, view, GetMaterialOr(GetPlainStripMaterial()), points);
}
