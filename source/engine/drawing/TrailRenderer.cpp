#include "engine/drawing/TrailRenderer.h"

#include "engine/drawing/BoundsBuilder.h"
#include "engine/drawing/Strip.h"
#include "engine/drawing/View.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Clock.h"

REFLECT(TrailRenderer)
{
    Base<Drawable>();
    FIELD(m_Seconds);
    FIELD(m_StartWidth);
    FIELD(m_EndWidth);
    FIELD(m_StartColor);
    FIELD(m_EndColor);
    FIELD(m_IsGrowing);
}

TrailRenderer::TrailRenderer()
{
    SetCastsShadow(false);
}

void TrailRenderer::SetWidth(float start, float end)
{
    m_StartWidth = start;
    m_EndWidth   = end;
}

void TrailRenderer::SetColors(Color start, Color end)
{
    m_StartColor = start;
    m_EndColor   = end;
}

void TrailRenderer::OnLateFrame()
{
    const double now = Clock::Get().GetGameSeconds();
    while (!m_Trail.empty() && now - m_Trail.back().at > m_Seconds)
        m_Trail.pop_back();

    const Vector3 place = GetTransform().GetPosition() + m_Shift;
    if (m_IsGrowing && (m_Trail.empty() || !GetIsSamePlace(m_Trail.front().place, place)))
        m_Trail.push_front({ place, now });
}

void TrailRenderer::OnDisable()
{
    Drawable::OnDisable();
    Clear();
}

Bounds TrailRenderer::GetBounds() const
{
    BoundsBuilder bounds;
    for (const Place& place : m_Trail)
        bounds.Include(place.place);
    return bounds.Get(std::max(m_StartWidth, m_EndWidth) / 2);
}

void TrailRenderer::Collect(const View& view, DrawList& list)
{
    if (m_Trail.empty())
        return;
    std::vector<StripPoint> points;
    const double            now  = Clock::Get().GetGameSeconds();
    const float             away = view.GetDistance(m_Trail.front().place);
    for (const Place& place : m_Trail)
    {
        const float part   = static_cast<float>(now - place.at) / std::max(m_Seconds, 1e-3f);
        const float nearer = view.isFlat ? 1 : std::min(1.0f, view.GetDistance(place.place) / std::max(away, 1e-3f));
        points.push_back({ place.place, Lerp(m_StartWidth, m_EndWidth, part) * nearer, Lerp(m_StartColor, m_EndColor, part) });
    }
    AddStrip(list, view, GetMaterialOr(GetPlainStripMaterial()), points);
}
