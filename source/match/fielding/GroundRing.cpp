/*
 * Turns a LineRenderer into a closed circle once, when the object is created.
 */
#include "match/fielding/GroundRing.h"

#include "engine/drawing/LineRenderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

#include <cmath>

REFLECT(GroundRing)
{
    FIELD(m_Radius);
}

void GroundRing::OnCreate()
{
    constexpr std::size_t Pieces = 64;

    LineRenderer* line = GetComponent<LineRenderer>();
    if (!line)
        return;
    line->SetIsInWorld(false);
    // Runs to 64 inclusive: the last point repeats the first, at 360 degrees, and closes the ring.
    for (std::size_t i = 0; i <= Pieces; ++i)
    {
        const float turn = 360 * RadiansPerDegree * static_cast<float>(i) / Pieces;
        line->SetPlace(i, Vector3(std::sin(turn), 0, std::cos(turn)) * m_Radius);
    }
}
